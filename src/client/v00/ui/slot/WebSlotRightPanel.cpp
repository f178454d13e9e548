/*
 * Creates the panel's clip, registers the panel with the layout manager and passes the same clip
 * to the matches menu and the tournaments button. The getters have nothing to return until init
 * has run. If the clip doesn't exist, init stops early, so the panel isn't registered and both
 * children stay null.
 */
#include "v00/ui/slot/WebSlotRightPanel.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/matches/MatchesMenuPanel.h"
#include "v00/ui/slot/tournaments/TournamentSlotButton.h"

WebSlotRightPanel::WebSlotRightPanel(Ref<UserPm> userPm, Ref<SlotMachinePm> slotPm) : userPm(userPm), slotPm(slotPm) {}

void WebSlotRightPanel::init()
{
    _component = GuiUtils::createClipIfExists("com.orvanta.slot.WebSlotRightPanel");
    if (!_component)
        return;
    auto room = SlotRoomManager::instance;
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        _component->getClientProperty("json_layoutConfiguration").as<MapBase>(), room->roomUniqueName());
    // This child only marks the area for the layout, so it is hidden. Without it, viewBounds falls
    // back to the bounds of the whole clip.
    _bounds = _component->fish("_bounds");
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
    // The menu comes from the main stage, but it is destroyed here.
    _matchesMenuPanel = DestroyUtils::destroy(_matchesMenuPanel);
    _tournamentsButton = DestroyUtils::destroy(_tournamentsButton);
}
