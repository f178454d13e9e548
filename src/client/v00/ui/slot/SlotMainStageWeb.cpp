/*
 * Extends the main stage by a panel on the right. The panel is created in the hook for extra
 * assets, initialized once the base class has processed the main clip, and destroyed before the
 * base class destroys the rest.
 */
#include "v00/ui/slot/SlotMainStageWeb.h"

#include "common/tasks/TaskRace.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/WebSlotRightPanel.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

void SlotMainStageWeb::addExtraVisualAssets() { _webSlotRightPanel = make<WebSlotRightPanel>(userPm, slotPm); }

void SlotMainStageWeb::processClip(Ref<RaraClip> mainClip)
{
    SlotMainStage::processClip(mainClip);
    _webSlotRightPanel->init();
}

Ref<ITask> SlotMainStageWeb::createMainGameControlsVisibilityTask(
    bool visible, bool animate, Ref<Signal<>> completeSignal)
{
    auto tasks = make<TaskRace>();
    if (completeSignal)
        tasks->setCompleteSignal(completeSignal);
    // A contest overrides the request: (true, true) becomes (false, false), so the panel is hidden
    // at once and the layout isn't notified.
    if (ContestHelper::isContestActive())
        visible = animate = false;
    // Without a component the race stays empty but is still returned, so callers needn't check for
    // null.
    if (auto panel = _webSlotRightPanel->component()) {
        tasks->appendTask(ClipUtils::getVisibilityTask(panel, visible, animate));
        if (visible)
            tasks->appendMethod({RoomLayoutManager::instance, &RoomLayoutManager::onSidePanelChanged});
    }
    return tasks;
}

void SlotMainStageWeb::gotoTournamentContinue()
{
    if (auto panel = _webSlotRightPanel->component())
        panel->setVisible(false);
}

void SlotMainStageWeb::destroy()
{
    _webSlotRightPanel = DestroyUtils::destroy(_webSlotRightPanel);
    SlotMainStage::destroy();
}
