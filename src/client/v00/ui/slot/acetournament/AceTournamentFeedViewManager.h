#pragma once

#include "common/gui/Destroyable.h"

class AceTournamentData;
class AceTournamentDataView;
class AceTournamentFeedView;

// Finds the news between two standings: at most one change of places, and one big win.
class AceTournamentFeedViewManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // The feed is the machine's "feedScrollPane", or else that in one of these panels.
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
