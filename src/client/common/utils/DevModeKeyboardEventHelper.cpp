/*
 * Keeps a list of functions for each key code and runs the matching list when the stage reports
 * "keyUp". The constructor starts listening to the stage, so the first call of sharedInstance()
 * does too; destroy() stops it and drops the lists.
 */
#include "common/utils/DevModeKeyboardEventHelper.h"

#include "common/gui/StageUtils.h"
#include "platform/display/Touch.h"

Ref<DevModeKeyboardEventHelper> DevModeKeyboardEventHelper::sharedInstance()
{
    if (!_sharedInstance)
        _sharedInstance = make<DevModeKeyboardEventHelper>();
    return _sharedInstance;
}

DevModeKeyboardEventHelper::DevModeKeyboardEventHelper()
{
    StageUtils::stage()->addEventListener("keyUp", {this, &DevModeKeyboardEventHelper::onKeyUp});
}

void DevModeKeyboardEventHelper::onKeyUp(Ref<Event> event)
{
    auto listeners = _listeners->getArray(as<KeyEvent>(event)->keyCode);
    if (!listeners)
        return;
    // Iterates over a copy, so that a listener can register or unregister functions for this key
    // while the loop runs.
    for (Value listener : listeners->copy())
        listener.to<Ref<Callable>>()->call({});
}

void DevModeKeyboardEventHelper::destroy()
{
    StageUtils::stage()->removeEventListener("keyUp", {this, &DevModeKeyboardEventHelper::onKeyUp});
    _listeners->clear();
}
