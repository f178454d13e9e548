/*
 * Moves a long content behind a mask, by touch, by a tween or by a scroll bar. These ways all end
 * in changeContentPosition(), which keeps the content within its limits and tells the listeners.
 * Touch events only record the finger; the frame handler moves the content, first with drag()
 * while the finger is down and then with glide() until the speed is 0. Construction only stores
 * the parts, and setUp() measures and layers them once the clip is on the stage. Aspects can step
 * in at several of these points.
 */
#include "common/gui/scrollpane/ScrollPane.h"

#include "Platform.h"
#include "common/gui/ButtonsDisabler.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/ScrollBar.h"
#include "common/tasks/TweenTask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Image.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(ScrollPane::record);

InstalledScrollPane::InstalledScrollPane(Ref<ScrollPane> scrollPane, Ref<ScrollBar> scrollBar)
    : scrollPane(scrollPane), scrollBar(scrollBar)
{
}

Ref<InstalledScrollPane> ScrollPane::installOnRaraClip(Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent)
{
    auto content = Value(clip->getChildByName("content")).to<Ref<Container>>();
    auto bounds = clip->getChildByName("bounds");
    if (clearContent)
        content->removeChildren();
    bounds->setVisible(false);
    // Only the size of the bounds is used. The visible area starts at the origin of the clip,
    // wherever the bounds are placed.
    auto pane = make<ScrollPane>(content, Rectangle{0, 0, bounds->width(), bounds->height()}, axis, true, clip);
    // This works whether or not the pane is set up already, because reactivate() checks the flag
    // before it adds listeners.
    if (Platform::current->isCanvasOrWindows())
        pane->setDisableMouseMovement(true);
    return make<InstalledScrollPane>(pane, pane->installScrollBar());
}

Ref<ScrollPane> ScrollPane::installScrollPaneOnRaraClip(Ref<RaraClip> clip, Ref<ScrollAxis> axis, bool clearContent)
{
    return installOnRaraClip(clip, axis, clearContent)->scrollPane;
}

Ref<ScrollBar> ScrollPane::installScrollBar()
{
    Ref<DisplayObject> clip = _component->getChildByName("scrollBar");
    if (!clip && _component->parent())
        clip = _component->parent()->getChildByName("scrollBar");
    if (!clip)
        return nullptr;
    if (!Platform::current->isCanvasOrWindows()) {
        GuiUtils::removeAllAndFromParent(as<Container>(clip));
        return nullptr;
    }
    auto bar = make<ScrollBar>(as<RaraClip>(clip), _scrollAxis);
    bar->setScrollPane(this);
    bar->init();
    return bar;
}

ScrollPane::ScrollPane(Ref<Container> content, std::optional<Rectangle> viewPort, Ref<ScrollAxis> scrollAxis,
    bool contentSizeIsFixed, Ref<RaraClip> component)
{
    // Without a visible area the pane has no clip, content or axis until the subclass calls
    // ctorInit().
    if (viewPort)
        ctorInit(content, *viewPort, scrollAxis, contentSizeIsFixed, component);
}

void ScrollPane::ctorInit(
    Ref<Container> content, Rectangle viewPort, Ref<ScrollAxis> scrollAxis, bool, Ref<RaraClip> component)
{
    _component = component ? component : GuiUtils::empty();
    _content = content;
    _viewPort = viewPort;
    _scrollAxis = scrollAxis;
    // The marker is hidden, but it is still used for its size in measureContent().
    contentSize = ContainerUtils::fish(content, "contentSize");
    if (contentSize)
        contentSize->setVisible(false);
    StageHelper::onAddedToStage(_component, {this, &ScrollPane::setUp});

    auto contentClip = as<RaraClip>(content);
    // The name on the pane's own clip takes precedence over the one on the content.
    _loggingId = _component->getClientProperty("loggingId").to<Text>();
    if (_loggingId.isNull() && contentClip)
        _loggingId = contentClip->getClientProperty("loggingId").to<Text>();
    _component->putClientProperty("__ScrollPane__", Ref(this));
    if (contentClip)
        contentClip->putClientProperty("__ScrollPane__", Ref(this));
    notifyAspect<"ScrollPane.ctor">(this);
}

void ScrollPane::setUp()
{
    // An aspect that answers true takes over: nothing below is done then, so the pane has no
    // layers, mask or listeners.
    if (!_component || notifyAspect<"ScrollPane.addedToStage">(this))
        return;
    _component->addEventListener("addedToStage", {this, &ScrollPane::reactivate});
    _component->addEventListener("removedFromStage", {this, &ScrollPane::deactivate});
    _backgroundPane = make<Container>();
    _glassPane = make<Container>();
    _glassPane->setVisible(false);
    // Keep the limit if the owner has already set one.
    if (std::isnan(_contentMaskedBottomOrRightLimit))
        measureContent();
    // The order of these calls makes the layers, since each child is added on top of the others.
    // The background has to be below the content to catch only what the content leaves free, and
    // the glass pane above it to cover it.
    _component->addChild(_backgroundPane);
    _component->addChild(_content);
    _component->addChild(_glassPane);
    // Move the scroll bar above the background, which would otherwise catch its touches.
    if (auto bar = _component->getChildByName("scrollBar"))
        _component->addChild(bar);
    showViewPort();
    reactivate();
}

void ScrollPane::showViewPort()
{
    // Runs again for each new visible area, so the old touch areas are removed first. Each pane
    // and the mask get an area of their own, because a display object can have only one parent.
    for (auto& pane : {_backgroundPane, _glassPane}) {
        pane->removeChildren();
        pane->addChild(GuiUtils::createTouchArea(_viewPort));
    }
    _component->setMask(GuiUtils::createTouchArea(_viewPort));
}

void ScrollPane::destroy()
{
    if (!_component)
        return;
    // Has to come first: it still needs the clip to remove the listeners, and it ends a drag while
    // the listeners of `dragStateChanged` can still hear of it.
    deactivate();
    _component->removeEventListener("addedToStage", {this, &ScrollPane::reactivate});
    _component->removeEventListener("removedFromStage", {this, &ScrollPane::deactivate});
    DestroyUtils::removeAllAndFromParent(_component);
    _component->dispose();
    _content->removeChildren();
    // The empty fields mark the pane as destroyed. A second destroy() returns at once, and late
    // calls to changeContentPosition() do nothing.
    _component = nullptr;
    _content = nullptr;
    contentSize = nullptr;
    _backgroundPane = nullptr;
    _glassPane = nullptr;
    _contentLocationChanged->removeAll();
    _dragStateChanged->removeAll();
    _maskedAreaChanged->removeAll();
}

// ---- Moving ----

double ScrollPane::clamped(double position) const
{
    // With the limits 0 and -400, 30 becomes 0, -450 becomes -400, and -100 stays. While the lower
    // limit is NaN, the comparison with it is false, so only the upper limit applies.
    if (position > _contentMaskedTopOrLeftLimit)
        return _contentMaskedTopOrLeftLimit;
    return position < _contentMaskedBottomOrRightLimit ? _contentMaskedBottomOrRightLimit : position;
}

double ScrollPane::contentPos() const { return _content ? _scrollAxis->positionOf(_content) : 0; }

void ScrollPane::changeContentPosition(double position)
{
    // A tween or a scroll bar may still move the pane after it was destroyed.
    if (!_content)
        return;
    _scrollAxis->move(_content, clamped(position));
    refresh();
}

void ScrollPane::refresh() { _contentLocationChanged->dispatch(); }

void ScrollPane::measureContent()
{
    setContentHeightOrWidth(_scrollAxis->sizeOf(contentSize ? contentSize : Ref<DisplayObject>(_content)));
}

void ScrollPane::setContentHeightOrWidth(double length)
{
    // A visible length of 200 and a content of 600 give the limit -400. A content of 150 would
    // give 50, which becomes 0, so a content that fits can't be moved while the upper limit is 0
    // too.
    _contentMaskedBottomOrRightLimit = std::min(viewPortSize() - length, 0.);
}

void ScrollPane::setViewPort(Rectangle viewPort)
{
    _viewPort = viewPort;
    // Before setUp() it is enough to store the area. Afterwards the content is measured again,
    // which replaces a lower limit that the owner has set.
    if (!_glassPane)
        return;
    showViewPort();
    measureContent();
}

Ref<TweenTask> ScrollPane::createTweenToPositionTask(double targetPosition, double durationSeconds, Easing ease)
{
    // The tween changes a number in a record instead of the content itself, so that each step
    // passes through changeContentPosition() with its limits and its signal. The start is the
    // position at the time of this call, not when the task is run.
    auto moved = make<Record>(std::initializer_list<Record::Entry>{{"position", contentPos()}});
    auto tween = Tween::to(moved, durationSeconds, {{"position", targetPosition}}, ease);
    tween->updated->add(this, [this, moved] { changeContentPosition(moved->get("position").toNumber()); });
    return make<TweenTask>(tween);
}

// ---- Touches ----

void ScrollPane::reactivate()
{
    if (notifyAspect<"ScrollPane.reactivate">(this))
        return;
    // Removes the listeners of an earlier call, so that repeated calls don't add them twice. It
    // also ends a drag or glide that is still going on.
    deactivate();
    if (_disableMouseMovement || !_component)
        return;
    _isListening = true;
    _component->addEventListener("touch", {this, &ScrollPane::onTouch});
    _component->addEventListener("enterFrame", {this, &ScrollPane::onEnterFrame});
}

void ScrollPane::deactivate()
{
    if (!_isListening)
        return;
    _isListening = false;
    _component->removeEventListener("touch", {this, &ScrollPane::onTouch});
    _component->removeEventListener("enterFrame", {this, &ScrollPane::onEnterFrame});
    _finger = {};
    continuesMovement = false;
    setIsDragging(false);
}

void ScrollPane::setDisableMouseMovement(bool disable)
{
    if (disable == _disableMouseMovement)
        return;
    // If the pane is enabled again while it is off the stage, only the flag changes; the listeners
    // follow when the clip is added to the stage.
    _disableMouseMovement = disable;
    if (disable)
        deactivate();
    else if (_component && _component->stage())
        reactivate();
}

void ScrollPane::setIsDragging(bool dragging)
{
    if (dragging == _isDragging)
        return;
    _isDragging = dragging;
    if (_glassPane)
        _glassPane->setVisible(dragging);
    // The end of a drag releases the buttons even if `_disableButtonsOnDrag` was switched off in
    // the meantime. Otherwise they would stay unresponsive.
    if (_disableButtonsOnDrag || !dragging)
        _buttonsDisabler = DestroyUtils::destroy(_buttonsDisabler);
    if (_disableButtonsOnDrag && dragging)
        _buttonsDisabler = ButtonsDisabler::create(_content)->makeButtonsUnresponsive();
    _dragStateChanged->dispatch(dragging);
}

void ScrollPane::onTouch(Ref<TouchEvent> event)
{
    // An earlier listener of the same event may have stopped this pane from listening.
    if (!_isListening)
        return;
    // The pane follows one finger at a time. Until that one is lifted, touches by other fingers
    // are not looked at.
    if (!_finger.isDown()) {
        if (auto touch = event->getTouch(_component, TouchPhase::Began))
            onTouchDown(touch);
        return;
    }
    _finger.follow(_scrollAxis->of(_finger.touch()->getLocation(_component)));
    // The content follows the finger even before this distance is reached. Crossing it shows the
    // glass pane, disables the buttons if that is wanted, and tells the listeners. Moving back
    // below it doesn't end the drag.
    if (std::abs(_finger.way()) > DEFAULT_DRAG_MINIMAL_DISTANCE)
        setIsDragging(true);
    if (_finger.is(TouchPhase::Ended)) {
        log("onStageMouseUp");
        // The drag state is left as it is, so the glass pane still covers a gliding content.
        // glide() resets it when the movement ends.
        _finger.lift();
        continuesMovement = true;
    }
}

void ScrollPane::onTouchDown(Ref<Touch> touch)
{
    Point place = touch->getLocation(_component);
    // log() checks the name as well; checking here saves building the text for nothing.
    if (!_loggingId.isNull())
        log("onMouseDown: mouseDownPos=" + GuiUtils::pointToText(place));
    _finger.putDown(touch, _scrollAxis->of(place));
    _positionOnTouchDown = contentPos();
    // A touch stops a gliding content, which then follows the finger from where it is.
    continuesMovement = false;
}

void ScrollPane::onEnterFrame()
{
    if (_finger.isDown())
        drag();
    else if (continuesMovement)
        glide();
}

void ScrollPane::drag()
{
    // Counts from the position at touch-down instead of adding up the frames. If the content was
    // at -100 and the finger has moved by -60, the new position is -100 - 42 = -142.
    double position = clamped(_positionOnTouchDown + _finger.way() * DEFAULT_DRAG_EASING);
    if (!_loggingId.isNull())
        log(Text("contentAxisPosOnMouseDown=") + _positionOnTouchDown + ",contentNewPos=" + position
            + ",_contentMaskedTopOrLeftLimit=" + _contentMaskedTopOrLeftLimit
            + ",_contentMaskedBottomOrRightLimit=" + _contentMaskedBottomOrRightLimit);
    changeContentPosition(position);
}

void ScrollPane::glide()
{
    double target = contentPos() + _finger.velocity;
    // The glide ends at a limit without bouncing. At -390 with a speed of -30 and the limit -400,
    // the target -420 is out of range, so the speed becomes 0, the content is put at -400, and the
    // drag state is reset in the same frame.
    if (clamped(target) != target)
        _finger.velocity = 0;
    changeContentPosition(target);
    if (_finger.velocity == 0) {
        continuesMovement = false;
        setIsDragging(false);
    } else if (auto velocity = notifyAspect<"ScrollPane.getNewVelocity", double>(this, _finger.velocity)) {
        // An aspect that returns a number sets the speed of the next frame, in place of the usual
        // slowing down. Returning 0 ends the glide in that frame.
        _finger.velocity = *velocity;
    } else {
        _finger.slowDown(_velocityDegradation);
    }
}

void ScrollPane::log(Text message) const
{
    if (!_loggingId.isNull())
        logger.debug("{0} - {1}", _loggingId, message);
}
