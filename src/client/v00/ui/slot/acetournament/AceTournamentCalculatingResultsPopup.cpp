/*
 * Fills the wait for the results and uses it to load the package of the end popup. The first load
 * starts when this popup is created, and nothing waits for it; loadEndPopupAndClosePopup requests
 * the package again and closes the popup when that request ends. The looping sound runs from
 * beforeShowPopup to popupHidden.
 */
#include "v00/ui/slot/acetournament/AceTournamentCalculatingResultsPopup.h"

#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/acetournament/AceTournamentEndPopup.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }
static Ref<AceTournamentSounds> sounds() { return AceTournamentSounds::instance(); }

static Ref<ITask> createEndPopupLoadTask()
{
    return make<RaraPakAvailabilityTask>(
        AceTournamentEndPopup::packageOf(model()->tournamentData()), AvailabilityLevel::GPU);
}

void AceTournamentCalculatingResultsPopup::showImpl()
{
    auto init = [this] {
        createWaiting("com.orvanta.acetournament.AceTournamentCalculatingResultsPopup");
        createEndPopupLoadTask()->execute();
    };
    initOnTaskCompleted(make<NoOpTask>(), {this, init}, false);
}

void AceTournamentCalculatingResultsPopup::beforeShowPopup()
{
    SlotRoomManager::instance->slotMainStage()->spinButton()->setForceDisabled(true);
    sounds()->CalculatingResults->playInfinitely();
}

void AceTournamentCalculatingResultsPopup::loadEndPopupAndClosePopup(Function<void()> openTournamentEndPopup)
{
    // Success and failure share this function, so a failed load closes the popup too.
    Function<void()> close(this, [this, openTournamentEndPopup] { closeThen(openTournamentEndPopup); });
    auto load = createEndPopupLoadTask();
    // Both listeners are added before execute(), so that a task that finishes at once is still
    // noticed.
    load->getCompleteSignal()->addOnce(close);
    load->getErrorSignal()->addOnce(this, [close] { close(); });
    load->execute();
}

void AceTournamentCalculatingResultsPopup::popupHidden()
{
    // Without the model the room is gone, and its sounds with it.
    if (model())
        sounds()->CalculatingResults->stop();
    AceTournamentWaitingPopup::popupHidden();
}
