#pragma once

#include "common/gui/Destroyable.h"
#include "common/utils/HashMap.h"

class Event;

// Calls functions when developers press certain keys. A restart removes all of them.
class DevModeKeyboardEventHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    PROPERTY static Ref<DevModeKeyboardEventHelper> sharedInstance();
    DevModeKeyboardEventHelper();

    // Calls the listener whenever this key is released.
    void register_(int keyCode, Function<void()> listener) { _listeners->putInArray(keyCode, listener); }
    void unregister(int keyCode, Function<void()> listener) { _listeners->removeFromArray(keyCode, listener); }
    void destroy() override;

private:
    void onKeyUp(Ref<Event> event);

    static inline Ref<DevModeKeyboardEventHelper> _sharedInstance;
    Ref<HashMap> _listeners = make<HashMap>()->clearOnApplicationRestart();
};
