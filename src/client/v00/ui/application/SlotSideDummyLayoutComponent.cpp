/*
 * Keeps a square placeholder in the room's layout and measures the space that is free for a panel
 * there. The configuration clip supplies its position for the current orientation and room. Each
 * layout writes maxWidth and maxHeight, and postLayout then tells those who waited for them.
 */
#include "v00/ui/application/SlotSideDummyLayoutComponent.h"

#include "common/geom/Insets.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/SharedRoomManager.h"

static constexpr double kSideSize = 100;

SlotSideDummyLayoutComponent::SlotSideDummyLayoutComponent()
{
    mainSprite->setName("_SlotSideDummyLayout");
    mainSprite->setVisible(false);
}

// Without the clip, the layout configuration stays as it was, which is null at first.
void SlotSideDummyLayoutComponent::initLayoutConfiguration()
{
    auto clip = GuiUtils::createClipIfExists("com.orvanta.common.GameConfiguration");
    if (!clip)
        return;
    Text key = "json_slotSideDefaultLayoutConfiguration_" + StageHelper::deviceOrientation()->name().toLower();
    _layoutConfiguration = ComponentLayoutConfiguration::fromJson(
        clip->getClientProperty(key).as<MapBase>(), SharedRoomManager::instance->roomUniqueName());
    if (_layoutConfiguration)
        _layoutConfiguration->setName(CONFIGURATION_NAME);
}

Rectangle SlotSideDummyLayoutComponent::viewBounds() { return {0, 0, kSideSize, kSideSize}; }

// The width follows the sprite's scale, so a scale of 1.5 gives 150. The bottom inset is taken as
// a coordinate and not as a margin: top 40 and bottom 640 give a height of 600.
void SlotSideDummyLayoutComponent::layoutComponent(Ref<Dimension>, Ref<Insets> insets)
{
    maxWidth = kSideSize * mainSprite->scaleX();
    maxHeight = insets->bottom - insets->top;
}

void SlotSideDummyLayoutComponent::postLayout()
{
    // Set before the dispatch, so that a callback which calls invokePostLayout again runs at once.
    _isPostLayout = true;
    postLayoutSignal->dispatch();
}

void SlotSideDummyLayoutComponent::invokePostLayout(Function<void()> callback)
{
    if (_isPostLayout)
        callback();
    else
        postLayoutSignal->addOnce(callback);
}
