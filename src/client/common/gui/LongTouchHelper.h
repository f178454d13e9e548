#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Signal.h"

class DisplayObject;
class TouchEvent;

// Tells when an object is touched for long, and of the other touches when they end.
//
//     LongTouchHelper::install(icon, {this, &Lobby::showDetails});
class LongTouchHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // It hears nothing before listen().
    explicit LongTouchHelper(Ref<DisplayObject> object, int timeoutMs = 500);
    static Ref<LongTouchHelper> install(Ref<DisplayObject> object, Function<void()> onLongTouch, int timeoutMs = 500);

    // The handler is called at the end of every touch, long or not.
    void listen(Function<void()> onClickEventHandler = nullptr);

    PROPERTY Ref<Signal<>> longTouched() const { return _longTouched; }
    PROPERTY Ref<Signal<>> clicked() const { return _clicked; }
    // Of the last touch, until the next one begins. It only counts as long when somebody listens to `longTouched`.
    PROPERTY bool wasLongTouched() const { return _wasLongTouched; }
    static bool wasLongTouched_(Ref<LongTouchHelper> helper) { return helper && helper->_wasLongTouched; }

    PROPERTY Ref<DisplayObject> interactiveObject() const { return _interactiveObject; }
    void destroy() override;

    const int id;
    // Duration in milliseconds.
    int timeout;
    // Whether a long touch does without `clicked`.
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
