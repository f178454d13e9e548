/*
 * Registers two kinds of clip views and hands out shared signals. Each signal is created when
 * first asked for and then kept, so listeners and dispatchers get the same object in either order.
 */
#include "OrvantaCommons.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/ColorKeys.h"
#include "starpak/externalCommands/PagedButtonView.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/widgets/ClipWithToggleButton.h"

void OrvantaCommons::init()
{
    ClipWithToggleButton::register_();
    PagedButtonView::register_();
}

void OrvantaCommons::requestDeleteCacheOnRoomExit()
{
    // Just leaves a request; nothing is deleted here.
    deleteCacheOnRoomExit = true;
    NativeStageMessage::showNotification("Clearing room's PAKs...", ColorKeys::green, 500);
}

Ref<Signal<>> OrvantaCommons::moduleNativeMode()
{
    if (!_moduleNativeMode)
        _moduleNativeMode = make<Signal<>>();
    return _moduleNativeMode;
}

Ref<Signal<>> OrvantaCommons::moduleScriptMode()
{
    if (!_moduleScriptMode)
        _moduleScriptMode = make<Signal<>>();
    return _moduleScriptMode;
}

Ref<Signal<>> OrvantaCommons::deleteMobileCacheOnNextAppLaunch()
{
    // Comes from ApplicationRestartHelper, unlike the two signals above, because its listeners
    // must not outlive a restart.
    if (!_deleteMobileCache)
        _deleteMobileCache = ApplicationRestartHelper::createSignal();
    return _deleteMobileCache;
}
