#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/HashMap.h"
#include "data/slot/SymbolId.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/matches/ContestSlotRoomHelper_SwappableReels.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

void MachineRoomContext::createContextBeans()
{
    if (notifyAspect(MachineHooks("SlotRoomContext", *machine)("createContextBeans"), this))
        return;
    SlotRoomContextBase::createContextBeans();
    for (auto* kind : {"RegularSpinHandler", "FreeSpinsHandler", "SoundManager", "ReelsManager"})
        addContextClass(machine->classNamed(kind).ref());
    addContextClass(machine->classNamed("SlotRoomManager").ref(), "roomManager");
}

// ---- Its packages ----

Ref<RemoteAssets> MachineRoomManager::getRoomPakUrls()
{
    if (auto replaced = notifyAspect<Ref<RemoteAssets>>(hook("getRoomPakUrls"), this))
        return *replaced;
    auto assets = make<RemoteAssets>();
    for (auto [name, staysOffGpu] : machine->packages) {
        auto asset = make<PakRemoteAsset>(getBasePakPath() + name + ".starpak");
        assets->push(staysOffGpu ? asset->noGpuUpload() : asset);
    }
    for (auto* name : machine->sharedPackages)
        assets->push(make<PakRemoteAsset>(Text("gpu/core/slot-skins/") + name + ".starpak"));
    return assets;
}

Ref<RemoteAssets> MachineRoomManager::getRoomPostLoadPakUrls()
{
    if (auto replaced = notifyAspect<Ref<RemoteAssets>>(hook("getRoomPostLoadPakUrls"), this))
        return *replaced;
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(
        getBasePakPath() + "sounds2.starpak", Function<void()>(this, &MachineRoomManager::onLazySoundsLoaded)));
    if (hasPaytable())
        assets->push(make<PakRemoteAsset>(getBasePakPath() + "paytable.starpak")->downloadToDisk());
    return assets;
}

void MachineRoomManager::onLazySoundsLoaded()
{
    if (notifyAspect(hook("onLazySoundsLoaded"), this))
        return;
    SlotSoundPlayer::instance()->updateFromSoundDictionary(machine->linkage("sounds.SoundDictionary2"));
    SlotRoomManagerUtils::playBackgroundSoundsIfNeededOnLazyLoading();
}

// ---- Building it ----

void MachineRoomManager::initSymbols()
{
    if (notifyAspect(hook("initSymbols"), this))
        return;
    SlotRoomManagerBase::initSymbols();
    registerOwnSymbols();
}

void MachineRoomManager::initAssetRoles()
{
    if (notifyAspect(hook("initAssetRoles"), this))
        return;
    SlotRoomManagerBase::initAssetRoles();
    for (Text role : machine->roles) {
        Text clip = role == AssetRole::PayTablePopup        ? "PayTable"
            : role == AssetRole::BonusAnticipationReelFrame ? "Anticipation"
                                                            : role;
        raraClipsNames->put(role, machine->linkage(clip));
    }
}

void MachineRoomManager::initializeRoom()
{
    if (notifyAspect(hook("initializeRoom"), this))
        return;
    initStage();
    initSounds();
    initCrossGameStateSymbols();
    initOther();
}

void MachineRoomManager::initStage()
{
    if (!notifyAspect(hook("initStage"), this))
        slotMainStage()->processClip(GuiUtils::createClip(machine->linkage("SlotMainStage")));
}

void MachineRoomManager::initSounds()
{
    if (!notifyAspect(hook("initSounds"), this))
        machine->putSounds();
}

void MachineRoomManager::initCrossGameStateSymbols()
{
    if (notifyAspect(hook("initCrossGameStateSymbols"), this))
        return;
    SymbolBitmapRepository::getInstance()->clear();
    putOwnDefinitions(SymbolBitmapRepository::getInstance());
    for (auto [name, clip, isVisuallyPlain] : machine->symbols)
        putDefinition(name, machine->linkage(clip ? clip : name), isVisuallyPlain);
}

void MachineRoomManager::putDefinition(Text symbolName, Text linkageName, bool isVisuallyPlain)
{
    auto symbol = SymbolId::getByName(symbolName);
    SymbolBitmapRepository::getInstance()->putSymbolDefinition(isVisuallyPlain
            ? Ref<ReelSymbolDefinition>(make<ReelSymbolDefinitionVisuallyPlain>(symbol, linkageName))
            : make<ReelSymbolDefinition>(symbol, linkageName));
}

void MachineRoomManager::initOther()
{
    if (notifyAspect(hook("initOther"), this))
        return;
    machine->room()->open(*machine);
    if (!machine->keepsTitlesOnMobile)
        hideTitlesOnMobile();
    if (machine->scalesBackground)
        scaleBackgroundOppositeToGameBackground();
    signals()->beforeDispatchingSpinRequest()->add(this, &MachineRoomManager::beforeDispatchingSpinRequest);
}

void MachineRoomManager::destroyRoom()
{
    if (notifyAspect(hook("destroyRoom"), this))
        return;
    destroyStep([this] { SlotRoomManagerBase::destroyRoom(); });
    machine->room()->destroy();
}

// ---- What kind it is ----

Ref<IRegularSpinHandler> MachineRoomManager::regularSpinHandler()
{
    return notifyAspect<Ref<IRegularSpinHandler>>(hook("regularSpinHandler"), this).value_or(pRegularSpinHandler);
}

Ref<IFreeSpinsHandler> MachineRoomManager::freeSpinsHandler()
{
    if (auto replaced = notifyAspect<Ref<IFreeSpinsHandler>>(hook("freeSpinsHandler"), this))
        return *replaced;
    return machine->isMechanic ? pFreeSpinHandler : pFreeSpinsHandler;
}

bool MachineRoomManager::hasGenericWin()
{
    if (machine->isMechanic)
        return SlotRoomManagerBase::hasGenericWin();
    return notifyAspect<bool>(hook("hasGenericWin"), this).value_or(true);
}

Ref<WebSlotControlPanelType> MachineRoomManager::webSlotControlPanelType()
{
    if (!machine->isMechanic)
        return SlotRoomManagerBase::webSlotControlPanelType();
    if (auto replaced = notifyAspect<Ref<WebSlotControlPanelType>>(hook("webSlotControlPanelType"), this))
        return *replaced;
    return WebSlotControlPanelType::Mechanic;
}

Ref<IContestSlotRoomHelper> MachineRoomManager::createContestSlotRoomHelper()
{
    if (!machine->mixesStrips)
        return SlotRoomManagerBase::createContestSlotRoomHelper();
    if (auto replaced = notifyAspect<Ref<IContestSlotRoomHelper>>(hook("createContestSlotRoomHelper"), this))
        return *replaced;
    return make<ContestSlotRoomHelper_SwappableReels>(
        createMatchReelStripeReplaceConfiguration(), machine->room()->swappableReelStripesManager);
}
