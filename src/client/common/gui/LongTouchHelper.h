#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Signal.h"

class DisplayObject;
class TouchEvent;

// Notifies when an object is touched for a long time, and of shorter touches when they end.
//
//     LongTouchHelper::install(icon, {this, &Lobby::showDetails});
class LongTouchHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // `timeoutMs` is the time from which a touch counts as long. Touches are ignored until listen() is called.
    explicit LongTouchHelper(Ref<DisplayObject> object, int timeoutMs = 500);
    static Ref<LongTouchHelper> install(Ref<DisplayObject> object, Function<void()> onLongTouch, int timeoutMs = 500);

    // Starts to observe touches of the object. The handler is called at the end of every touch, long or not.
    void listen(Function<void()> onClickEventHandler = nullptr);

    PROPERTY Ref<Signal<>> longTouched() const { return _longTouched; }
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    // True if the last touch was a long one; reset when the next touch begins. Always false if `longTouched` has no
    // listeners.
    PROPERTY bool wasLongTouched() const { return _wasLongTouched; }
    static bool wasLongTouched_(Ref<LongTouchHelper> helper) { return helper && helper->_wasLongTouched; }

    PROPERTY Ref<DisplayObject> interactiveObject() const { return _interactiveObject; }
    void destroy() override;

    const int id;
    // How long a touch must last to count as a long one, in milliseconds.
    int timeout;
    // If true, `clicked` isn't dispatched after a long touch.
    bool cancelNormalTouchOnLongTouch = true;

private:
    void onTouch(Ref<TouchEvent> event);
    void onLongTouch();
    void endTouch();

    static inline int _count = 0;

    Ref<DisplayObject> _interactiveObject;
    bool _wasLongTouched = false;
    unsigned longTouchTimeoutInfo = 0;
    Function<void()> _onClickEventHandler;
    Ref<Signal<>> _longTouched = make<Signal<>>();
    Ref<Signal<>> _clicked = make<Signal<>>();
};
