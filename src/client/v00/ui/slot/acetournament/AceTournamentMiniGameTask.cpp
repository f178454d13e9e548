/*
 * A reward mini game that finishes at once and, if its data says so, logs the player in to the
 * tournament with the given definition id through a call delayed by 500 ms.
 */
#include "v00/ui/slot/acetournament/AceTournamentMiniGameTask.h"

#include "common/utils/TimeoutHelper.h"
#include "data/acetournament/AceTournamentMiniGameData.h"
#include "pm/AceTournamentPm.h"

AceTournamentMiniGameTask::AceTournamentMiniGameTask(Ref<AceTournamentMiniGameData> data)
    : PlainRewardMiniGameTask(data, "com.orvanta.minigame.AceTournamentPopup"), _invitation(data)
{
}

void AceTournamentMiniGameTask::finish()
{
    // Waits until the popup that contains this game has closed.
    if (_invitation->openTournament)
        TimeoutHelper::invokeLater(
            {AceTournamentPm::instance, &AceTournamentPm::loginToTournament, _invitation->aceTournamentDefinitionId},
            500);
    PlainRewardMiniGameTask::finish();
}
