/*
 * Holds the values that tell the machines with free spins apart, and turns a row of them into
 * classes and hook names. The table is built once, on the first call of current, and stays in
 * memory from then on, since classes and hooks keep referring to its rows. named finds a row by
 * key, and define then makes the shared classes that the machine has no class of its own for, each
 * bound to that row. Class names, art names and hook names are all put together from the key, so a
 * changed key changes every one of them.
 */
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"

#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/buffalo/BuffaloMachine.h"
#include "v00/ui/slot/rooms/crazy/CrazyMachine.h"
#include "v00/ui/slot/rooms/derby/DerbyMachine.h"
#include "v00/ui/slot/rooms/diamondstrikedeluxe/DiamondStrikeDeluxeMachine.h"
#include "v00/ui/slot/rooms/fire/FireMachine.h"
#include "v00/ui/slot/rooms/fish/FishMachine.h"
#include "v00/ui/slot/rooms/gladiator/GladiatorMachine.h"
#include "v00/ui/slot/rooms/jungle3rm/Jungle3RMMachine.h"
#include "v00/ui/slot/rooms/kites/KitesMachine.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachinePresentations.h"

using Machine = FreeSpinsMachine;

// Gives the instance functions of the different rooms one type, so that a row can hold any of them
// as a plain pointer. Building the table creates no room, as the function is called only through
// that pointer.
template <class Room> static Ref<MachineRoom> roomOf() { return Room::instance(); }

// Joins two lists into a new one, so that the rows can extend a common list. The first is taken by
// value, which leaves the shared constant unchanged.
template <class T> static std::vector<T> operator+(std::vector<T> first, const std::vector<T>& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Builds the rows. A field that a row leaves out keeps its default from the struct: Buffalo names
// no anticipation reels, so both stay -1. The fields must stand in the order of their declaration,
// or the row doesn't compile. sounds has no default there; left out, it would be 0, which shares
// no bit with any row of the table of sounds.
static std::vector<Machine> table()
{
    // The second value keeps the popups off the GPU. Crazy adds "win" to the plain list, and Kites
    // writes out its own, with "properties" kept off the GPU too.
    const std::vector<Machine::Package> plain{{"main"}, {"sounds"}, {"symbols"}},
        withPopups = plain + std::vector<Machine::Package>{{"popups", true}};
    // Lists that several rows share. A machine that differs by an entry writes out its own: Fish
    // has the videoRoles without FreeSpinsStartPopup, Kites has them without WinningSymbolFrame
    // and NoWinFrame. A change here therefore doesn't reach those two.
    const std::vector<const char*> fiveOfAKind{
        "generic-win", "generic-win-five-of-a-kind", "generic-win-configuration"},
        mechanicRoles{AssetRole::PayTablePopup, AssetRole::BonusAnticipationReelFrame},
        videoRoles{AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
            AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame,
            AssetRole::NoWinFrame};
    // The second text is the clip, so the symbol W1 is shown by "Wild". Fish knows its wild as XW
    // and needs an entry of its own with the same clip.
    const Machine::Symbol wild{"W1", "Wild"}, scatter{"B1", "FreeSpins"}, booster{"SMB", "MatchBoosterReelSymbol"};
    // Endings of sequence names. With win, Kites gets
    // "RegularSpinHandlerKites.createWinTaskSequence.tasks", whereas a winName of ".tasks" gives
    // Buffalo just "RegularSpinHandlerBuffalo.tasks".
    const char *nonCancellable = ".createNonCancellableTasks.tasks", *noWin = ".createNoWinTaskSequence.tasks",
               *win = ".createWinTaskSequence.tasks";

    // Scripts know the free spins of three machines by the name of their ancestor.
    using Hooks = std::vector<Machine::OddHook>;
    // An entry with one text takes the hook away, and one with two gives it that other name. With
    // panda, Derby's restoreBackgroundSound is heard as
    // "FreeSpinsHandlerPandaDeluxe.restoreBackgroundSound" instead of
    // "FreeSpinsHandlerDerby.restoreBackgroundSound". The quiet lists consist of entries of the
    // first sort, for operations that scripts can't hook on these machines.
    const Hooks panda{{"FreeSpinsHandler.createWinTaskSequence"}, {"FreeSpinsHandler.createNoWinTaskSequence"},
        {"FreeSpinsHandler.restoreBackgroundSound", "FreeSpinsHandlerPandaDeluxe.restoreBackgroundSound"},
        {"FreeSpinsHandler.playBigWinSound", "FreeSpinsHandlerPandaDeluxe.playBigWinSound"},
        {"FreeSpinsHandler.getBigWinSoundRole", "FreeSpinsHandlerPandaDeluxe.getBigWinSoundRole"},
        {"FreeSpinsHandler.onSpinStarted", "FreeSpinsHandlerPandaDeluxe.onSpinStarted"},
        {"FreeSpinsHandler.tweenBackgroundVolume", "FreeSpinsHandlerPandaDeluxe.tweenBackgroundVolume"},
        {"FreeSpinsHandler.playFreeSpinsIntroMusicIfPossible",
            "FreeSpinsHandlerPandaDeluxe.playFreeSpinsIntroMusicIfPossible"}},
        quietFreeSpins{{"FreeSpinsHandler.playFreeSpinsWinAnimationOnReels"},
            {"FreeSpinsHandler.createWideFeaturesTaskSequence"}, {"FreeSpinsHandler.getPreIntroductionTasks"},
            {"FreeSpinsHandler.createNonCancellableTasks"}},
        quietSequences{{"RegularSpinHandler.createNonCancellableTasks"}, {"RegularSpinHandler.createWinTaskSequence"},
            {"RegularSpinHandler.createNoWinTaskSequence"}};

    // clang-format off
    return {
        {.key = "Buffalo", .room = roomOf<BuffaloRoom>,
            .packages = withPopups, .sharedPackages = fiveOfAKind,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"M3"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, wild, scatter, booster},
            .roles = videoRoles, .sounds = Machine::Buffalo,
            .maskMargin = 50, .drawsLeftReelOnTop = true, .firstSpecialReel = 1,
            .nonCancellableName = nonCancellable, .noWinName = noWin, .winName = ".tasks",
            .freeSpinsNamedFor = "PandaDeluxe", .skipsBeforeRespin = true, .showcasesAfterBigWin = true,
            .oddHooks = panda + quietFreeSpins + Hooks{{"SlotRoomContext.*"}, {"SlotRoomManager.initSymbols"}}},

        {.key = "Crazy", .room = roomOf<CrazyRoom>, .isMechanic = true,
            .packages = plain + std::vector<Machine::Package>{{"win"}},
            .symbols = {{"H1", nullptr, true}, {"M1", nullptr, true}, {"M2", nullptr, true}, {"M3", nullptr, true},
                {"M4", nullptr, true}, {"L1", nullptr, true}, booster},
            .roles = {AssetRole::PayTablePopup, AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame,
                AssetRole::BonusAnticipationReelFrame},
            .sounds = Machine::Crazy, .scalesBackground = true,
            .mixesStrips = true, .firstAnticipationReel = 0, .lastAnticipationReel = 2, .quickStopSymbol = "W8",
            .noWinName = noWin, .winName = win,
            .freeSpinsNamedFor = "Crazy",
            .oddHooks = quietSequences + Hooks{{"SlotRoomContext.*"}, {"SlotRoomManager.initSymbols"},
                {"SlotRoomManager.getRoomPakUrls"}, {"SlotRoomManager.getRoomPostLoadPakUrls"},
                {"SlotRoomManager.onLazySoundsLoaded"}, {"SlotRoomManager.initializeRoom"},
                {"ReelsManager.getReelStripeIdOnFullyInit", "ReelsManagerZozivoz.getReelStripeIdOnFullyInit"},
                {"FreeSpinsHandler.createNonCancellableTasks"}, {"FreeSpinsHandler.createWinTaskSequence"},
                {"SoundManager.init"}}},

        {.key = "Derby", .room = roomOf<DerbyRoom>,
            .packages = withPopups,
            .sharedPackages = {"generic-win", "generic-win-six-of-a-kind", "generic-win-configuration"},
            .symbols = {{"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"M1"}, {"M2"}, {"M3"}, {"R1", "Racer1"}, {"R2", "Racer2"},
                {"R3", "Racer3"}, wild, booster},
            .roles = videoRoles, .sounds = Machine::Derby,
            .maskMargin = 50,
            .presentsPaylines = false, .nonCancellableName = nonCancellable, .noWinName = noWin, .winName = ".tasks",
            .freeSpinsNamedFor = "PandaDeluxe", .hasTriggerAnimation = false, .skipsBeforeRespin = true,
            .showcasesAfterBigWin = true, .hasSilentIntroduction = true,
            .oddHooks = panda},

        {.key = "DiamondStrikeDeluxe", .room = roomOf<DiamondStrikeDeluxeRoom>,
            .packages = withPopups, .sharedPackages = fiveOfAKind,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"M3"}, {"M4"}, {"L1"}, {"L2"}, {"L3"}, wild, scatter,
                {"ZED", "Zed"}, {DiamondStrikeDeluxeRoom::ZED_WILD, "Zed_Wild"}, booster},
            .roles = videoRoles, .sounds = Machine::Diamonds,
            .numbersStopSounds = true, .firstSpecialReel = 1, .firstAnticipationReel = 1, .lastAnticipationReel = 3,
            .quickStopSymbol = "B1",
            .animatesFrame = false,
            .hasSilentIntroduction = true, .beginsSoftly = true,
            .oddHooks = {{"SlotRoomContext.*"}, {"RegularSpinHandler.createNonCancellableTasks"}, {"SoundManager.init"},
                {"SoundManager.destroy"}}},

        {.key = "Fire", .room = roomOf<FireRoom>, .isMechanic = true,
            .packages = plain, .sharedPackages = {"generic-win-mechanic"},
            .symbols = {{"W2", "Wild2"}, {FireRoom::FIRE_SYMBOL_NAME, "FIRE", true}, booster},
            .roles = mechanicRoles, .sounds = Machine::Fire, .scalesBackground = true,
            .mixesStrips = true, .firstSpecialReel = 0, .firstAnticipationReel = 0, .lastAnticipationReel = 2,
            .quickStopSymbol = "B1",
            .hasRetriggerPanel = false,
            .oddHooks = quietSequences + Hooks{{"SlotRoomContext.*"}, {"SlotRoomManager.*"}, {"FreeSpinsHandler.*"},
                {"SoundManager.*"}}},

        {.key = "Fish", .room = roomOf<FishRoom>,
            .packages = plain, .sharedPackages = fiveOfAKind,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"H4"}, {"H5"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"XW", "Wild"},
                scatter, booster},
            .roles = {AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsEndPopup,
                AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame, AssetRole::NoWinFrame},
            .sounds = Machine::Fish, .keepsTitlesOnMobile = true,
            .maskMargin = 50, .firstSpecialReel = 1,
            .nonCancellableName = nonCancellable, .noWinName = noWin, .winName = ".tasks",
            .hasRetriggerPanel = false, .hasSilentIntroduction = true, .beginsSoftly = true,
            .oddHooks = {{"SlotRoomContext.*"}, {"SlotRoomManager.initSymbols"}}},

        {.key = "Gladiator", .room = roomOf<GladiatorRoom>,
            .packages = withPopups, .sharedPackages = fiveOfAKind,
            .symbols = {{"H2"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"M1"}, {"M2"}, {"M3"}, {"M4"}, wild, scatter, booster},
            .roles = videoRoles, .sounds = Machine::Gladiator,
            .maskMargin = 50,
            .nonCancellableName = nonCancellable, .noWinName = noWin, .winName = ".tasks",
            .freeSpinsNamedFor = "PandaDeluxe", .hasTriggerAnimation = false, .skipsBeforeRespin = true,
            .showcasesAfterBigWin = true, .hasSilentIntroduction = true,
            .oddHooks = panda + quietFreeSpins + Hooks{{"SlotRoomContext.*"}}},

        {.key = "Jungle3RM", .room = roomOf<Jungle3RMRoom>, .isMechanic = true,
            .packages = plain, .sharedPackages = {"generic-win-mechanic"},
            .symbols = {booster},
            .roles = mechanicRoles, .sounds = Machine::Jungle, .scalesBackground = true,
            .mixesStrips = true, .firstSpecialReel = 0, .firstAnticipationReel = 0, .lastAnticipationReel = 2,
            .quickStopSymbol = "JACKPOT",
            .hasRetriggerPanel = false,
            .oddHooks = {{"SoundManager.init"}, {"SoundManager.destroy"}}},

        {.key = "Kites", .room = roomOf<KitesRoom>,
            .packages = {{"main"}, {"symbols"}, {"popups", true}, {"sounds"}, {"properties", true}},
            .sharedPackages = fiveOfAKind,
            .roles = {AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
                AssetRole::FreeSpinsEndPopup, AssetRole::BonusAnticipationReelFrame},
            .sounds = Machine::Kites, .keepsTitlesOnMobile = true, .scalesBackground = true,
            .drawsLeftReelOnTop = true, .mixesStrips = true, .numbersStopSounds = true, .firstAnticipationReel = 4,
            .lastAnticipationReel = 4, .quickStopSymbol = "B1",
            .noWinName = noWin, .winName = win,
            .freeSpinsNamedFor = "Kites", .ticksDuringBigWin = true,
            .oddHooks = quietSequences + Hooks{{"RegularSpinHandler.playFrameAnimation"},
                {"SlotRoomManager.createContestSlotRoomHelper"},
                {"ReelsManager.computeActions", "ReelsManagerZozivoz.computeActions"},
                {"FreeSpinsHandler.createWinTaskSequence"}, {"SoundManager.init"}}},
    };
    // clang-format on
}

// The rows keep their addresses, since callers get the list as const and can't make it grow.
// MachineHooks and the classes from define rely on that.
const std::vector<Machine>& FreeSpinsMachine::current()
{
    // Allocated and never deleted, so that the rows outlast whatever still refers to them while
    // the program shuts down. The initialisation runs once, even if several threads come here
    // first.
    static auto& all = *new std::vector(table());
    return all;
}

// The key has to match in case as well: "Jungle3RM" is found, "jungle3rm" is not.
const Machine& FreeSpinsMachine::named(std::string_view key)
{
    for (auto& machine : current())
        if (machine.key.view() == key)
            return machine;
    // There is no null answer, so callers need no check but have to expect this error for a key
    // from outside the table.
    throw Error("there is no machine with free spins called " + Text(key));
}

// The key goes in lower case: "sounds." for DiamondStrikeDeluxe gives
// "com.orvanta.diamondstrikedeluxe.sounds.". With sharesArt the key plays no part, and the prefix
// comes from the art of the open machine.
Text FreeSpinsMachine::linkage(const Text& name) const
{
    return (sharesArt ? openMachineArtPrefix() : "com.orvanta." + key.toLower() + ".") + name;
}

// For Fish, "SlotRoomContext" gives the class SlotRoomContextFish in the package that ends in
// "rooms.fish", and an empty text with "SymbolsShowcaseTask" gives FishSymbolsShowcaseTask. The
// package has the key in lower case, the class name has it as written. Classes that come from
// define can be had only after it has run.
const Class& FreeSpinsMachine::classNamed(const Text& before, const Text& behind) const
{
    return Class::named(package() + "." + before + key + behind);
}

// Makes a class from the shared one and the row, unless there already is one of that name. A
// machine's own subclass wins in this way merely by its name and package; with a slip in either,
// the shared class would quietly take its place.
template <class Shared> static void defineIfMissing(const Machine& machine, const char* before, const char* behind = "")
{
    Text package = machine.package(), name = before + machine.key + behind;
    // The name is put together exactly as in classNamed, which has to find the result later.
    if (!Class::findNamed(package + "." + name))
        Class::ofRow<Shared>(package, name, machine);
}

// Must be called on a row that stays, such as one from current, and not on a copy, because the
// classes made here go on using it.
const Class& FreeSpinsMachine::define() const
{
    defineIfMissing<MachineRoomContext>(*this, "SlotRoomContext");
    defineIfMissing<MachineRoomManager>(*this, "SlotRoomManager");
    defineIfMissing<MachineReelsManager>(*this, "ReelsManager");
    defineIfMissing<MachineRegularSpinHandler>(*this, "RegularSpinHandler");
    defineIfMissing<MachineFreeSpinsHandler>(*this, "FreeSpinsHandler");
    // Both branches define the same three names from different shared classes. Code that asks for
    // "SymbolsShowcaseTask" behind the key thus needn't know which kind of machine it is on.
    if (isMechanic) {
        defineIfMissing<CyclicSoundManager>(*this, "SoundManager");
        defineIfMissing<DrumShowcaseTask>(*this, "", "SymbolsShowcaseTask");
        defineIfMissing<DrumPayoutFactory>(*this, "", "PayoutShoggleAnimationTaskFactory");
    } else {
        defineIfMissing<AlternatingSoundManager>(*this, "SoundManager");
        defineIfMissing<VideoShowcaseTask>(*this, "", "SymbolsShowcaseTask");
        defineIfMissing<VideoPayoutFactory>(*this, "", "PayoutShoggleAnimationTaskFactory");
    }
    // Derby and Gladiator have no such class, so whoever creates it by name has to look at this
    // flag first.
    if (hasTriggerAnimation)
        defineIfMissing<FreeSpinsTriggerTask>(*this, "", "FreeSpinsAnimationOnReelsTask");
    // Comes last, because for a machine without a context class of its own the lookup succeeds
    // only after the first definition above.
    return classNamed("SlotRoomContext");
}

// Works out the hook name of an operation. On Crazy, "getReelStripeIdOnFullyInit" of the kind
// "ReelsManager" has an odd entry and becomes "ReelsManagerZozivoz.getReelStripeIdOnFullyInit"; on
// Fish it has none and becomes "ReelsManagerFish.getReelStripeIdOnFullyInit". It builds several
// texts per call, which the caller avoids while nobody listens to that kind.
AspectHook MachineHooks::find(const char* operation) const
{
    Text own = Text(_kind) + "." + operation, all = Text(_kind) + ".*";
    // The first entry that fits decides, so one for a single operation has to stand before a ".*"
    // of the same kind to have any effect. The star is no general pattern: it stands for all
    // operations of a kind and works nowhere else. An entry without a name answers an empty hook.
    for (auto& odd : _machine->oddHooks)
        if (own == odd.operation || all == odd.operation)
            return odd.name ? AspectHook(odd.name) : AspectHook();
    return AspectHook(_kind + _machine->key + "." + operation);
}
