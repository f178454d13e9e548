/*
 * Shows a row of pages that a finger can drag. Once lifted, the row slides to a page by a tween
 * or, in a continuous list, glides on until it slows down. onEnterFrame() does the dragging and
 * gliding. The position of _content is the shared state from which addAndRemovePanelsByPosition()
 * derives the pages to show. Pages must be configured before the list first comes onto the stage,
 * where initListContent() places them. Many methods begin with a hook that can replace the rest of
 * the method. Panels and listeners may move the list while they are called.
 */
#include "common/gui/swipelist/SwipableList.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/Image.h"
#include "platform/display/Stage.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(SwipableList::record);

SwipableList::SwipableList(Ref<SwipeAxis> swipeAxis) : _swipeAxis(swipeAxis)
{
    addEventListener("addedToStage", {this, &SwipableList::onAddedToStage});
    addEventListener("removedFromStage", {this, &SwipableList::onRemovedFromStage});
}

void SwipableList::configPanels(Ref<ListBase> panels)
{
    _panels = make<List<Ref<SwipablePanel>>>();
    CollectionUtils::addAll(_panels, panels);
    int index = 0;
    for (auto panel : _panels)
        panel->configPanel(this, index++);
}

void SwipableList::setStartingListPosition(int index)
{
    if (!_isInitialized)
        _listPosition = index;
}

// A negative setting stands for the last page. Without pages the result is -1, which withinReach()
// and initListContent() raise to 0.
int SwipableList::lastReachablePanelPosition() const
{
    return _lastReachablePanelPosition >= 0 ? _lastReachablePanelPosition : panelCount() - 1;
}

void SwipableList::setContinuousList(bool continuous)
{
    _continuousList = continuous;
    // A gliding list doesn't slide back to a page, so it could come to rest beyond its ends if
    // bouncing were allowed. Switching back doesn't restore bouncing.
    if (continuous)
        _bounceEnabled = false;
}

void SwipableList::onAddedToStage()
{
    if (_isInitialized) {
        hearStage();
        return;
    }
    if (notifyAspect<"SwipableList.onAddedToStage">(this))
        return;
    initListContent();
    reactivate();
    _isInitialized = true;
    _onInitialized->dispatch();
    notifyAspect<"SwipableList.onAddedToStage.after">(this);
}

void SwipableList::onRemovedFromStage()
{
    // The list stops listening for touches here, so the touch must end now. The null event keeps
    // it from being a click.
    if (_finger.isDown())
        onStageMouseUp(nullptr, true);
    leaveStage();
}

void SwipableList::initListContent()
{
    if (notifyAspect<"SwipableList.initListContent">(this))
        return;
    for (auto panel : _panels)
        if (auto component = panel->component())
            component->removeFromParent();
    // The interceptor is added before the content and so lies beneath it, where it can receive
    // touches between the pages.
    if (_viewPortTouchInterceptorEnabled) {
        auto interceptor = make<Container>();
        interceptor->setName("viewPortTouchInterceptor");
        interceptor->addChild(GuiUtils::createTouchArea(_viewport));
        addChild(interceptor);
    }
    _content = GuiUtils::empty();
    _content->setName("__SwipableList__content");
    _content->putClientProperty("__SwipableList__", Ref(this));
    addChild(_content);

    for (int i = 0; i < panelCount(); ++i)
        if (_showAllPanels || i == _listPosition)
            addPanelByIndex(i);
    double bounce = _bounceEnabled ? BOUNCE_AREA_RATIO * _swipeAxis->lengthOf(_viewport) : 0;
    // With pages 300 apart, page 3 the last in reach and a bounce of 50, the content can move from
    // 50 to -950.
    _nearBound = bounce;
    _farBound = -panelDistance() * std::max(lastReachablePanelPosition(), 0) - bounce;
    changeToPanelIndex(_listPosition);
    setMask(GuiUtils::createTouchArea(_viewport));
    notifyAspect<"SwipableList.initListContent.after">(this);
}

void SwipableList::destroy()
{
    // This may end a touch and so start a slide, which is why the tween is destroyed only further
    // down.
    deactivate();
    // The pages may live on, and their buttons are disabled while the list moves.
    setIsMoving(false);
    _clicked->removeAll();
    _onInitialized->removeAll();
    _activePanelChangedSignal->removeAll();
    _swipeTweenCompleted->removeAll();
    _swipeTween = DestroyUtils::destroy(_swipeTween);
    removeFromParent();
    _panels = make<List<Ref<SwipablePanel>>>();
    _visiblePanels.clear();
    if (_content)
        _content->removeClientProperty("__SwipableList__");
    _content = nullptr;
}

// ---- Pages ----

Ref<SwipablePanel> SwipableList::panelAt(int index) const
{
    return index >= 0 && index < panelCount() ? (*_panels)[index] : nullptr;
}

Ref<SwipablePanel> SwipableList::getActivePanel() { return panelAt(_listPosition); }

Ref<SwipablePanel> SwipableList::getPanelAtPosition(int position)
{
    if (auto replaced = notifyAspect<"SwipableList.getPanelAtPosition", Ref<SwipablePanel>>(this, position))
        return *replaced;
    return panelAt(position);
}

bool SwipableList::isPanelVisible(int index) const { return _visiblePanels.contains(index); }

// Pages 300 apart and content at -450 give 1.5, halfway between pages 1 and 2. The result is
// negative while the list is pulled beyond its first page.
double SwipableList::fractionalPosition() const
{
    double position = -_swipeAxis->positionOf(_content) / panelDistance(), whole = std::round(position);
    // Ignore rounding errors, which would already bring the next page to the stage.
    return std::abs(position - whole) < 1e-6 ? whole : position;
}

int SwipableList::withinReach(double index) const
{
    // The lower limit is applied last, so a list without pages gives 0 and not -1.
    return toInt32(std::max(0., std::min(index, double(lastReachablePanelPosition()))));
}

void SwipableList::addAndRemovePanelsByPosition()
{
    if (_showAllPanels)
        return;
    // Without a buffer, position 1.5 shows pages 1 and 2, and position 1 only page 1. A buffer of
    // 1 adds one page on either side.
    for (int i = 0; i < panelCount(); ++i) {
        // A panel may move the list when it is shown or hidden.
        double position = fractionalPosition();
        if (i >= std::floor(position) - _leftRightPanelsDisplayBuffer
            && i <= std::ceil(position) + _leftRightPanelsDisplayBuffer)
            addPanelByIndex(i);
        else
            removePanelByIndex(i);
    }
}

// With a buffer, the neighbours are already on the stage, so the work can wait until a touch
// begins or a slide ends.
void SwipableList::addAndRemovePanelsWhileMoving()
{
    if (_leftRightPanelsDisplayBuffer == 0)
        addAndRemovePanelsByPosition();
}

void SwipableList::addPanelByIndex(int index)
{
    if (notifyAspect<"SwipableList.addPanelByIndex">(this, index))
        return;
    auto panel = panelAt(index);
    if (!panel || isPanelVisible(index) || !panel->shouldDisplayPanel())
        return;
    Point place = _swipeAxis->pointAt(panelDistance() * index);
    if (_verbose)
        logger.info("Adding swipePanel {0} to position: {1}", index, GuiUtils::pointToText(place));
    // Recorded first, so that a nested call doesn't show the page twice.
    _visiblePanels.insert(index);
    turn([&] { panel->beforePanelBecomeVisible(); });
    // The panel may have moved the list elsewhere.
    if (!isPanelVisible(index))
        return;
    // A panel can create its component just before it becomes visible.
    auto component = panel->component();
    // Without a component there is nothing to show, so forget the page and let a later pass try
    // again.
    if (!component) {
        _visiblePanels.erase(index);
        return;
    }
    GuiUtils::addChildAtLocation(_content, component, place);
    notifyAspect<"SwipableList.addPanelByIndex.after">(this, index);
}

void SwipableList::removePanelByIndex(int index)
{
    if (notifyAspect<"SwipableList.removePanelByIndex">(this, index))
        return;
    auto panel = panelAt(index);
    if (!panel || !isPanelVisible(index))
        return;
    if (_verbose)
        logger.info("Removing swipePanel {0}", index);
    _visiblePanels.erase(index);
    GuiUtils::removeFromParent(panel->component());
    turn([&] { panel->afterPanelBecameHidden(); });
    notifyAspect<"SwipableList.removePanelByIndex.after">(this, index);
}

// ---- Touches ----

void SwipableList::reactivate()
{
    if (notifyAspect<"SwipableList.reactivate">(this))
        return;
    deactivate();
    if (_disableMouseMovement)
        return;
    _isActive = true;
    addEventListener("enterFrame", {this, &SwipableList::onEnterFrame});
    hearStage();
    notifyAspect<"SwipableList.reactivate.after">(this);
}

void SwipableList::deactivate()
{
    if (notifyAspect<"SwipableList.deactivate">(this))
        return;
    // In a continuous list this sets continuesMovement if the finger is down, so it must come
    // before the check below. A slide to a page isn't stopped here.
    onStageMouseUp(nullptr, true);
    // End the movement now: no more frames will do it, and buttons stay disabled until then.
    if (continuesMovement) {
        continuesMovement = false;
        setIsMoving(false);
    }
    _isActive = false;
    removeEventListener("enterFrame", {this, &SwipableList::onEnterFrame});
    leaveStage();
    notifyAspect<"SwipableList.deactivate.after">(this);
}

void SwipableList::setDisableMouseMovement(bool disable)
{
    if (disable == _disableMouseMovement)
        return;
    _disableMouseMovement = disable;
    if (disable)
        deactivate();
    else if (stage())
        reactivate();
}

void SwipableList::hearStage()
{
    if (!_isActive || !stage())
        return;
    // Kept so that leaveStage() removes the listener from the same stage. Listening there rather
    // than on the list makes it possible to follow a finger that leaves the list.
    _heardStage = stage();
    _heardStage->addEventListener("touch", {this, &SwipableList::onStageTouch});
}

void SwipableList::leaveStage()
{
    if (_heardStage)
        _heardStage->removeEventListener("touch", {this, &SwipableList::onStageTouch});
    _heardStage = nullptr;
}

void SwipableList::onStageTouch(Ref<TouchEvent> event)
{
    // An earlier listener of the same event may have stopped this list from listening.
    if (!_heardStage)
        return;
    if (_finger.isDown())
        onTouchMoved();
    else if (auto touch = event->getTouch(this, TouchPhase::Began))
        onTouchDown(touch);

    // Read both now, because onStageMouseUp() lifts the finger before their last use.
    bool isDown = _finger.isDown(), isLifted = _finger.is(TouchPhase::Ended);
    if (!notifyAspect<"SwipableList.onStageMouseLeave">(this, event) && isLifted) {
        if (_verbose)
            logger.info("onStageMouseLeave. point={0}", GuiUtils::pointToText(_finger.touch()->getLocation(this)));
        onStageMouseUp(nullptr, true);
        notifyAspect<"SwipableList.onStageMouseLeave.after">(this, event);
    }
    // Report the same end once more, now with the event. This is a click, unless the list is moving, for example to the
    // nearest page.
    if (isDown)
        onStageMouseUp(event, isLifted);
    // If a hook replaced onStageMouseUp(), the finger is still down and would block the next
    // touch.
    if (isLifted)
        _finger.lift();
}

void SwipableList::onTouchDown(Ref<Touch> touch)
{
    Point place = touch->getLocation(this);
    if (_verbose) {
        logger.info("onMouseDown isMoving: {0}", _isMoving);
        logger.info("onMouseDown. mousePos={0}", GuiUtils::pointToText(place));
    }
    stopMovement();
    // drag() adds the finger's whole way to this position. After a pull beyond a bound, the
    // content therefore moves again only when the finger has come back as far.
    _positionOnTouchDown = _swipeAxis->positionOf(_content);
    // Say that the list still moves, since it would otherwise come to rest under the finger.
    if (_isMoving)
        setIsMoving(true);
    addAndRemovePanelsByPosition();
    _finger.putDown(touch, _swipeAxis->of(place));
}

// Besides following the finger, this decides only whether the list counts as moving, by speed or
// by distance. drag() moves the content regardless of this.
void SwipableList::onTouchMoved()
{
    _finger.follow(_swipeAxis->of(_finger.touch()->getLocation(this)));
    if (!_finger.is(TouchPhase::Moved))
        return;
    if (std::abs(_finger.velocity) > DRAG_MINIMAL_VELOCITY || std::abs(_finger.way()) > _dragMinimalDistance)
        setIsMoving(true);
}

void SwipableList::onStageMouseUp(Ref<TouchEvent> event, bool isLifted)
{
    if (notifyAspect<"SwipableList.onStageMouseUp">(this, event) || !isLifted)
        return;
    if (_finger.isDown()) {
        // Apply the way since the last frame before the finger is lifted.
        drag();
        _finger.lift();
        if (_continuousList)
            continuesMovement = true;
        else
            swipePanelsToPosition();
    }
    if (event && !_isMoving)
        _clicked->dispatch();
    notifyAspect<"SwipableList.onStageMouseUp.after">(this, event);
}

// ---- Movement ----

void SwipableList::setIsMoving(bool moving)
{
    // This comes before the comparison, so setting true again cancels a rest that comeToRest() has
    // planned. onTouchDown() relies on it.
    TimeoutHelper::clearTimeoutById(std::exchange(_movingTimeoutId, 0));
    if (_verbose)
        logger.info("setIsMoving {0}", moving);
    if (moving == _isMoving)
        return;
    if (_verbose)
        logger.info("isMoving. from={0}, to={1}", _isMoving, moving);
    _isMoving = moving;
    // An error in one listener must not keep the others from being told, or buttons would stay disabled.
    _movingStateChangedSignal->dispatchInTurns(moving);
    // A listener may have stopped the list, so tell the current state.
    for (auto panel : _panels)
        turn([&] { panel->onMovingStateChanged2(_isMoving); });
}

void SwipableList::onEnterFrame()
{
    if (_finger.isDown())
        drag();
    else if (continuesMovement)
        glide();
}

void SwipableList::drag()
{
    double position = _positionOnTouchDown + _finger.way() * DEFAULT_DRAG_EASING;
    position = std::max(_farBound, std::min(position, _nearBound));
    if (_verbose)
        logger.info(
            "newMousePos={0}, newPosition={1}", GuiUtils::pointToText(_finger.touch()->getLocation(this)), position);
    _swipeAxis->move(_content, position);
    addAndRemovePanelsWhileMoving();
}

void SwipableList::glide()
{
    double target = _swipeAxis->positionOf(_content) + _finger.velocity;
    // At -940 with velocity -30 and _farBound -950, the target is -970. The content stops at -950,
    // and the velocity of 0 ends the movement below.
    double position = std::max(_farBound, std::min(target, _nearBound));
    if (position != target)
        _finger.velocity = 0;
    _swipeAxis->move(_content, position);
    addAndRemovePanelsWhileMoving();
    if (_finger.velocity == 0) {
        continuesMovement = false;
        setIsMoving(false);
    }
    _finger.slowDown(VELOCITY_DEGRADATION);
}

// Leaves _isMoving as it is. Callers must start a new movement or see to it that the list comes to
// rest, or buttons stay disabled.
void SwipableList::stopMovement()
{
    _finger.velocity = 0;
    _swipeTween = DestroyUtils::destroy(_swipeTween);
    continuesMovement = false;
}

void SwipableList::swipeToPanelIndex(int index)
{
    // The list may be destroyed while its row of dots still exists.
    if (isDestroyed())
        return;
    stopMovement();
    swipePanelsToPosition(index);
}

void SwipableList::changeToPanelIndex(int index)
{
    if (isDestroyed())
        return;
    // Read before stopMovement() clears both. The interrupted movement can no longer reset the
    // moving state itself, so comeToRest() has to do it.
    bool wasSliding = _swipeTween || continuesMovement;
    stopMovement();
    _listPosition = index;
    GuiUtils::setLocation(_content, _swipeAxis->pointAt(-panelDistance() * index));
    addAndRemovePanelsByPosition();
    if (wasSliding)
        comeToRest();
    _activePanelChangedSignal->dispatchInTurns(index);
}

void SwipableList::swipePanelsToPosition(int index)
{
    if (notifyAspect<"SwipableList.swipePanelsToPosition">(this, index))
        return;
    // A negative index means that the page is chosen from the place and speed of the content. A
    // given index isn't limited to the pages in reach.
    if (index < 0) {
        double position = fractionalPosition();
        _listPosition = withinReach(isSwipingRightOrBottom() ? std::ceil(position) : std::floor(position));
    } else {
        _listPosition = index;
        addAndRemovePanelsByPosition();
    }
    setIsMoving(true);
    _activePanelChangedSignal->dispatchInTurns(_listPosition);
    // A listener may have moved the list elsewhere, or destroyed it.
    stopMovement();
    if (!_content)
        return;
    _swipeTween = Tween::to(
        _content, _swipeSeconds, {{_swipeAxis->isHorizontal() ? "x" : "y", -panelDistance() * _listPosition}});
    _swipeTween->updated->add(this, &SwipableList::addAndRemovePanelsWhileMoving);
    _swipeTween->completed->add(this, &SwipableList::onSwipeTweenCompleted);
    notifyAspect<"SwipableList.swipePanelsToPosition.after">(this, index);
}

// True selects the next page, false the one before: at 1.3 that is page 2 or 1. Beyond either end,
// the choice leads back to the nearest page in reach. Otherwise a fast swipe decides by its
// direction, where a negative velocity leads to higher pages, and a slow one by the nearer page.
bool SwipableList::isSwipingRightOrBottom() const
{
    double position = fractionalPosition(), velocity = _finger.velocity;
    if (position < 0)
        return true;
    if (std::ceil(position) > lastReachablePanelPosition())
        return false;
    if (std::abs(velocity) > SWIPE_MINIMAL_VELOCITY)
        return velocity < 0;
    return position - std::floor(position) > 0.5;
}

void SwipableList::onSwipeTweenCompleted()
{
    if (_verbose)
        logger.info("onSwipeTweenCompleted");
    _swipeTween = nullptr;
    comeToRest();
    addAndRemovePanelsByPosition();
    _swipeTweenCompleted->dispatch();
}

void SwipableList::comeToRest()
{
    // Keeps at most one end of movement pending. The delay lets a new touch or slide cancel it, so
    // panels aren't told of a rest in between.
    TimeoutHelper::clearTimeoutById(_movingTimeoutId);
    _movingTimeoutId = TimeoutHelper::invokeLater({this, [this] { setIsMoving(false); }}, 50);
}
