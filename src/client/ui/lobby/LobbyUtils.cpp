/*
 * Tints images, measures and places clips, and starts the loading of packages for the lobby. cover
 * combines boundsOf and place to fill a rectangle with a clip.
 */
#include "ui/lobby/LobbyUtils.h"

#include "common/gui/GuiUtils.h"
#include "platform/display/Image.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/LobbyRaraPaks.h"
#include "ui/common/ClipView.h"

int LobbyUtils::updateChildrenColor(Ref<RaraClip> clip)
{
    // The colour applies only to images directly inside this clip. Nested clips don't inherit it
    // and need a property of their own.
    Text color;
    if (clip->containsClientProperty("tintColor"))
        color = BrandHelper::getClientProperty(clip, "tintColor").to<Text>();
    // The result counts clips that have a colour, not the images that were tinted.
    int count = color ? 1 : 0;
    for (auto& child : clip->children())
        if (auto inner = as<RaraClip>(child))
            count += updateChildrenColor(inner);
        else if (auto image = as<Image>(child); image && color)
            image->setColor(int(GuiUtils::colorStringToInt(color)));
    return count;
}

Rectangle LobbyUtils::boundsOf(Ref<RaraClip> clip)
{
    auto bounds = clip->getChildByName("bounds");
    return bounds ? bounds->getBounds(clip) : clip->getBounds();
}

void LobbyUtils::place(Ref<DisplayObject> object, Point origin, double scale)
{
    if (!object)
        return;
    GuiUtils::setLocation(object, origin);
    object->setScaleX(scale);
    object->setScaleY(scale);
}

void LobbyUtils::cover(Ref<RaraClip> clip, Rectangle area)
{
    Rectangle drawn = clip ? boundsOf(clip) : Rectangle();
    // An empty size would lead to a division by zero below.
    if (drawn.isEmpty())
        return;
    // The larger ratio leaves no gap, but one direction may stick out. Art of 500 by 200 in an
    // area of 1000 by 800 gives 2 and 4, so it is drawn at 2000 by 800 and extends 500 beyond each
    // side.
    double scale = std::max(area.width / drawn.width, area.height / drawn.height);
    place(clip,
        {area.x + area.width / 2 - (drawn.x + drawn.width / 2) * scale,
            area.y + area.height / 2 - (drawn.y + drawn.height / 2) * scale},
        scale);
}

Ref<ITask> LobbyUtils::loadForLobby(Text pakUrl, Function<void()> onLoaded)
{
    LobbyRaraPaks::add(pakUrl);
    return ClipView::load(pakUrl, onLoaded);
}
