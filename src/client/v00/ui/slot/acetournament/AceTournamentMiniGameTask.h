#pragma once

#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

class AceTournamentMiniGameData;

// Invites the player to an ace tournament. If `openTournament` is set in its data, the tournament opens afterwards.
class AceTournamentMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit AceTournamentMiniGameTask(Ref<AceTournamentMiniGameData> data);

protected:
    void finish() override;

private:
    const Ref<AceTournamentMiniGameData> _invitation;
};
