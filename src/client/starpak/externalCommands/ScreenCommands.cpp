/*
 * Places clips outside their normal position, either inside another component of the screen or
 * under the control of a room's layout. Attaching happens in two stages: the command installs a
 * listener once, and the listener looks up the target and moves the clip whenever the clip is
 * added to the stage. A room layout is registered once, and needs both the layout manager and the
 * current room.
 */
#include "starpak/externalCommands/ScreenCommands.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/CollectionUtils.h"
#include "data/lobby/Room.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/layout2/LayoutComponent.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/application/RoomLayoutManager.h"

// ---- Into another part of the screen ----

static constexpr const char* kAttached = "AttachToComponentCommand.Installed";

Ref<OrvixCommand> AttachToComponentCommand::fromFrameLabel(Text label)
{
    // "@AttachToComponent stage.topBar Add" gives the path "stage", "topBar" from word 1 and the
    // type ADD_ABOVE from word 2. If word 2 is missing or unknown, the label does nothing.
    LabelPieces words(label);
    static constexpr std::pair<const char*, int> kTypes[] = {
        {"Add", ADD_ABOVE}, {"AddAbove", ADD_ABOVE}, {"AddBelow", ADD_BELOW}, {"Replace", REPLACE}};
    for (auto [name, type] : kTypes)
        if (words[2] == name)
            return make<AttachToComponentCommand>(CollectionUtils::tokenize(words[1], "."), type);
    return make<NoOpCommand>();
}

bool AttachToComponentCommand::isInstalled(Ref<RaraClip> clip) { return clip->containsClientProperty(kAttached); }

void AttachToComponentCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (isInstalled(clip))
        return;
    // The marker is set before the listener is added, so that a repeated frame can't add a second
    // one. isInstalled() reads the same marker.
    clip->putClientProperty(kAttached, "yes");
    clip->addEventListener("addedToStage", {this, &AttachToComponentCommand::onAddedToStage});
}

void AttachToComponentCommand::onAddedToStage(Ref<Event> event)
{
    auto clip = as<RaraClip>(event->target());
    // The target is looked up again on every event, starting at the stage. If it isn't there, the
    // clip stays where it is and a message names the path and the clip's pak.
    auto target = ContainerUtils::fishLoose(StageHelper::stage(), _path);
    if (!target) {
        DebugMessagePopup::showSmallPopup(
            "Could not find " + CollectionUtils::join(_path, ",") + "\n" + clip->pak()->name());
        return;
    }
    if (_attachType == REPLACE)
        GuiUtils::replaceContentSmartly(target, clip);
    else
        target->addChildAt(clip, _attachType == ADD_BELOW ? 0 : target->numChildren());
    // If the clip replaces a component, its position was just reset. Otherwise it was already moved the first time.
    if (_attachType != REPLACE && installed(clip, "AttachToComponentCommand.Moved"))
        return;
    // The offset is added to the current position. A clip at x 10 with an OffsetX of 5 moves to
    // 15, and would reach 20 if the offset were applied again.
    clip->setX(clip->x() + BrandHelper::getClientProperty(clip, "OffsetX", 0).toNumber());
    clip->setY(clip->y() + BrandHelper::getClientProperty(clip, "OffsetY", 0).toNumber());
}

// ---- In a room ----

void LayoutComponentCommand::invokeImpl(Ref<RaraClip> clip)
{
    // Only rooms have a layout manager.
    if (!RoomLayoutManager::instance || !SharedRoomManager::instance || installed(clip, "LayoutComponentCommand"))
        return;
    // Without a "bounds" child, the component gets an empty rectangle as its size.
    auto bounds = ContainerUtils::fishAndHideBounds(clip);
    // The configuration is read for the unique name of the current room, which is why the room
    // manager must exist.
    auto configuration =
        ComponentLayoutConfiguration::fromJson(clip->getClientProperty("json_layoutConfiguration").as<MapBase>(),
            SharedRoomManager::instance->room()->uniqueName);
    RoomLayoutManager::instance->addLayoutComponent(
        make<LayoutComponent>(clip, bounds.value_or(Rectangle()), configuration));
}
