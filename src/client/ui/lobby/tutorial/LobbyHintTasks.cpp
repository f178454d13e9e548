/*
 * Shows a lobby hint as a popup with four dark rectangles around the target, so that the target
 * alone stays bright. wantsToStart checks the art and the target, showImpl builds the layers and
 * the touch listener, and afterResize places everything, first before the popup appears and again
 * on a resize. popupHidden drops the listener. The target is looked up anew for each placement, so
 * it may move meanwhile.
 */
#include "ui/lobby/tutorial/LobbyHintTasks.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TouchHelper.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/lobby/LobbyUtils.h"

static constexpr double kDarkness = 0.7;
// Larger than any screen.
static constexpr double kReach = 8000;

LobbyHintTask::LobbyHintTask(Text name, Text targetName, bool targetWorks)
    : _linkage("com.orvanta.lobby.tutorial." + name), _targetName(targetName), _targetWorks(targetWorks)
{
    _closePopupOnBackButton = true;
    setDesignOrientationAsDevice();
}

static bool canBeSeen(Ref<DisplayObject> object)
{
    for (; object; object = object->parent())
        if (!object->visible())
            return false;
    return true;
}

Ref<DisplayObject> LobbyHintTask::findTarget() const
{
    // Several components may share the name, so the first whose parents are visible too is taken.
    for (auto found : ContainerUtils::fishComponent(StageHelper::virtualStage(), _targetName))
        if (canBeSeen(found))
            return found;
    return nullptr;
}

bool LobbyHintTask::wantsToStart(Ref<ExecutionContext>) { return RaraPakLibrary::hasLinkage(_linkage) && findTarget(); }

void LobbyHintTask::showImpl()
{
    popup = GuiUtils::createClip(_linkage);
    popup->fishSmartButton("okButton", {this, [this] { closePopup(); }});
    _shade->setAlpha(kDarkness);
    // Both layers go behind the clip's own children, and the cover ends up lowest. It still gets
    // the touches on the target, because the shade has a gap there.
    popup->addChildAt(_shade, 0);
    _cover->setAlpha(0);
    if (!_targetWorks)
        popup->addChildAt(_cover, 0);
    _targetTouches = make<TouchHelper>(_targetWorks ? findTarget() : _cover);
    _targetTouches->clicked()->addOnce(this, [this] { closePopup(); });
    BaseMessagePopup::showImpl();
}

void LobbyHintTask::popupHidden() { _targetTouches = DestroyUtils::destroy(_targetTouches); }

void LobbyHintTask::darkenAllExcept(Rectangle target)
{
    _cover->clear();
    _cover->drawRectangle(target.x, target.y, target.width, target.height);
    // A canvas also receives touches between its rectangles, so each rectangle needs its own.
    auto darken = [this](double left, double top, double right, double bottom) {
        _shade->addChild(GuiUtils::createCanvas(left, top, right - left, bottom - top, 0x000000));
    };
    _shade->removeChildren();
    // The strips above and below run the full width, and the sides fill the height between them.
    // For a target at (100, 200), 50 wide and 40 high, the sides span y 200 to 240, one ending at
    // x 100 and the other starting at 150.
    darken(-kReach, -kReach, kReach, target.y);
    darken(-kReach, target.y, target.x, target.bottom());
    darken(target.right(), target.y, kReach, target.bottom());
    darken(-kReach, target.bottom(), kReach, kReach);
}

// Returns the hit area of a button, because its glow may cover its neighbours.
static Ref<DisplayObject> areaOf(const Ref<DisplayObject>& target)
{
    auto container = as<Container>(target);
    auto hitArea = container ? container->getChildByName("buttonHitArea") : nullptr;
    return hitArea ? hitArea : target;
}

void LobbyHintTask::afterResize()
{
    auto target = findTarget();
    auto bubble = popup->fishRaraClip("bubble"), pointer = popup->fishRaraClip("pointer");
    if (!popup->stage() || !target || !bubble || !pointer)
        return;
    // All coordinates below are those of the popup.
    Rectangle aim = areaOf(target)->getBounds(popup), drawn = LobbyUtils::boundsOf(bubble);
    double left = StageHelper::virtualToLocal(popup, {0, 0}).x;
    double right = StageHelper::virtualToLocal(popup, {double(StageHelper::virtualStageWidth()), 0}).x;
    bool isAbove = aim.y + aim.height / 2 > 0;
    darkenAllExcept(aim);
    Point tip{aim.x + aim.width / 2, isAbove ? aim.y : aim.bottom()};
    GuiUtils::setLocation(pointer, tip);
    pointer->setScaleY(isAbove ? 1 : -1);

    double length = LobbyUtils::boundsOf(pointer).height;
    // Centres the bubble on the tip but keeps it on the screen. With a left edge of -500, a bubble
    // drawn from -150 to 150 and a tip at -450, x becomes -350. If the bubble is wider than the
    // screen, its left edge wins. Vertically it sits at the far end of the pointer.
    GuiUtils::setLocationXY(bubble, std::max(left - drawn.x, std::min(tip.x, right - drawn.right())),
        isAbove ? tip.y - length - drawn.bottom() : tip.y + length - drawn.y);
}
