#pragma once

#include "ui/contests/EndedPopupsTask.h"

// Shows the results of ended tournaments in the lobby, one after the other. Stops when the player chooses to play
// again.
class TournamentEndedPopupsTask : public EndedPopupsTask {
    CLASS()
public:
    TournamentEndedPopupsTask() { _canceled = false; }

    // Whether the last run stopped because the player chose to play again.
    PROPERTY static bool canceled() { return _canceled; }

protected:
    bool hasPending() const override;
    Ref<BaseMessagePopup> takeNextPopup() override;
    bool suitsCurrentView() const override;
    bool goesOnAfter(Ref<BaseMessagePopup> popup) override;

private:
    static inline bool _canceled = false;
};
