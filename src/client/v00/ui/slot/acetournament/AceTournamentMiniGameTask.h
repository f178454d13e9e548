#pragma once

#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

class AceTournamentMiniGameData;

// Invites the player to an ace tournament. If its record says so, the player who accepts is taken there.
class AceTournamentMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit AceTournamentMiniGameTask(Ref<AceTournamentMiniGameData> data);

protected:
    void finish() override;

private:
    const Ref<AceTournamentMiniGameData> _invitation;
};
