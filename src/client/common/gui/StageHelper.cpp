/*
 * Sets up the virtual stage inside the real one and keeps it, the layers and the art's properties
 * in step with the size and orientation of the screen. init() must run first, as it creates the
 * stage and the signals that the other methods use. A resize or a change of orientation goes
 * through placeChildren() before listeners are told, so they see the new layout. The rest are
 * helpers for stage events, frame rates, the window and coordinates, and OptimalScale, which
 * rescales a clip after each resize.
 */
#include "common/gui/StageHelper.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraMap.h"

static constinit Log logger(StageHelper::record);

void StageHelper::init(Ref<Stage> stage, Ref<Stage> nativeStage)
{
    _stage = stage;
    _nativeStage = nativeStage;
    // The starting rate is kept apart from the last one, so that factors can be applied to it and
    // undone later.
    _startingFrameRate = _lastFrameRate = Loop::the().frameRate();
    _resize = make<Signal<>>();
    _postResize = make<Signal<>>();
    _mobileDeviceOrientationChanged = make<Signal<>>();
    _deviceOrientation = GameProperties::getNativeDeviceOrientation();
    _turnedBy = 0;

    _virtualStage = make<VirtualStage>();
    ContainerUtils::virtualStage = _virtualStage;
    _virtualStage->setConsiderAspectRatioLimit(true);
    // The virtual stage is placed before the listeners are added and before its width and height
    // are read below.
    _virtualStage->place();
    stage->addChild(_virtualStage);
    stage->addEventListener("resize", &StageHelper::onResize);
    stage->addEventListener("touch", &StageHelper::onTouch);
    StageLayer::init(_virtualStage);
    logger.debug("frame rate (fps) on init: {0}", Loop::the().frameRate());

    // If a hook returns true, the rest of the setup is skipped, including the properties for the
    // art.
    if (notifyAspect<"StageHelper.init">())
        return;
    StageUtils::init(stage, make<NativeStageHolder>(nativeStage));
    double width = virtualStageWidth(), height = virtualStageHeight();
    // The longer side is divided by the shorter, so turning the device doesn't matter: 1600 x 800
    // gives 2 and is wide, 1024 x 768 gives about 1.33 and is narrow.
    bool isWide = std::max(width, height) / std::min(width, height) >= 2;
    RaraMap::map()->put("screen_ratio", isWide ? "#Wide" : "#Narrow");
    tellArtOfOrientation();
}

void StageHelper::tellArtOfOrientation()
{
    // A square stage counts as landscape.
    bool isUpright = virtualStageHeight() > virtualStageWidth();
    RaraMap::map()->put("screen_orientation", isUpright ? "#Portrait" : "#Landscape");
}

void StageHelper::destroy()
{
    if (!_stage)
        return;
    _stage->removeEventListener("resize", &StageHelper::onResize);
    _virtualStage->removeChildren();
    _stage->removeChildren();
    _resize = DestroyUtils::destroy(_resize);
    _postResize = DestroyUtils::destroy(_postResize);
}

// ---- Layers ----

void StageHelper::addChild(Ref<DisplayObject> child, Ref<StageLayer> layer)
{
    // Each layer has a sprite of its own in the virtual stage, and its children lie between that
    // sprite and the next layer's. Inserting at the index of the next sprite puts the child on top
    // of its layer: with sprites at 0 and 3, it goes to 3 and the upper sprite moves to 4. The top
    // layer has no sprite above it, so there the child goes to the end.
    auto above = StageLayer::getLayerAbove(layer);
    if (!above)
        return _virtualStage->addChild(child);
    _virtualStage->addChildAt(child, _virtualStage->getChildIndex(above->sprite()));
}

Ref<List<Ref<DisplayObject>>> StageHelper::getLayerChildren(Ref<StageLayer> layer)
{
    auto above = StageLayer::getLayerAbove(layer);
    // The children end just before the next layer's sprite, or at the end of the stage for the top
    // layer.
    int end = above ? _virtualStage->getChildIndex(above->sprite()) : _virtualStage->numChildren();
    auto children = make<List<Ref<DisplayObject>>>();
    for (int i = _virtualStage->getChildIndex(layer->sprite()) + 1; i < end; ++i)
        children->push(_virtualStage->getChildAt(i));
    return children;
}

// ---- Orientation of the device ----

void StageHelper::setDeviceOrientation(Ref<StageOrientation> orientation)
{
    if (orientation == _deviceOrientation || !Platform::current->isMobile())
        return;
    // The field is set first because listeners may ask for the stage size, which depends on it.
    _deviceOrientation = orientation;
    if (Platform::current->isEmulator())
        Window::the().setAspectRatio(orientation->stageAspectRatioConstant());
    // If the window already has the right shape, no resize follows.
    placeChildren();
    // An error in one listener must not keep the others from being told. Rooms are entered and left on this signal.
    _mobileDeviceOrientationChanged->dispatchInTurns();
}

void StageHelper::placeChildren()
{
    _virtualStage->place();
    // While the virtual stage is turned, the other children of the stage must be turned with it
    // and moved down by the stage's height to stay in view.
    double turnBy = _virtualStage->isTurned() ? _stage->stageHeight() : 0;
    for (int i = 0; i < _stage->numChildren(); ++i) {
        auto child = _stage->getChildAt(i);
        bool wasTurned = child->rotation() == VirtualStage::TURNED;
        if (child == _virtualStage || (!wasTurned && turnBy == 0))
            continue;
        child->setRotation(turnBy > 0 ? VirtualStage::TURNED : 0);
        // The old offset is taken off before the new one is added, so offsets don't pile up. At
        // height 800 a child at y 10 moves to 810; if the height becomes 600, it moves to 610, and
        // turning back returns it to 10. A child added since the last turn has no old offset to
        // take off.
        child->setY(child->y() + turnBy - (wasTurned ? _turnedBy : 0));
    }
    // This must wait until after the loop, which still needs the offset of the previous placement.
    _turnedBy = turnBy;
    tellArtOfOrientation();
}

void StageHelper::onResize()
{
    placeChildren();
    // An error in one listener must not keep the others from updating their layout, which could leave parts out of
    // reach.
    _resize->dispatchInTurns();
    // This comes after all `resize` listeners have run, so its listeners can rely on the layout
    // those have made.
    _postResize->dispatchInTurns();
}

void StageHelper::onTouch(Ref<Event> event)
{
    auto touch = as<TouchEvent>(event)->getTouch(_stage);
    if (!touch)
        return;
    mousePoint = {touch->globalX(), touch->globalY()};
    if (mousePointLogger)
        mousePointLogger->info("newGlobalMousePoint=(x={0}, y={1})", mousePoint->x, mousePoint->y);
}

// ---- Objects that enter or leave the stage ----

void StageHelper::onAddedToStage(Ref<DisplayObject> component, EventDispatcher::Listener callback)
{
    // A component already on the stage gets no further event for it, so the callback runs at once,
    // with null in place of the event. Callbacks must accept that.
    if (component->stage())
        callback(nullptr);
    else
        EventListenerHelper::addOnce_(component, "addedToStage", callback);
}

void StageHelper::onRemovedFromStage(Ref<DisplayObject> component, EventDispatcher::Listener callback)
{
    EventListenerHelper::addOnce_(component, "removedFromStage", callback);
}

void StageHelper::listenToStage(
    Ref<DisplayObject> displayObject, Function<void()> onAdded_noArg, Function<void()> onRemoved2_noArg)
{
    // The hook gets both functions and can take over the listening by returning true.
    if (notifyAspect<"StageHelper.listenToOnStage">(onAdded_noArg, onRemoved2_noArg, displayObject))
        return;
    displayObject->addEventListener("addedToStage", onAdded_noArg);
    displayObject->addEventListener("removedFromStage", onRemoved2_noArg);
    // These listeners stay for later entries and exits, unlike the one in onAddedToStage(). An
    // object already on the stage is reported at once, because its event has passed.
    if (displayObject->stage())
        onAdded_noArg();
}

// ---- Frames and time ----

void StageHelper::setFrameRate(double rate)
{
    Loop::the().setFrameRate(rate);
    _lastFrameRate = rate;
}

void StageHelper::applyFrameRateFactor(double factor)
{
    // The factor applies to the starting rate, not the current one: from 60, a factor of 0.5 gives
    // 30, and 0.25 after that gives 15, not 7.5. A result below 1 is ignored, and the rate stays
    // as it was.
    if (double rate = _startingFrameRate * factor; rate >= 1) {
        setFrameRate(rate);
        logger.debug("frame rate (fps) after apply: {0}", Loop::the().frameRate());
    }
}

void StageHelper::resetFrameRateFactor()
{
    setFrameRate(_startingFrameRate);
    logger.debug("frame rate (fps) after reset: {0}", Loop::the().frameRate());
}

void StageHelper::logCurrentFPS(Text msg)
{
    logger.debug("{0} current frame rate (fps): {1}", msg, Loop::the().frameRate());
}

int StageHelper::getMillisForFrames(int numFrames) { return StageUtils::getMillisForFrames(numFrames); }
double StageHelper::getSecondsForFrames(int numFrames) { return StageUtils::getSecondsForFrames(numFrames); }
int StageHelper::getFramesForSeconds(double seconds) { return StageUtils::getFramesForSeconds(seconds); }

// ---- The window ----

bool StageHelper::isFullScreen() { return Window::the().displayState() == "fullScreen"; }
void StageHelper::setFullScreen(bool fullScreen)
{
    Window::the().setDisplayState(fullScreen ? "fullScreen" : "normal");
}
void StageHelper::requestFocus() { Window::the().setFocus(nullptr); }

// ---- Positions ----

Point StageHelper::virtualToGlobal(Point point) { return _virtualStage->localToGlobal(point); }
Point StageHelper::globalToVirtual(Point point) { return _virtualStage->globalToLocal(point); }
Point StageHelper::localToVirtual(Ref<DisplayObject> displayObject, Point localPoint)
{
    // Global coordinates are the common ground between an object and the virtual stage, so both
    // conversions pass through them.
    return globalToVirtual(displayObject->localToGlobal(localPoint));
}
Point StageHelper::virtualToLocal(Ref<DisplayObject> displayObject, Point virtualPoint)
{
    return displayObject->globalToLocal(virtualToGlobal(virtualPoint));
}

// ---- Scaling from the size that screens are designed for ----

void StageHelper::initD(Ref<Dimension> dimension)
{
    _landscapeSize = dimension->clone();
    // The portrait size is the landscape size with its sides swapped: 1024 x 768 becomes 768 x
    // 1024.
    _portraitSize = make<Dimension>(dimension->height, dimension->width);
}

Ref<Dimension> StageHelper::getStageSizeByOrientation(Ref<StageOrientation> orientation)
{
    // On canvas and Windows the orientation is ignored, and the landscape size is used.
    bool isLandscape = GameProperties::getPlatform()->isCanvasOrWindows() || orientation == StageOrientation::Landscape;
    return isLandscape ? _landscapeSize : _portraitSize;
}

Ref<Dimension> StageHelper::getCurrentOrientationStageSize() { return getStageSizeByOrientation(_deviceOrientation); }

Ref<Record> StageHelper::computeScaleToOptimalScreenSize(Ref<RaraClip> clip)
{
    // The result is relative to the parent's scale, so there is none without a parent. Callers
    // must check for null.
    if (!clip->parent())
        return nullptr;
    auto design = getCurrentOrientationStageSize();
    // The smaller ratio makes the whole design fit: a stage of 1200 x 900 and a design of 1000 x
    // 600 give 1.2 and 1.5, so 1.2 is used.
    double scale = std::min(virtualStageWidth() / design->width, virtualStageHeight() / design->height);
    scale *= ClipUtils::parseScaleByFrame(clip);
    auto result = make<Record>();
    // Dividing by the parent's scale cancels it out: for 1.2 on the screen in a parent scaled by
    // 0.5, the clip needs 2.4.
    result->set("scaleX", scale / GuiUtils::getRealScaleX(clip->parent()));
    result->set("scaleY", scale / GuiUtils::getRealScaleY(clip->parent()));
    return result;
}

// Keeps one clip at its best scale whenever the size of the stage changes.
class OptimalScale : public Object {
    CLASS()
public:
    // The signal is kept here because StageHelper::destroy() and init() replace theirs, and stop()
    // must remove the listener from the signal it was added to.
    explicit OptimalScale(Ref<RaraClip> clip) : _clip(std::move(clip)), _postResize(StageHelper::postResize()) {}
    void start()
    {
        _postResize->add(this, &OptimalScale::adjust);
        _clip->addEventListener("removedFromStage", {this, &OptimalScale::stop});
        // The first adjustment is made now, since the signal comes only with the next resize.
        adjust();
    }

private:
    void adjust()
    {
        // A clip without a parent keeps the scale it has.
        if (auto scale = StageHelper::computeScaleToOptimalScreenSize(_clip)) {
            _clip->setScaleX(scale->get("scaleX").toNumber());
            _clip->setScaleY(scale->get("scaleY").toNumber());
        }
    }
    // Leaving the stage ends the adjusting for good. A clip that is put back needs a new call of
    // adjustScaleToOptimalScreenSize().
    void stop() { _postResize->remove(this, &OptimalScale::adjust); }

    const Ref<RaraClip> _clip;
    const Ref<Signal<>> _postResize;
};

void StageHelper::adjustScaleToOptimalScreenSize(Ref<RaraClip> clip) { make<OptimalScale>(clip)->start(); }

#include "common/gui/StageHelper.classes.h"
