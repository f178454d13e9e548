#include "starpak/definition/starscript/SvmNativeSuperClassManager.h"

#include "common/ApplicationRestartSignal.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/polling/AbstractPollingDataRequestProvider.h"
#include "ui/topbar/AbstractBottomBarView.h"
#include "ui/topbar/AbstractSideBarEntry.h"
#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"
#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"

// Each is marked CLASS(scriptable), there with the operations that scripts can't override.
static constexpr const char* kExtended[] = {
    "com.orvanta.client.common.tasks.AbstractTask",
    "com.orvanta.client.gameBase.popups.BaseMessagePopup",
    "com.orvanta.client.common.gui.swipelist.SwipablePanel",
    "com.orvanta.client.common.gui.scrollpane.entry.AbstractEntryScrollPaneModel",
    "com.orvanta.client.data.minigame.MiniGame",
    "com.orvanta.client.ui.minigame.AbstractMiniGameTask",
    "com.orvanta.client.data.minigame.MiniGameData",
    "com.orvanta.client.rpc.serialization.BaseOrvixRPCObject",
    "com.orvanta.client.v00.ui.slot.SlotRoomContextBase",
    "com.orvanta.client.v00.ui.slot.sound.AbstractGameSoundMixerListener",
    "com.orvanta.client.v00.ui.slot.reels.ReelsManagerBase",
    "com.orvanta.client.v00.ui.slot.flow.RegularSpinHandlerBase",
    "com.orvanta.client.v00.ui.slot.flow.RegularSpinHandlerDefault",
    "com.orvanta.client.v00.ui.slot.flow.FreeSpinsHandlerBase",
    "com.orvanta.client.v00.ui.slot.freespins.AbstractFreeSpinsRetriggerPanel",
    "com.orvanta.client.v00.ui.slot.flow.FreeSpinsHandlerDefault",
    "com.orvanta.client.v00.ui.slot.SlotRoomManagerBase",
    "com.orvanta.client.v00.ui.slot.reels.reelView.AbstractSlotReelView",
    "com.orvanta.client.v00.ui.slot.reels.reelView.ReelView",
    "com.orvanta.client.v00.ui.slot.reels.reelView.SlotReelView",
    "com.orvanta.client.ui.topbar.AbstractBottomBarView",
    "com.orvanta.client.ui.topbar.AbstractSideBarEntry",
    "com.orvanta.client.v00.ui.slot.reels.painters.paintHandlers.AbstractPayoutShoggleAnimationFactoryTask",
    "com.orvanta.client.ui.application.layout2.AbstractLayoutComponent",
    "com.orvanta.client.ui.polling.AbstractPollingDataRequestProvider",
    "com.orvanta.client.v00.ui.slot.reels.reelView.AbstractReelSymbolDecorator",
    "com.orvanta.client.v00.ui.slot.tutorial.RoomTutorialManager",
    "com.orvanta.client.v00.data.slot.ReelSymbolDefinition",
    "com.orvanta.client.v00.ui.slot.reels.reelView.GridSlotReelView",
    "com.orvanta.client.data.lobby.InboxMessage",
    "com.orvanta.client.ui.inbox.AbstractInboxMessageEntry",
};

constexpr std::string_view kSuffix = "_SvmSuperClassProxy";

Ref<SvmNativeSuperClassManager> SvmNativeSuperClassManager::instance()
{
    if (!_instance) {
        _instance = make<SvmNativeSuperClassManager>();
        ApplicationRestartSignal::signal()->addOnce([] { _instance = nullptr; });
    }
    return _instance;
}

void SvmNativeSuperClassManager::registerAll()
{
    for (Text name : kExtended)
        registerProxyClass(Class::named(name + Text(kSuffix)).ref());
}

void SvmNativeSuperClassManager::registerProxyClass(Ref<Class> clazz)
{
    Text name = RaraUtils::getFqdn(clazz).replace("::", ".");
    if (!name.endsWith(kSuffix))
        throw Error("SvmNativeSuperClass must end with '_SvmSuperClassProxy'");
    _proxyClasses->put(Text(name.view().substr(0, name.view().size() - kSuffix.size())), clazz);
}
