/*
 * Tells long touches from short ones with a timer. The beginning of a touch starts the timer; if
 * it runs out first, the long touch is reported and a flag is set. The end of the touch stops the
 * timer and uses the flag to decide whether the touch also counts as a click.
 */
#include "common/gui/LongTouchHelper.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/Touch.h"

LongTouchHelper::LongTouchHelper(Ref<DisplayObject> object, int timeoutMs)
    : id(_count++), timeout(timeoutMs), _interactiveObject(object)
{
}

Ref<LongTouchHelper> LongTouchHelper::install(Ref<DisplayObject> object, Function<void()> onLongTouch, int timeoutMs)
{
    auto helper = make<LongTouchHelper>(object, timeoutMs);
    helper->_longTouched->add(onLongTouch);
    helper->listen();
    return helper;
}

void LongTouchHelper::listen(Function<void()> onClickEventHandler)
{
    if (notifyAspect<"LongTouchHelper.listen">(this))
        return;
    _onClickEventHandler = onClickEventHandler;
    _interactiveObject->addEventListener("touch", {this, &LongTouchHelper::onTouch});
}

void LongTouchHelper::onTouch(Ref<TouchEvent> event)
{
    auto touch = event->getTouch(_interactiveObject);
    if (!touch)
        return;
    // Other phases, such as a move of the finger, neither stop nor restart the timer.
    if (touch->phase() == TouchPhase::Began) {
        _wasLongTouched = false;
        // The id is overwritten below, so an earlier timer that is still running could not be
        // stopped any more.
        TimeoutHelper::clearTimeoutById(longTouchTimeoutInfo);
        longTouchTimeoutInfo = TimeoutHelper::invokeLater({this, &LongTouchHelper::onLongTouch}, timeout);
    } else if (touch->phase() == TouchPhase::Ended) {
        endTouch();
    }
}

void LongTouchHelper::onLongTouch()
{
    // Without listeners the flag stays false, so even a touch that outlasts the timer ends as a
    // normal click.
    if (notifyAspect<"LongTouchHelper.onLongTouch">(this) || _longTouched->listenerCount() == 0)
        return;
    _wasLongTouched = true;
    _longTouched->dispatch();
}

void LongTouchHelper::endTouch()
{
    TimeoutHelper::clearTimeoutById(longTouchTimeoutInfo);
    if (_onClickEventHandler)
        _onClickEventHandler();
    if (!_wasLongTouched || !cancelNormalTouchOnLongTouch)
        _clicked->dispatch();
}

void LongTouchHelper::destroy()
{
    // The object is null after the first call, so destroy() can be called again.
    if (_interactiveObject)
        _interactiveObject->removeEventListener("touch", {this, &LongTouchHelper::onTouch});
    _interactiveObject = nullptr;
    _onClickEventHandler = nullptr;
    TimeoutHelper::clearTimeoutById(longTouchTimeoutInfo);
    _longTouched->removeAll();
    _clicked->removeAll();
}
