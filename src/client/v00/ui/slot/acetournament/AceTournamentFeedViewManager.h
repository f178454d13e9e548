#pragma once

#include "common/gui/Destroyable.h"

class AceTournamentData;
class AceTournamentDataView;
class AceTournamentFeedView;

// Displays news of an ace tournament. It finds them by comparing two standings: at most one change of ranks, and one
// big win.
class AceTournamentFeedViewManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // Displays the news in the clip "feedScrollPane" of the machine, or else of one of these panels.
    void init(Ref<List<Ref<AceTournamentDataView>>> panels = nullptr);
    void updateView(Ref<AceTournamentData> data);
    void clearView();
    void destroy() override;

private:
    void findPlaceChange();
    void findScoreJump();

    Ref<AceTournamentFeedView> feedView;
    Ref<AceTournamentData> tournamentData, prevTournamentData;
};
