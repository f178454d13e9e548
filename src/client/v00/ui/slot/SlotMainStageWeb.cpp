#include "v00/ui/slot/SlotMainStageWeb.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/WebSlotRightPanel.h"
#include "v00/ui/slot/matches/MatchesMenuPanel.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/tournaments/TournamentSlotButton.h"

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
    if (ContestHelper::isContestActive())
        visible = animate = false;
    if (auto panel = _webSlotRightPanel->component())
        tasks->appendTask(ClipUtils::getVisibilityTask(panel, visible, animate));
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

// ---- The right panel ----

WebSlotRightPanel::WebSlotRightPanel(Ref<UserPm> userPm, Ref<SlotMachinePm> slotPm) : userPm(userPm), slotPm(slotPm) {}

void WebSlotRightPanel::init()
{
    _component = GuiUtils::createClipIfExists("com.orvanta.slot.WebSlotRightPanel");
    if (!_component)
        return;
    auto room = SlotRoomManager::instance;
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        _component->getClientProperty("json_layoutConfiguration").as<MapBase>(), room->roomUniqueName());
    _bounds = ContainerUtils::fish(_component, "_bounds");
    if (_bounds)
        _bounds->setVisible(false);
    RoomLayoutManager::instance->addLayoutComponent(this);

    _tournamentsButton = make<TournamentSlotButton>();
    _matchesMenuPanel = room->slotMainStage()->matchesMenuPanel();
    _matchesMenuPanel->init(_component);
    _tournamentsButton->processClip(_component);
}

Ref<DisplayObject> WebSlotRightPanel::view() { return _component; }
Rectangle WebSlotRightPanel::viewBounds() { return _bounds ? GuiUtils::bounds(_bounds) : _component->getBounds(); }

void WebSlotRightPanel::destroy()
{
    if (_component)
        _component->stop();
    _matchesMenuPanel = DestroyUtils::destroy(_matchesMenuPanel);
    _tournamentsButton = DestroyUtils::destroy(_tournamentsButton);
}
