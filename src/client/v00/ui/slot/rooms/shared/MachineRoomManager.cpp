/*
 * Loads a machine's packages, registers its symbols and sounds, builds its room and hands out its
 * spin handlers, mostly from the data in its MachineSpec. Many steps first ask a hook named after
 * the method: if notifyAspect() reports an answer, the built-in work is skipped or its result
 * replaced. initializeRoom() makes the MachineRoom object first but fills it last, because its
 * init() needs the stage; destroyRoom() takes it down again. The subclasses for mechanical and
 * video machines change only a few answers.
 */
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/Room.h"
#include "data/slot/SymbolId.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/flow/FreeSpinsHandler_NonFreeSpinsSlot.h"
#include "v00/ui/slot/flow/IRegularSpinHandler.h"
#include "v00/ui/slot/matches/ContestSlotRoomHelper_SwappableReels.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

// A '#' stands for the numbers from 0 to the count less one: the entry with 16 covers
// SlotReelsSpin0 to SlotReelsSpin15. The five roles of "StoppingReel#" share one recording, since
// "ReelStop" has no '#'.
static constexpr MachineSpec::SoundRole kUsualSounds[] = {
    {"GameBackground", "main.Background"},
    {"FreeSpinsIntroduction", "scatter.Introduction"},
    {"FreeSpinsBackground", "scatter.Background"},
    {"FreeSpinsTickupLoop", "scatter.TickupLoop"},
    {"FreeSpinsTickupEnd", "scatter.TickupEnd"},
    {"FreeSpinsEndPopup", "scatter.ScatterEndPopup"},
    {"SlotReelsSpin#", "SlotReelsSpin#", 16},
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
    {"StoppingReel#", "ReelStop", 5},
    {"StoppingSpecialReelDo", "ReelStopSpecialDo"},
    {"StoppingSpecialReelRe", "ReelStopSpecialRe"},
    {"StoppingSpecialReelMi", "ReelStopSpecialMi"},
    {"Anticipation", "Anticipation"},
    {"FreeSpinsStartPopupClick", "SpinClick"},
    {"FreeSpinsStartPopupOver", "FreSpinsStartPopupOver"},
    {"FreeSpinsEndTransition", "scatter.FreeSpinsEndTransition"},
    {"ReelsStopOnQuickStop", "ReelsStopOnQuickStop"},
};

void MachineRoomContext::createContextBeans()
{
    if (notifyAspect(machine.hook("createContextBeans")))
        return;
    SlotRoomContextBase::createContextBeans();
    addContextClass(machine->classOf("RegularSpinHandler").ref());
    // playsFreeSpins can be true for a machine without free spins of its own; classOf() then gives
    // FreeSpinsHandler_NonFreeSpinsSlot. If it's false, no handler is registered here, which is
    // why pFreeSpinsHandler is injected as optional.
    if (machine->playsFreeSpins)
        addContextClass(machine->classOf("FreeSpinsHandler").ref());
    addContextClass(machine->classOf("SoundManager").ref());
    addContextClass(machine->classOf("ReelsManager").ref());
    addContextClass(machine->classOf("SlotRoomManager").ref(), "roomManager");
}

// ---- Loading ----

void MachineRoomManager::initSymbols()
{
    // The hook is asked only for a machine with symbols of its own.
    if (!machine->ownSymbols.empty() && notifyAspect(machine.hook("initSymbols")))
        return;
    SlotRoomManagerBase::initSymbols();
    for (auto& symbol : machine->ownSymbols)
        SymbolId::put(make<SymbolId>(symbol.name, symbol.type ? symbol.type->ref() : nullptr));
}

Ref<RemoteAssets> MachineRoomManager::getRoomPakUrls()
{
    // An answer from this hook replaces the whole list, so the packages below and the later hook
    // are skipped.
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPakUrls")))
        return listOf<RemoteAsset>(*replaced);
    auto assets = make<RemoteAssets>();
    // A package is a name and a flag: "main" in the machine's own folder becomes getBasePakPath()
    // + "main.starpak", and the flag asks for it not to be uploaded to the GPU.
    auto add = [&](const Text& folder, const std::vector<MachineSpec::Package>& packages) {
        for (auto [name, staysOffGpu] : packages) {
            auto asset = make<PakRemoteAsset>(folder + name + ".starpak");
            assets->push(staysOffGpu ? asset->noGpuUpload() : asset);
        }
    };
    add(getBasePakPath(), machine->packages);
    add("gpu/core/slot-skins/", machine->sharedPackages);
    // This hook receives the finished list, so it can add to it or answer with another one.
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPakUrls.after"), assets))
        return listOf<RemoteAsset>(*replaced);
    return assets;
}

Ref<RemoteAssets> MachineRoomManager::getRoomPostLoadPakUrls()
{
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPostLoadPakUrls")))
        return listOf<RemoteAsset>(*replaced);
    auto assets = make<RemoteAssets>();
    assets->push(make<PakRemoteAsset>(
        getBasePakPath() + "sounds2.starpak", Function<void()>(this, &MachineRoomManager::onLazySoundsLoaded)));
    if (hasPaytable())
        assets->push(make<PakRemoteAsset>(getBasePakPath() + "paytable.starpak")->downloadToDisk());
    // Comes before the last hook, so that the hook also sees the machine's own additions.
    addOwnLazyAssets(assets);
    if (auto replaced = notifyAspect<Value>(machine.hook("getRoomPostLoadPakUrls.after"), assets))
        return listOf<RemoteAsset>(*replaced);
    return assets;
}

void MachineRoomManager::onLazySoundsLoaded()
{
    // By now the sounds may be those of another room.
    if (SlotRoomManager::instance.object() != this || notifyAspect(machine.hook("onLazySoundsLoaded")))
        return;
    // initSounds() has already gone through this dictionary, but its package may have arrived only
    // now. So it's read again, before any background sound is started.
    SlotSoundPlayer::instance()->updateFromSoundDictionary(machine->linkage("sounds.SoundDictionary2"));
    SlotRoomManagerUtils::playBackgroundSoundsIfNeededOnLazyLoading();
}

// ---- Building ----

void MachineRoomManager::initAssetRoles()
{
    if (notifyAspect(machine.hook("initAssetRoles")))
        return;
    SlotRoomManagerBase::initAssetRoles();
    // Two roles have clips with other names; the rest use the role itself as the clip's name.
    for (Text role : machine->roles) {
        Text clip = role == AssetRole::PayTablePopup        ? "PayTable"
            : role == AssetRole::BonusAnticipationReelFrame ? "Anticipation"
                                                            : role;
        raraClipsNames->put(role, machine->linkage(clip));
    }
}

void MachineRoomManager::initializeRoom()
{
    // Set before the hook is asked, so that both a replacement and the steps below can reach the
    // room object. Its views don't exist until its init() is called.
    MachineRoom::instance = machineRoom = createMachineRoom();
    if (notifyAspect(machine.hook("initializeRoom")))
        return;
    initStage();
    initSounds();
    initCrossGameStateSymbols();
    initOther();
}

void MachineRoomManager::initStage()
{
    if (!notifyAspect(machine.hook("initStage")))
        slotMainStage()->processClip(GuiUtils::createClip(machine->linkage("SlotMainStage")));
}

void MachineRoomManager::initSounds()
{
    if (notifyAspect(machine.hook("initSounds")))
        return;
    putSounds();
    for (auto* dictionary : {"sounds.SoundDictionary", "sounds.SoundDictionary2"})
        SlotSoundPlayer::instance()->updateFromSoundDictionary(machine->linkage(dictionary));
}

// Replaces the first '#': "SlotReelsSpin#" with 3 gives "SlotReelsSpin3". A name without one comes
// back unchanged.
static Text numbered(std::string name, int number)
{
    if (size_t at = name.find('#'); at != name.npos)
        name.replace(at, 1, std::to_string(number));
    return name;
}

void MachineRoomManager::putSounds()
{
    // Collected in a map first, so that an entry of the machine replaces the usual one for the
    // same role. An entry without a linkage stores null, which removes the usual sound, because
    // the last loop skips it.
    auto recordings = make<Map<Text, Text>>();
    auto add = [&](const MachineSpec::SoundRole& sound) {
        for (int number = 0; number < sound.count; ++number)
            recordings->set(
                numbered(sound.role, number), sound.linkage ? numbered(sound.linkage, number) : Text(nullptr));
    };
    if (machine->hasUsualSounds)
        std::ranges::for_each(kUsualSounds, add);
    // The last entry for a role wins. So one marked inPortraitOnly can follow the general entry
    // for its role and replace it in portrait rooms only.
    for (auto& sound : machine->sounds)
        if (!sound.inPortraitOnly || room()->isPortrait())
            add(sound);
    // A machine's soundPrefix takes the place of the usual prefix. Without it, the recording
    // "wins.Low" becomes linkage("sounds.") followed by "wins.Low".
    Text prefix = machine->soundPrefix ? machine->soundPrefix : machine->linkage("sounds.");
    for (auto [role, recording] : recordings)
        if (recording)
            SlotSoundPlayer::instance()->putSound(role, prefix + recording);
}

void MachineRoomManager::initCrossGameStateSymbols()
{
    if (notifyAspect(machine.hook("initCrossGameStateSymbols")))
        return;
    auto repository = SymbolBitmapRepository::getInstance();
    // The repository is shared between rooms, so the symbols of the previous one must go first.
    repository->clear();
    putOwnDefinitions(repository);
    // A symbol that names no clip uses its own name as the clip's name. If
    // createSymbolDefinition() returns null, the symbol is left out of the repository.
    for (auto [name, clip, isPlain] : machine->symbols)
        if (auto definition =
                createSymbolDefinition(SymbolId::getByName(name), machine->linkage(clip ? clip : name), isPlain))
            repository->putSymbolDefinition(definition);
}

Ref<ReelSymbolDefinition> MachineRoomManager::createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain)
{
    if (isPlain)
        return make<ReelSymbolDefinitionVisuallyPlain>(symbolId, linkage);
    return make<ReelSymbolDefinition>(symbolId, linkage);
}

void MachineRoomManager::initOther()
{
    // An answer here also skips the call of MachineRoom::init(), so the room's views and helpers
    // aren't made by this method.
    if (notifyAspect(machine.hook("initOther")))
        return;
    initMachineRoom();
    if (!machine->keepsTitlesOnMobile)
        hideTitlesOnMobile();
    if (machine->scalesBackground)
        scaleBackgroundOppositeToGameBackground();
    // The base version of this listener does nothing. A subclass that overrides it gets to see the
    // request before it's sent.
    signals()->beforeDispatchingSpinRequest()->add(this, &MachineRoomManager::beforeDispatchingSpinRequest);
}

Ref<MachineRoom> MachineRoomManager::createMachineRoom()
{
    // Must agree with MachineSpec::defineClasses(), which bases the room of a machine without free
    // spins of its own on MechanicRoom, and other rooms on MachineRoom.
    return machine->freeSpins ? machine->create<MachineRoom>("Room")
                              : machine->create<MechanicRoom, MachineRoom>("Room");
}

void MachineRoomManager::initMachineRoom() { machineRoom->init(); }

Ref<List<Ref<SymbolId>>> MachineRoomManager::getSymbolsExcludedFromReels()
{
    // A machine that lists no such symbols doesn't ask the hook and gets the base class's list.
    if (!machine->symbolsOffReels.empty())
        if (auto replaced = notifyAspect<Value>(machine.hook("getSymbolsExcludedFromReels")))
            return listOf<SymbolId>(*replaced);
    auto symbols = SlotRoomManagerBase::getSymbolsExcludedFromReels();
    for (auto* name : machine->symbolsOffReels)
        symbols->push(SymbolId::getByName(name));
    return symbols;
}

// ---- Playing ----

Ref<IRegularSpinHandler> MachineRoomManager::regularSpinHandler()
{
    return notifyAspect<Ref<IRegularSpinHandler>>(machine.hook("regularSpinHandler")).value_or(pRegularSpinHandler);
}

Ref<IFreeSpinsHandler> MachineRoomManager::freeSpinsHandler()
{
    if (auto replaced = notifyAspect<Ref<IFreeSpinsHandler>>(machine.hook("freeSpinsHandler")))
        return *replaced;
    // A machine without free spins of its own uses a general handler, which must be told which
    // task shows the wins. This is done at each call, before the handler is handed out. The cast
    // fails for other handlers, which are returned as they are.
    if (auto handler = as<FreeSpinsHandler_NonFreeSpinsSlot>(pFreeSpinsHandler))
        handler->setShowcaseClass(showcaseClass());
    return pFreeSpinsHandler;
}

Ref<Class> MachineRoomManager::showcaseClass() { return GenericSymbolsShowcaseTask_Mechanic::record().ref(); }

Ref<IContestSlotRoomHelper> MachineRoomManager::createContestSlotRoomHelper()
{
    // MachineRoom::init() makes this manager only for a machine that mixes strips. Without it, the
    // usual helper is enough and the hook isn't asked.
    if (!machineRoom->swappableReelStripesManager)
        return SlotRoomManagerBase::createContestSlotRoomHelper();
    if (auto replaced = notifyAspect<Ref<IContestSlotRoomHelper>>(machine.hook("createContestSlotRoomHelper")))
        return *replaced;
    return make<ContestSlotRoomHelper_SwappableReels>(
        createMatchReelStripeReplaceConfiguration(), machineRoom->swappableReelStripesManager);
}

void MachineRoomManager::destroyRoom()
{
    if (notifyAspect(machine.hook("destroyRoom")))
        return;
    // The base class takes its room down while machineRoom still exists. Destroying machineRoom
    // afterwards also clears MachineRoom::instance, unless another room has already taken that
    // place.
    destroyStep([this] { SlotRoomManagerBase::destroyRoom(); });
    machineRoom = DestroyUtils::destroy(machineRoom);
}

Ref<WebSlotControlPanelType> MechanicRoomManager::webSlotControlPanelType()
{
    if (auto replaced = notifyAspect<Ref<WebSlotControlPanelType>>(machine.hook("webSlotControlPanelType")))
        return *replaced;
    return WebSlotControlPanelType::Mechanic;
}

// The hook's answer is optional, so an answer of false counts and isn't mistaken for no answer.
bool VideoRoomManager::hasGenericWin() { return notifyAspect<bool>(machine.hook("hasGenericWin")).value_or(true); }

void VideoRoomManager::putSounds()
{
    MachineRoomManager::putSounds();
    // Registers the sounds of the generic big win in addition to those that the MachineSpec lists.
    GenericBigWinAnimationTask222::putGenericSounds();
}
