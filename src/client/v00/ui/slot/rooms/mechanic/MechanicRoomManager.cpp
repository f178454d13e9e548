/*
 * Loads a classic machine's packages, builds its room from the row and supplies the handlers used
 * during play. Most steps first ask a hook named after the operation: an answer replaces the step,
 * any base class call included, and without one the row's values apply. initializeRoom() creates
 * the MechanicRoom object first, then the stage, sounds and symbol art, and only then initialises
 * that room. The methods share machineRoom from there until destroyRoom(). Late sounds arrive
 * through a callback attached to the second list of packages.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicRoomManager.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HashMap.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/Room.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/matches/ContestSlotRoomHelper_SwappableReels.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

// initSounds() turns this into the roles "SlotReelsSpin0" to "SlotReelsSpin15", each with a
// linkage of the same name.
static constexpr int kSpinSounds = 16;

// Several roles may share one sound: WinBig, WinMega and WinSuper all lead to "wins.Big". A row's
// own entry for a role takes the place of the one here, and initSounds() adds the prefix.
static constexpr MechanicSpec::SoundRole kUsualSounds[] = {
    {"GameBackground", "main.Background"},
    {"FreeSpinsIntroduction", "scatter.Introduction"},
    {"FreeSpinsBackground", "scatter.Background"},
    {"FreeSpinsTickupLoop", "scatter.TickupLoop"},
    {"FreeSpinsTickupEnd", "scatter.TickupEnd"},
    {"FreeSpinsEndPopup", "scatter.ScatterEndPopup"},
    {"SpinClick", "SpinClick"},
    {"QuickStopClick", "QuickStopClick"},
    {"WinLow", "wins.Low"},
    {"WinMedium", "wins.Medium"},
    {"WinMediumPlus", "wins.Medium"},
    {"WinBig", "wins.Big"},
    {"WinMega", "wins.Big"},
    {"WinSuper", "wins.Big"},
    {"BetUp", "BetUp"},
    {"BetDown", "BetDown"},
    {"FastPlayClickToChoose", "BetUp"},
    {"FastPlayClickToUnchoose", "BetDown"},
    {"AutoSpinClick", "BetUp"},
    {"AutoSpinClickToClose", "BetDown"},
    {"StoppingReel0", "ReelStop"},
    {"StoppingReel1", "ReelStop"},
    {"StoppingReel2", "ReelStop"},
    {"StoppingReel3", "ReelStop"},
    {"StoppingReel4", "ReelStop"},
    {"StoppingSpecialReelDo", "ReelStopSpecialDo"},
    {"StoppingSpecialReelRe", "ReelStopSpecialRe"},
    {"StoppingSpecialReelMi", "ReelStopSpecialMi"},
    {"Anticipation", "Anticipation"},
    {"FreeSpinsStartPopupClick", "SpinClick"},
    {"FreeSpinsStartPopupOver", "FreSpinsStartPopupOver"},
    {"FreeSpinsEndTransition", "scatter.FreeSpinsEndTransition"},
    {"ReelsStopOnQuickStop", "ReelsStopOnQuickStop"},
};

static constexpr std::pair<const char*, const char*> kAssetRoles[] = {
    {AssetRole::PayTablePopup, "PayTable"},
    {AssetRole::FreeSpinsStartPopup, "FreeSpinsStartPopup"},
    {AssetRole::FreeSpinsEndPopup, "FreeSpinsEndPopup"},
    {AssetRole::WinningSymbolFrame, "WinningSymbolFrame"},
    {AssetRole::BonusAnticipationReelFrame, "Anticipation"},
};

// ---- Loading ----

void MechanicRoomManager::initSymbols()
{
    // The hook is asked only for a machine with symbols of its own; an answer then skips the base
    // symbols too.
    if (!machine->ownSymbols.empty() && notifyAspect(machine.hook("initSymbols")))
        return;
    SlotRoomManagerBase::initSymbols();
    // Registered by name, because the symbol art and the list of symbols off the reels look them
    // up with SymbolId::getByName().
    for (auto& symbol : machine->ownSymbols)
        SymbolId::put(make<SymbolId>(symbol.name, symbol.type ? symbol.type->ref() : nullptr));
}

Ref<RemoteAssets> MechanicRoomManager::getRoomPakUrls()
{
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPakUrls")))
        return listOf<RemoteAsset>(*replaced);
    auto assets = make<RemoteAssets>();
    // Shared packages have fixed paths, while the machine's own lie under its base path:
    // File::Main gives that path plus "main.starpak". The list keeps the row's order.
    for (auto file : machine->files) {
        using enum MechanicSpec::File;
        if (file == GenericWin)
            assets->push(make<PakRemoteAsset>("gpu/core/slot-skins/generic-win-mechanic.starpak"));
        else if (file == FreeSpinsEnded)
            assets->push(make<PakRemoteAsset>("gpu/core/slot-skins/non-freespins-slot-freespins-ended-popup.starpak")
                    ->noGpuUpload());
        else
            assets->push(make<PakRemoteAsset>(getBasePakPath()
                + (file == Main          ? "main"
                        : file == Sounds ? "sounds"
                                         : "symbols")
                + ".starpak"));
    }
    // Silent unless the row names "getRoomPakUrls.after" in its hooks; a listener may then return
    // another list in place of the finished one.
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPakUrls.after"), assets))
        return listOf<RemoteAsset>(*replaced);
    return assets;
}

Ref<RemoteAssets> MechanicRoomManager::getRoomPostLoadPakUrls()
{
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPostLoadPakUrls")))
        return listOf<RemoteAsset>(*replaced);
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(
        getBasePakPath() + "sounds2.starpak", Function<void()>(this, &MechanicRoomManager::onLazySoundsLoaded)));
    if (hasPaytable())
        assets->push(make<PakRemoteAsset>(getBasePakPath() + "paytable.starpak")->downloadToDisk());
    // Added before the second hook, so a listener's replacement has the last word over these
    // packages too.
    addOwnLazyAssets(assets);
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPostLoadPakUrls.after"), assets))
        return listOf<RemoteAsset>(*replaced);
    return assets;
}

// Runs when sounds2.starpak has arrived. The check of the open room comes before the hook, so a
// late load for a room that is no longer open isn't announced to listeners.
void MechanicRoomManager::onLazySoundsLoaded()
{
    // By now the sounds may be those of another room.
    if (SlotRoomManager::instance.object() != this || notifyAspect(machine.hook("onLazySoundsLoaded")))
        return;
    // initSounds() asks for this dictionary too, while the room is being built; here it is read
    // again now that the package is loaded.
    SlotSoundPlayer::instance()->updateFromSoundDictionary(machine->linkagePrefix() + "sounds.SoundDictionary2");
    SlotRoomManagerUtils::playBackgroundSoundsIfNeededOnLazyLoading();
}

// ---- Building ----

void MechanicRoomManager::initAssetRoles()
{
    if (notifyAspect(machine.hook("initAssetRoles")))
        return;
    SlotRoomManagerBase::initAssetRoles();
    // Comes after the base class, so that the machine's clips take over any role it has filled
    // already.
    for (auto [role, clip] : kAssetRoles)
        raraClipsNames->put(role, machine->linkagePrefix() + clip);
}

void MechanicRoomManager::initializeRoom()
{
    // Set before the hook, so the room object exists even when a listener does the rest.
    // MechanicRoom declares no instance of its own: this is the MachineRoom::instance that the
    // reels managers read.
    MechanicRoom::instance = machineRoom = createMachineRoom();
    if (notifyAspect(machine.hook("initializeRoom")))
        return;
    initStage();
    initSounds();
    initCrossGameStateSymbols();
    initOther();
}

void MechanicRoomManager::initStage()
{
    if (notifyAspect(machine.hook("initStage")))
        return;
    slotMainStage()->processClip(GuiUtils::createClip(machine->linkagePrefix() + "SlotMainStage"));
}

void MechanicRoomManager::initSounds()
{
    if (notifyAspect(machine.hook("initSounds")))
        return;
    // Later layers overwrite earlier ones: spin sounds, usual sounds, then the row's. With
    // {"WinBig", nullptr} in the row, "WinBig" first gets "wins.Big" and then null, and the last
    // loop leaves it out.
    auto linkages = make<Map<Text, Text>>();
    for (int variant = 0; variant < kSpinSounds; ++variant)
        linkages->set(Text("SlotReelsSpin") + variant, Text("SlotReelsSpin") + variant);
    if (machine->hasUsualSounds)
        for (auto& sound : kUsualSounds)
            linkages->set(sound.role, sound.linkage);
    for (auto& sound : machine->sounds)
        if (!sound.inPortraitOnly || room()->isPortrait())
            linkages->set(sound.role, sound.linkage);

    auto player = SlotSoundPlayer::instance();
    Text prefix = machine->linkagePrefix() + "sounds.";
    for (auto [role, linkage] : linkages)
        if (linkage)
            player->putSound(role, prefix + linkage);
    player->updateFromSoundDictionary(prefix + "SoundDictionary");
    player->updateFromSoundDictionary(prefix + "SoundDictionary2");
}

void MechanicRoomManager::initCrossGameStateSymbols()
{
    if (notifyAspect(machine.hook("initCrossGameStateSymbols")))
        return;
    auto repository = SymbolBitmapRepository::getInstance();
    // The repository is shared, so symbols put there for another machine would otherwise remain.
    repository->clear();
    for (auto& symbol : machine->symbols) {
        Text linkage = machine->linkagePrefix() + (symbol.clip ? symbol.clip : symbol.name);
        if (auto definition = createSymbolDefinition(SymbolId::getByName(symbol.name), linkage, symbol.isPlain))
            repository->putSymbolDefinition(definition);
    }
}

Ref<ReelSymbolDefinition> MechanicRoomManager::createSymbolDefinition(
    Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    if (isPlain)
        return make<ReelSymbolDefinitionVisuallyPlain>(symbolId, linkage);
    return make<ReelSymbolDefinition>(symbolId, linkage);
}

void MechanicRoomManager::initOther()
{
    if (notifyAspect(machine.hook("initOther")))
        return;
    // Runs after initStage(), because helpers such as the cabinet's lights search the stage's main
    // clip when they are made.
    initMachineRoom();
    hideTitlesOnMobile();
    scaleBackgroundOppositeToGameBackground();
}

Ref<MechanicRoom> MechanicRoomManager::createMachineRoom()
{
    // A class written for this machine must extend MechanicRoom, otherwise as() gives null and
    // initMachineRoom() has no object to work on.
    return as<MechanicRoom>(machine->classOf(MechanicSpec::Part::Room).newInstance());
}

void MechanicRoomManager::initMachineRoom() { machineRoom->init(); }

Ref<List<Ref<SymbolId>>> MechanicRoomManager::getSymbolsExcludedFromReels()
{
    // The hook is asked only if the row lists such symbols; otherwise the base class's list is
    // returned unchanged.
    if (!machine->symbolsOffReels.empty())
        if (auto replaced = notifyAspect<Value>(machine.hook("getSymbolsExcludedFromReels")))
            return listOf<SymbolId>(*replaced);
    auto symbols = SlotRoomManagerBase::getSymbolsExcludedFromReels();
    for (auto* name : machine->symbolsOffReels)
        symbols->push(SymbolId::getByName(name));
    return symbols;
}

Ref<WebSlotControlPanelType> MechanicRoomManager::webSlotControlPanelType()
{
    if (auto replaced = notifyAspect<Ref<WebSlotControlPanelType>>(machine.hook("webSlotControlPanelType")))
        return *replaced;
    return WebSlotControlPanelType::Mechanic;
}

// ---- Playing ----

Ref<IRegularSpinHandler> MechanicRoomManager::regularSpinHandler()
{
    return notifyAspect<Ref<IRegularSpinHandler>>(machine.hook("regularSpinHandler")).value_or(pRegularSpinHandler);
}

Ref<IFreeSpinsHandler> MechanicRoomManager::freeSpinsHandler()
{
    if (auto replaced = notifyAspect<Ref<IFreeSpinsHandler>>(machine.hook("freeSpinsHandler")))
        return *replaced;
    // The cast gives null when no handler was injected or it is of another class, and the handler
    // is then returned as it is. Otherwise the showcase class is set anew on each such read.
    if (auto handler = as<FreeSpinsHandler_NonFreeSpinsSlot>(pFreeSpinsHandler))
        handler->setShowcaseClass(showcaseClass());
    return pFreeSpinsHandler;
}

Ref<Class> MechanicRoomManager::showcaseClass() { return GenericSymbolsShowcaseTask_Mechanic::record().ref(); }

Ref<IContestSlotRoomHelper> MechanicRoomManager::createContestSlotRoomHelper()
{
    if (auto replaced = notifyAspect<Ref<IContestSlotRoomHelper>>(machine.hook("createContestSlotRoomHelper")))
        return *replaced;
    // MechanicRoom::init() makes the stripes manager, so this must come after initMachineRoom().
    return make<ContestSlotRoomHelper_SwappableReels>(
        createMatchReelStripeReplaceConfiguration(), machineRoom->swappableReelStripesManager);
}

void MechanicRoomManager::destroyRoom()
{
    if (notifyAspect(machine.hook("destroyRoom")))
        return;
    SlotRoomManagerBase::destroyRoom();
    machineRoom = DestroyUtils::destroy(machineRoom);
}
