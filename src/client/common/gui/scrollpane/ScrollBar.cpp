/*
 * Keeps a draggable block in step with a scroll pane or a swipe list, in both directions. While
 * the block is dragged, touch events only store the pointer; the frame handler turns it into a
 * share of the way between the two marks and moves the list. The list's signal then leads back to
 * placeTracker(), which sets the block and the step buttons from the position that the list really
 * has. If both a pane and a list are set, the pane is used.
 */
#include "common/gui/scrollpane/ScrollBar.h"

#include "HostGame.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Touch.h"
#include "runtime/Retire.h"
#include "starpak/ui/RaraClip.h"

ScrollBar::ScrollBar(Ref<RaraClip> component, Ref<ScrollAxis> scrollAxis)
    : _component(component), _scrollAxis(scrollAxis)
{
    if (!component)
        return;
    if (component->rotation() != 0)
        HostGame::the().showProblem("ScrollBar rotation must be zero!");
    _snapMovementLength = component->getClientProperty("snapMovementLength", 0).toNumber();
    // The marks only supply coordinates: takeMark() hides them, and throws an error if the art
    // lacks one.
    _blockStartPosition = takeMark("blockStartPosition");
    _blockEndPosition = takeMark("blockEndPosition");
    _blockTracker = component->fishSmartButton("blockTracker");
    if (!_blockTracker)
        throw Error("ScrollBar - missing child 'blockTracker' in " + component->getFullyQualifiedName());
    // The clip and its buttons may only refer to this bar once nothing can fail any more.
    component->putClientProperty("__ScrollBar__", Ref(this));
    _upButton = findStepButton("upButton", -1);
    _downButton = findStepButton("downButton", 1);
    _blockTracker->mouseDown()->add(this, &ScrollBar::onTrackerPressed);
}

Point ScrollBar::takeMark(const char* name)
{
    auto mark = _component->fish(name);
    if (!mark)
        throw Error(Text("ScrollBar - missing child '") + name + "' in " + _component->getFullyQualifiedName());
    mark->setVisible(false);
    return GuiUtils::location(mark);
}

Ref<SmartButton> ScrollBar::findStepButton(const char* name, int direction)
{
    auto button = _component->fishSmartButton(name);
    if (button)
        button->clicked()->add(this, [this, direction] { step(direction); });
    return button;
}

void ScrollBar::init()
{
    if (_component)
        StageHelper::onAddedToStage(_component, {this, &ScrollBar::setUp});
}

void ScrollBar::setUp()
{
    if (!_component)
        return;
    if (_scrollPane)
        _scrollPane->contentLocationChanged()->add(this, &ScrollBar::placeTracker);
    if (_swipableList)
        _swipableList->activePanelChangedSignal()->add(this, &ScrollBar::placeTracker);
    // The signals report only later changes, so the block needs a first placement here. As long as
    // the pane doesn't know its end, that is the start mark.
    placeTracker();
    _component->addEventListener("touch", {this, &ScrollBar::onTouch});
    _component->addEventListener("enterFrame", {this, &ScrollBar::onEnterFrame});
}

void ScrollBar::destroy()
{
    DestroyUtils::destroyAll(arrayOf(_upButton, _downButton, _blockTracker));
    DestroyUtils::removeAllAndFromParent(_component);
    retire(this);
}

// ---- The list moves the block ----

double ScrollBar::progress() const
{
    double place = 0, end = 0;
    if (_scrollPane) {
        // Both values are zero or negative for a pane, so their quotient is positive: position
        // -100 with the limit -400 gives 0.25. An end of 0 means that there is nothing to scroll,
        // and must not become a divisor.
        place = _scrollPane->contentPos();
        end = _scrollPane->contentMaskedBottomOrRightLimit();
    } else if (_swipableList) {
        place = _swipableList->listPosition();
        end = _swipableList->lastReachablePanelPosition();
    }
    // A pane that has never been on the stage doesn't know its end yet.
    return end == 0 || std::isnan(end) ? 0 : place / end;
}

static void enable(const Ref<SmartButton>& button, bool enabled)
{
    // A dragged pane dispatches its signal in every frame, so the button is only touched when its
    // state really changes. The step buttons are optional and may be null.
    if (button && button->enabled() != enabled)
        button->setEnabled(enabled);
}

void ScrollBar::placeTracker()
{
    // The signal may still call a bar that has just been destroyed.
    if (!_component)
        return;
    double progress = this->progress(), start = _scrollAxis->of(_blockStartPosition);
    // Only the coordinate along the axis changes; the other one stays that of the start mark. With
    // marks at 10 and 210 and a progress of 0.25, the block goes to 60.
    Point place = _blockStartPosition;
    (_scrollAxis->isHorizontal() ? place.x : place.y) += (_scrollAxis->of(_blockEndPosition) - start) * progress;
    GuiUtils::setLocation(_blockTracker->displayObject(), place);
    enable(_upButton, progress > 0);
    enable(_downButton, progress < 1);
}

// ---- The player moves the list ----

void ScrollBar::step(int direction)
{
    // A step forward lowers the position of a pane's content but raises the panel index of a list,
    // hence the opposite signs. Both paths limit the result, so a step at the end does no harm.
    if (_scrollPane)
        _scrollPane->changeContentPosition(_scrollPane->contentPos() - direction * _snapMovementLength);
    else if (_swipableList)
        swipeTo(_swipableList->listPosition() + direction);
}

void ScrollBar::swipeTo(int panelIndex)
{
    _swipableList->swipeToPanelIndex(std::max(0, std::min(panelIndex, _swipableList->lastReachablePanelPosition())));
}

void ScrollBar::onTrackerPressed()
{
    auto tracker = _blockTracker->displayObject();
    _pointer =
        _scrollAxis->of(GuiUtils::convertPoint(tracker, _component, _blockTracker->clickPoint().value_or(Point())));
    // Remembers where the block was gripped, so that it doesn't jump to the pointer. If the block
    // is at 40 and the pointer at 46, the offset is -6, and moving the pointer to 60 puts the
    // block at 54.
    _trackerOffset = _scrollAxis->positionOf(tracker) - _pointer;
    _isTracking = true;
}

void ScrollBar::onTouch(Ref<TouchEvent> event)
{
    auto touch = _component ? event->getTouch(_component) : nullptr;
    if (!touch)
        return;
    // A cancelled touch doesn't change the pointer, so the block stays at its last place.
    if (!touch->isCancelled())
        _pointer = _scrollAxis->of(touch->getLocation(_component));
    if (touch->phase() == TouchPhase::Ended)
        _isTracking = false;
}

void ScrollBar::onEnterFrame()
{
    if (!_isTracking)
        return;
    double start = _scrollAxis->of(_blockStartPosition), end = _scrollAxis->of(_blockEndPosition);
    // The pointer may leave the bar, but the block stays between the marks. This needs the start
    // mark to have the smaller coordinate along the axis.
    double place = std::min(std::max(_pointer + _trackerOffset, start), end);
    _scrollAxis->move(_blockTracker->displayObject(), place);
    moveTo(start != end ? (place - start) / (end - start) : 0);
}

void ScrollBar::moveTo(double progress)
{
    if (_scrollPane) {
        // This also moves the block. If the whole content fits, the block goes back to the start.
        _scrollPane->changeContentPosition(progress * _scrollPane->contentMaskedBottomOrRightLimit());
    } else if (_swipableList) {
        // Rounds to the nearest panel, with halves going up: a progress of 0.5 with the last
        // position 5 gives 2.5 and selects panel 3.
        swipeTo(toInt32(std::floor(progress * _swipableList->lastReachablePanelPosition() + 0.5)));
    }
}
