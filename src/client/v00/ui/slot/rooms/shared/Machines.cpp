/*
 * Builds the table of slot machines as plain data: createMachines() joins the rows of
 * classicMachines() and machinesWithFreeSpins() into one list. Values that several machines need
 * stand in constants and local lists, and a row takes them as they are or adds its own entries
 * with the operator+ defined here. Rows of video machines also pass through video(), which sets or
 * overwrites what those machines have in common before the row enters the list. Order matters
 * within the lists: of several hooks for one operation the last one counts, and shared entries
 * stand before those that a machine adds.
 */
#include "v00/ui/slot/rooms/shared/Machines.h"

#include "data/slot/SymbolType.h"

using enum MachineSpec::Hook::Data;
using enum MachineSpec::Step;
using Hooks = std::vector<MachineSpec::Hook>;
using Packages = std::vector<MachineSpec::Package>;
using Sounds = std::vector<MachineSpec::SoundRole>;

// `staysOffGpu` keeps its default, false. The default of `sharedPackages` contains this package
// too, but a row that sets `sharedPackages` replaces the whole default and has to name the package
// again. DaduRazado and Fire, for example, list it alone and so do without the popup package.
static constexpr MachineSpec::Package kGenericWin{"generic-win-mechanic"};
// Begins with a dot because it is appended to the name of the handler's class. It is the first
// member of SequenceNames, the only one that is null by default. So `{kNonCancellable}` names this
// sequence and keeps the default names of the other two, while `{kNonCancellable, nullptr,
// nullptr}`, as in RirazuZizodEdazir, leaves it as the only one with a name.
static constexpr const char* kNonCancellable = ".createNonCancellableTasks.tasks";
// The two differ in `isPlain`. The blank keeps the default, true, so the reels can use it to fill
// a gap anywhere; for the booster it is set to false. Deduv doesn't use `kBlank` but writes the
// entry for "X" itself, because it needs the same clip with `isPlain` false. video() sets the flag
// to false in its machine's copies, so these constants keep their values.
static constexpr MachineSpec::Symbol kBlank{"X", "Empty"}, kBooster{"SMB", "MatchBoosterReelSymbol", false};

// Joins two lists and keeps the order and any duplicates, which the rows need because a later hook
// overrides an earlier one. `first` is taken by value: a named list such as `plainStops` is copied
// and stays unchanged for the next row, while a temporary is moved. Both operands must be vectors
// of the same type, so entries that a row adds are written as `Sounds{...}` or `Hooks{...}` and
// not as bare braces.
template <class T> static std::vector<T> operator+(std::vector<T> first, const std::vector<T>& second)
{
    // Because `first` is an object of its own, `second` can't refer to it, and inserting can't
    // invalidate the range being read, even if a list is added to itself. An empty `second` leaves
    // the list as it was. For example, `unhookedSequences + hooksAfterFiles` gives four hooks, the
    // two unhooked ones first.
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// For machines whose reels all stop with the same role.
static Sounds oneStopSound() { return {{"StoppingReel#", nullptr, 5}, {"StoppingReel", "ReelStop"}}; }

// ---- Classic machines ----

static std::vector<MachineSpec> classicMachines()
{
    // Contains the same two packages as the default of `sharedPackages`, with the same flags, but
    // in the opposite order. The order is the only difference, so a package that is added to the
    // default has to be added here as well if these machines need it.
    const Packages genericWinFirst{kGenericWin, {"non-freespins-slot-freespins-ended-popup", true}};
    // A null linkage removes a role from the usual sounds. The three roles are the rising stop
    // sounds of special reels. The machines that use this list, directly or through `plainStops`,
    // leave `firstSpecialReel` at -1, so they have no such reels. A machine that sets
    // `firstSpecialReel` needs these roles: DezEvavud, for example, shares much with the first
    // machines below but writes its sounds out without these removals.
    const Sounds noSpecialStops{
        {"StoppingSpecialReelDo", nullptr}, {"StoppingSpecialReelRe", nullptr}, {"StoppingSpecialReelMi", nullptr}};
    // Six entries: the three removals above, two more, and one added sound. Numbers in roles start
    // at 0, so "StoppingReel3" and "StoppingReel4" are for a fourth and fifth reel, while the
    // roles 0 to 2 of a machine with three reels stay as they are. "FastTickup" goes with
    // `ticksUpQuickly`, which each machine that uses this list sets to true.
    const Sounds plainStops =
        noSpecialStops + Sounds{{"StoppingReel3", nullptr}, {"StoppingReel4", nullptr}, {"FastTickup", "FastTickup"}};
    // Gives three sizes of win a recording and removes the role "WinBig", so the list changes four
    // roles and not three. The linkages are only the ends of names: as these machines don't set
    // `soundPrefix`, the beginning of the names in their art and "sounds." come before
    // "wins.MediumPlus".
    const Sounds noBigWinSound{{"WinMediumPlus", "wins.MediumPlus"}, {"WinBig", nullptr}, {"WinMega", "wins.Mega"},
        {"WinSuper", "wins.Super"}};
    // The `1` is the default of `count`, written out only to reach the next member,
    // `inPortraitOnly`. In contrast to `noBigWinSound`, this list doesn't mention "WinBig", so
    // that role stays as usual. Both machines that use the list have the step BigWinInLandscape
    // instead of BigWin in `bigWin`, so consider the two settings together when changing one of
    // them.
    const Sounds portraitWinSounds{{"WinMediumPlus", "wins.MediumPlus", 1, true}, {"WinMega", "wins.Mega", 1, true},
        {"WinSuper", "wins.Super", 1, true}};
    // With only an operation given, `data` is NoHook, so scripts can't listen to these two
    // operations. That is separate from the names of the task sequences: VezirUV uses this list,
    // but its sequences keep the default names from `sequenceNames`. RirazuZizodEdazir does the
    // reverse: it keeps the hooks and sets the names of both sequences to null.
    const Hooks unhookedSequences{
        {"RegularSpinHandler.createNoWinTaskSequence"}, {"RegularSpinHandler.createWinTaskSequence"}};
    // The ending ".after" is part of the operation's name, so these entries don't affect the hook
    // of "SlotRoomManager.getRoomPakUrls" itself. They can be added to `unhookedSequences` in
    // either order, as the two lists name different operations. Order does matter beside a
    // wildcard: in VazaruRereded, "RegularSpinHandler.*" first turns off all hooks of the handler,
    // and the entry for "RegularSpinHandler.showDimmer" after it turns one on again. Swapped, the
    // wildcard would win.
    const Hooks hooksAfterFiles{
        {"SlotRoomManager.getRoomPakUrls.after", Usual}, {"SlotRoomManager.getRoomPostLoadPakUrls.after", Usual}};

    // Designators must follow the order in which MachineSpec declares its members, or the row
    // doesn't compile. A list that a row sets replaces the default and isn't added to it.
    // Therefore an empty value differs from an omitted one: without `specialStopKey` the key is
    // "B1", but with `{}`, as in ZavidER, there is no key and the machine's own code chooses the
    // special reels. Likewise, `.anyWin = {}` in Vevizoze3DA drops the default step ShowDoubleUp.
    // The steps Own and OwnEnd need a spin handler of the machine's own that adds them.
    return {
        {
            .key = "VezirUV",
            .sharedPackages = genericWinFirst,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"S1", "Jackpot"}, kBlank,
                kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = plainStops + noBigWinSound,
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .sequenceNames = {kNonCancellable},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "RezuvizEzidi",
            .sharedPackages = genericWinFirst,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W7", "Wild7"}, {"W77", "Wild77"}, kBlank,
                kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = plainStops + noBigWinSound,
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .sequenceNames = {kNonCancellable},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "ZivavAVavaDuvire",
            .sharedPackages = genericWinFirst,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"W5", "Wild5"}, {"W10", "Wild10"}, {"W50", "Wild50"}, kBlank, kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = plainStops + portraitWinSounds,
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Own, Showcase},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation, Own,
                Showcase},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, Own, BigWinInLandscape, ShowAmount},
            .ticksUpQuickly = true,
            .sequenceNames = {kNonCancellable},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "RirazuZizodEdazir",
            .sharedPackages = genericWinFirst,
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, kBlank, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"W20", "Wild20"}, kBooster},
            .symbolsOffReels = {"W2", "W3", "W20"},
            .sounds = plainStops + portraitWinSounds + Sounds{{"Sound_NudgingAnimation", "NudgingAnimation"}},
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWinInLandscape, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .sequenceNames = {kNonCancellable, nullptr, nullptr},
        },
        {
            .key = "ZuzodOvodi",
            .ownSymbols = {{"CHILI"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"W2", "Wild2"},
                {"W3", "Wild3"}, {"W5", "Wild5"}, {"CHILI", "Chili"}, kBlank, kBooster},
            .quickStopKey = {"W8", true},
            .firstSpecialReel = 0,
            .specialStopKey = {"CHILI"},
            .anticipationReels = {0, 2},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .hooks = {{"SlotRoomManager.initSymbols", UsualTwice}, {"SlotRoomManager.initAssetRoles"},
                {"SlotRoomManager.regularSpinHandler"}, {"SlotRoomManager.createContestSlotRoomHelper"},
                {"SlotRoomManager.webSlotControlPanelType"}, {"SoundManager.*"},
                {"ReelsManager.isAnticipationFrameDisplayed", ObjectAlone}},
        },
        {
            .key = "ZavidER",
            .ownSymbols = {{"JACKPOT_MINI"}, {"JACKPOT_MINOR"}, {"JACKPOT_MEGA"}, {"JACKPOT"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"H4"}, {"H5"}, {"W1", "Wild"}, {"JACKPOT", "Jackpot", false},
                kBooster},
            .sounds = {{"FreeSpinsStartPopupClick", nullptr}, {"FreeSpinsStartPopupOver", nullptr},
                {"StoppingReel", "ReelStop"}},
            .hasMechanicalReels = false,
            .reelsHaveOwnStopSounds = false,
            .quickStopKey = {"JACKPOT", true},
            .firstSpecialReel = 0,
            .specialStopKey = {},
            .anticipationReels = {0, 2},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, Own, BigWin, OwnEnd, ShowAmount},
            .hooks = {{"SoundManager.init"}, {"SoundManager.destroy"},
                {"SoundManager.onWinSoundPlaybackStarting", ObjectAlone}, {"SoundManager.onReelStopping", ObjectAlone}},
        },
        {
            .key = "Dovuzir3ID",
            .ownSymbols = {{"S1_MINI"}, {"S1_MAJOR"}, {"S1_MEGA"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"S1", "Scatter"},
                {"S1_MINI", "Scatter"}, {"S1_MAJOR", "Scatter"}, {"S1_MEGA", "Scatter"}, kBlank, kBooster},
            .quickStopKey = {"S1"},
            .firstSpecialReel = 0,
            .anticipationReels = {0, 2},
            .sequenceNames = {kNonCancellable},
            .hooks = unhookedSequences
                + Hooks{{"SoundManager.onGameSoundChangeRequest"}, {"SoundManager.onReelStopping", ObjectAlone},
                    {"SoundManager.onWinSoundPlaybackStarting", ObjectAlone},
                    {"ReelsManager.isAnticipationFrameDisplayed", ObjectAlone}},
        },
        {
            .key = "ZezireZErarOruzaz",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"W5", "Wild5"}, {"W10", "Wild10"}, {"W20", "Wild20"}, kBlank, kBooster},
            .quickStopKey = {"W8", true},
            .firstSpecialReel = 0,
            .specialStopKey = {"W20", true},
            .anticipationReels = {0, 2},
            .hooks = unhookedSequences
                + Hooks{{"SlotRoomContext.*"}, {"SlotRoomManager.*"}, {"SoundManager.*"},
                    {"ReelsManager.isAnticipationFrameDisplayed", ObjectAlone}},
        },
        {
            .key = "DezEvavud",
            .sharedPackages = genericWinFirst,
            .ownSymbols = {{"GEM"}},
            // The gem's colour completes the name of its clip.
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, {"P1"}, kBlank, kBooster, {"GEM", "GEM_"}},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = {{"StoppingReel3", nullptr}, {"StoppingReel4", nullptr},
                {"com.orvanta.dezevavud.sounds.wins.JackpotWinOnSymbols", "wins.JackpotWinOnSymbols"},
                {"FastTickup", "FastTickup"}},
            .hasOwnSoundManager = false,
            .quickStopKey = {"GEM", true},
            .firstSpecialReel = 0,
            .specialStopKey = {"GEM", true},
            .anticipationReels = {0, 2},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, ShowAmount},
            .ticksUpQuickly = true,
            .sequenceNames = {kNonCancellable},
            .hooks = unhookedSequences + hooksAfterFiles
                + Hooks{{"ReelsManager.isAnticipationFrameDisplayed", ObjectAlone},
                    {"ReelsManager.clearAnticipationEffects", Usual, "ReelsManagerZozivoz.clearAnticipationEffects"},
                    {"ReelsManager.createDefaultSlotReelView", Usual, "ReelsManagerZozivoz.createDefaultSlotReelView"}},
        },
        {
            .key = "Vevizoze3DA",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild1"}, {"W2", "Wild2"},
                {"W3", "Wild3"}, kBlank, kBooster},
            .sounds = oneStopSound()
                + Sounds{{"com.orvanta.vevizoze3da.sounds.DynamiteComplete", "DynamiteComplete"},
                    {"DynamiteStick", "DynamiteStick"}},
            .reelsHaveOwnStopSounds = false,
            .anyWin = {},
            .cyclesPayoutsBeforeRespin = false,
            .hooks = unhookedSequences + Hooks{{"SoundManager.onWinSoundPlaybackStarting", ObjectAlone}},
        },
        {
            .key = "ZavuvUze",
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2"}, {"W3", "Wild3"}, {"W5", "Wild5"},
                {"W10", "Wild10"}, kBlank, kBooster},
            .sounds = oneStopSound() + Sounds{{"StickyWild", "StickyWild"}},
            .reelsHaveOwnStopSounds = false,
            .lowWin = {TickUp, WinSound, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, BigWin, ShowAmount},
            .cyclesPayoutsBeforeRespin = false,
            .hooks = unhookedSequences + Hooks{{"SoundManager.onWinSoundPlaybackStarting", ObjectAlone}},
        },
        {
            .key = "Zurezevur",
            .otherName = "Revezadir",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"MYS", "Wild", false}, kBlank, kBooster},
            .sounds = {{"MysteryReveal", "MysteryReveal"}},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .hooks = {{"SoundManager.init"}, {"SoundManager.onWinSoundPlaybackStarting", ObjectAlone}},
        },
        {
            .key = "VazaruRereded",
            .ownSymbols = {{"H1_T", &SymbolType::High}, {"H2_T", &SymbolType::High}, {"H3_T", &SymbolType::High},
                {"L1_T", &SymbolType::Low}, {"L2_T", &SymbolType::Low}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, kBlank, {"S1", "Scatter"}, kBooster},
            .sounds = noSpecialStops,
            .lowWin = {TickUp, WinSound, Dimmer, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, FrameAnimation, Dimmer,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, Dimmer, ShowAmount},
            .sequenceNames = {nullptr, nullptr, nullptr},
            .hooks = {{"SlotRoomContext.*"}, {"SlotRoomManager.*"}, {"SoundManager.*"}, {"RegularSpinHandler.*"},
                {"RegularSpinHandler.showDimmer", Usual}, {"ReelsManager.*", RecordOfAll},
                {"ReelsManager.hasSwappableReels", Usual}, {"ReelsManager.createDefaultSlotReelView"}},
        },
        {
            .key = "Deduv",
            .otherName = "Rurud",
            .symbols = {{"H1", nullptr, false}, {"H2", nullptr, false}, {"L1", nullptr, false}, {"L2", nullptr, false},
                {"L3", nullptr, false}, {"W1", "Wild", false}, {"X", "Empty", false}, kBooster},
            .sounds = noSpecialStops
                + Sounds{{"WildMultiplierTick", "WildMultiplierTick"}, {"WildMultiplierStop", "WildMultiplierStop"}},
            .hasOwnSoundManager = false,
            .lowWin = {TickUp, WinSound, Dimmer, FrameAnimation, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, FrameAnimation, Dimmer,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, Dimmer, ShowAmount},
            .showsLinesOfPayouts = false,
            .hooks = unhookedSequences
                + Hooks{{"ReelsManager.*", RecordOfAll}, {"ReelsManager.hasSwappableReels", Usual},
                    {"ReelsManager.createDefaultSlotReelView"}},
        },
        {
            .key = "DaduRazado",
            .sharedPackages = {kGenericWin},
            .symbols = {{"H1"}, {"H2"}, {"M1"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, kBooster},
            .sounds = {{"Sound_ShowLedPanelIntro", "ShowLedPanelIntro"},
                {"Sound_PlayerProgressiveJackpotWin", "PlayerProgressiveJackpotWin"}},
            .spinSound = {.loops = false, .endsWithWinSound = false},
            .hasMechanicalReels = false,
            .firstSpecialReel = 0,
            .specialStopKey = {},
            .noWin = {FrameIdle},
            .lowWin = {TickUp, WinSound, Dimmer, FrameAnimation, Showcase},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, Dimmer,
                FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, Dimmer, ShowAmount},
            .playsFreeSpins = false,
            .sequenceNames = {nullptr, nullptr, nullptr},
            .hooks = {{"SoundManager.init"}, {"RegularSpinHandler.*", Nothing},
                {"RegularSpinHandler.createNoWinTaskSequence", Usual},
                {"RegularSpinHandler.createWinTaskSequence", Usual}, {"RegularSpinHandler.pollForWinStarting", Usual},
                {"RegularSpinHandler.getWinScaleForDisablingSpinButton", ArgumentAlone},
                {"ReelsManager.findLastReelWithSpecialSound", ListOfObject},
                {"ReelsManager.isSpinHasAnticipation", ListOfObject},
                {"ReelsManager.firstAnticipationReel", RecordOfObject},
                {"ReelsManager.lastAnticipationReel", RecordOfObject},
                {"ReelsManager.isAnticipationFrameDisplayed", RecordOfObject},
                {"ReelsManager.performExtraAnticipationHighlight", RecordOfAll}},
        },
        {
            .key = "Vuzedivaza",
            .packages = {{"main"}, {"sounds"}},
            .sharedPackages = {kGenericWin},
            .symbols = {{"H1"}, {"H2"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"Gift"}},
            .sounds = {{"SlotReelsSpin#", "SlotReelsSpin#", 16}, {"StoppingReel#", "ReelStop", 3},
                {"GiftReelStop", "ReelStopGift"}, {"SpinClick", "SpinClick"}, {"QuickStopClick", "QuickStopClick"},
                {"ReelsStopOnQuickStop", "ReelsStopOnQuickStop"}},
            .hasUsualSounds = false,
            .spinSound = {.fadeOutSeconds = 0.2, .loops = false, .endsWithWinSound = false},
            .hasMechanicalReels = false,
            .quickStopKey = {"B1"},
            .anyWin = {},
            .lowWin = {TickUp, FrameAnimation, Showcase},
            .mediumWin = {TickUp, MessageAreaAnimation, FrameAnimation, Showcase},
            .bigWin = {FrameAnimation, Showcase},
            .playsFreeSpins = false,
            .sequenceNames = {nullptr, nullptr, nullptr},
            .hooks = {{"SlotRoomContext.*"}, {"SlotRoomManager.*"}, {"SoundManager.*"}, {"RegularSpinHandler.*"},
                {"ReelsManager.*"}, {"ReelsManager.hasSwappableReels", Usual}},
        },
    };
}

// ---- Machines with free spins of their own ----

// Adds what all video machines have in common. They can leave out a step of a win.
static MachineSpec video(MachineSpec machine, std::optional<MachineSpec::Step> omitted = {})
{
    // `machine` is a copy, so the changes reach the table only through the returned value. Rows
    // leave this member out and get it here. Crazy, Fire and Jungle3RM have free spins but aren't
    // passed through this function, so for them it stays false.
    machine.isVideo = true;
    // Entries such as `{"H1"}` have `isPlain` true by default, which this overrides for the whole
    // row, including shared entries such as `wild` and `kBooster`. The reference is needed, as the
    // loop would otherwise change copies. A row can't keep a symbol plain by setting the flag
    // itself. For Kites, which lists no symbols, the loop does nothing.
    for (auto& symbol : machine.symbols)
        symbol.isPlain = false;
    // The common sounds come first and the row's own after them, because rows contain entries for
    // the same roles that are meant to change the common ones. Kites, for example, gives
    // "StoppingReel_FreeSpins" another recording and removes "FreeSpinRetrigger", and
    // DiamondStrikeDeluxe removes "StoppingReel". The entry with "#" stands for five roles,
    // "StoppingReel0_FreeSpins" to "StoppingReel4_FreeSpins", which all play "ReelStop".
    machine.sounds =
        Sounds{{"FreeSpinRetrigger", "scatter.FreeSpinsSymbolAnimationOnReels"},
            {"Sound_FreeSpinsSymbolAnimationOnReels", "scatter.FreeSpinsSymbolAnimationOnReels"},
            {"StoppingReel", "ReelStop"}, {"StoppingReel_FreeSpins", "ReelStop"},
            {"StoppingReel#_FreeSpins", "ReelStop", 5}, {"ReelsStopOnQuickStop", "ReelStop"},
            {"WinMediumPlus", "wins.MediumPlus"}, {"WinBig", nullptr}, {"WinMega", nullptr}, {"WinSuper", nullptr}}
        + machine.sounds;
    // This and the next three assignments replace whatever the row contains, so steps set in a row
    // that is passed to video() would be lost without notice. A machine that needs other steps has
    // to use `omitted` or change its lists after this call. `noWin` isn't assigned and stays as
    // the row has it. DisableSpinButton stands here and so applies to wins of every size, whereas
    // the default lists have it only for big wins.
    machine.anyWin = {DisableSpinButton, ShowDoubleUp};
    // In contrast to the default for low wins, WinSound stands before TickUp, and Paylines is
    // added before Showcase.
    machine.lowWin = {WinSound, TickUp, Paylines, Showcase};
    // Leaves out two steps of the default for medium wins: TitleAnimation, and HijackSpinButton,
    // as `anyWin` already contains DisableSpinButton.
    machine.mediumWin = {WinSound, MessageAreaAnimation, FrameAnimation, TickUp, Paylines, Showcase};
    // The amount is handled by TickUp, listed before BigWin, and not by ShowAmount at the end as
    // in the default. There is no Showcase in this list; machines that want one after a big win in
    // their free spins set `showcasesAfterBigWin` there.
    machine.bigWin = {Paylines, WinSound, TickUp, BigWin, FrameAnimation};
    // Removes the step wherever it occurs in the three lists; a list without it stays the same.
    // For Derby, which omits Paylines, `lowWin` becomes WinSound, TickUp, Showcase. For
    // DiamondStrikeDeluxe, which omits FrameAnimation, `lowWin` doesn't change and `bigWin`
    // becomes Paylines, WinSound, TickUp, BigWin. The loop goes over pointers because a braced
    // list of the vectors themselves would hold copies, and the removals would be lost. Steps in
    // `anyWin` can't be omitted this way.
    if (omitted)
        for (auto* steps : {&machine.lowWin, &machine.mediumWin, &machine.bigWin})
            std::erase(*steps, *omitted);
    // Everything that isn't assigned above passes through as the row has it, such as the packages,
    // roles, hooks and free spins. That includes `sequenceNames`: most video machines set it to
    // `videoSequences` themselves, while Kites doesn't and so keeps the default names.
    return machine;
}

// What gives a machine its own free spins is the member `freeSpins`, which each row here sets, and
// not its place in this function. It is an optional, hence the double braces: the outer ones are
// for the optional and the inner ones for the FreeSpins in it. The value "PandaDeluxe" of
// `namedFor` and the hooks in `panda` belong together, as both keep the names that scripts look
// for; Buffalo, Derby and Gladiator have both.
static std::vector<MachineSpec> machinesWithFreeSpins()
{
    // `plain` equals the default of `packages`. It is written out because setting the member
    // replaces the default, so a machine that needs one more package has to start from the full
    // list. The variables are initialised from left to right, which lets `withPopups` build on
    // `plain`. `fiveOfAKind` replaces both default shared packages, so its machines have neither
    // "generic-win-mechanic" nor the popup for the end of free spins given by the server.
    const Packages plain{{"main"}, {"sounds"}, {"symbols"}},
        withPopups = plain + Packages{{"popups", true}},
        fiveOfAKind{{"generic-win"}, {"generic-win-five-of-a-kind"}, {"generic-win-configuration"}};
    // Both replace the five default roles. `mechanicRoles` keeps just two of them, without the
    // popups of the free spins and the frame of the winning symbols. `videoRoles` contains all
    // five and adds WinAmountTicker and NoWinFrame. A role means that the machine has a clip for
    // it, so machines that lack one write their own list: Fish has no FreeSpinsStartPopup, and
    // Kites has neither WinningSymbolFrame nor NoWinFrame.
    const std::vector<const char*> mechanicRoles{AssetRole::PayTablePopup, AssetRole::BonusAnticipationReelFrame},
        videoRoles{AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
            AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame,
            AssetRole::NoWinFrame};
    // "B1" is also the default symbol of `specialStopKey`, so machines with this scatter needn't
    // set that key. With `firstSpecialReel` 1, as in Buffalo, reels 1, 2 and 3 stop with rising
    // sounds as long as each shows "B1". As Buffalo sets no `anticipationReels`, only reel 3 spins
    // longer; DiamondStrikeDeluxe sets them to 1 to 3. Fish has a wild named "XW" and therefore
    // writes that entry itself.
    const MachineSpec::Symbol wild{"W1", "Wild"}, scatter{"B1", "FreeSpins"};
    // Both lists fill the same two roles, so a row adds one of them, depending on what the
    // recordings in its art are called. In `startButton` they have names of their own below
    // "freespins."; in `startPopup` they have the names of the roles.
    const Sounds startButton{{"FreeSpinsStartPopupClick", "freespins.StartButtonClick"},
        {"FreeSpinsStartPopupOver", "freespins.StartButtonOver"}},
        startPopup{{"FreeSpinsStartPopupClick", "FreeSpinsStartPopupClick"},
            {"FreeSpinsStartPopupOver", "FreeSpinsStartPopupOver"}};
    // In `videoSequences` the sequence after a win is named by the handler's class and ".tasks"
    // alone, without the name of the operation; the other two names have the usual form.
    // `noSequences` has to list all three nulls: `{}` would bring back the default names of the
    // sequences with and without a win.
    const MachineSpec::SequenceNames videoSequences{kNonCancellable, ".createNoWinTaskSequence.tasks", ".tasks"},
        noSequences{nullptr, nullptr, nullptr};

    // Scripts know the free spins of three machines by the name of their ancestor.
    const Hooks panda{{"FreeSpinsHandler.createWinTaskSequence"}, {"FreeSpinsHandler.createNoWinTaskSequence"},
        {"FreeSpinsHandler.restoreBackgroundSound", Usual, "FreeSpinsHandlerPandaDeluxe.restoreBackgroundSound"},
        {"FreeSpinsHandler.playBigWinSound", Usual, "FreeSpinsHandlerPandaDeluxe.playBigWinSound"},
        {"FreeSpinsHandler.getBigWinSoundRole", Usual, "FreeSpinsHandlerPandaDeluxe.getBigWinSoundRole"},
        {"FreeSpinsHandler.onSpinStarted", Usual, "FreeSpinsHandlerPandaDeluxe.onSpinStarted"},
        {"FreeSpinsHandler.tweenBackgroundVolume", Usual, "FreeSpinsHandlerPandaDeluxe.tweenBackgroundVolume"},
        {"FreeSpinsHandler.playFreeSpinsIntroMusicIfPossible", Usual,
            "FreeSpinsHandlerPandaDeluxe.playFreeSpinsIntroMusicIfPossible"}},
        quietFreeSpins{{"FreeSpinsHandler.playFreeSpinsWinAnimationOnReels"},
            {"FreeSpinsHandler.createWideFeaturesTaskSequence"}, {"FreeSpinsHandler.getPreIntroductionTasks"},
            {"FreeSpinsHandler.createNonCancellableTasks"}},
        quietSequences{{"RegularSpinHandler.createNonCancellableTasks"}, {"RegularSpinHandler.createWinTaskSequence"},
            {"RegularSpinHandler.createNoWinTaskSequence"}};

    // clang-format off
    return {
        video({.key = "Buffalo",
            .packages = withPopups, .sharedPackages = fiveOfAKind, .roles = videoRoles, .scalesBackground = false,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"M3"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, wild, scatter, kBooster},
            .sounds = startButton + Sounds{{"FreeSpinsStartPopupShown", "scatter.FreeSpinsStartPopupShown"},
                {"Sound_BuffaloFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick"},
                {"Sound_FreeSpinsPanelStartButtonClick", "freespins.PanelStartButtonClick"},
                {"Sound_FreeSpinsPanelStartButtonOver", "freespins.PanelStartButtonOver"}, {"BuffaloWinSound", "BuffaloWinSound"}},
            .maskMargin = 50, .drawsLeftReelOnTop = true, .reelsHaveOwnStopSounds = false, .firstSpecialReel = 1,
            .freeSpins = {{.namedFor = "PandaDeluxe", .skipsBeforeRespin = true,
                .showcasesAfterBigWin = true}},
            .sequenceNames = videoSequences,
            .hooks = panda + quietFreeSpins + Hooks{{"SlotRoomContext.*"}}}),

        {.key = "Crazy",
            .packages = plain + Packages{{"win"}}, .sharedPackages = {},
            .roles = {AssetRole::PayTablePopup, AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame,
                AssetRole::BonusAnticipationReelFrame},
            .symbols = {{"H1"}, {"M1"}, {"M2"}, {"M3"}, {"M4"}, {"L1"}, kBooster},
            .sounds = {{"GameBackground", "Ambient"}, {"FreeSpinsBackground", "FreeSpinsAmbient"}, {"SpinClick", "SpinClick"},
                {"QuickStopClick", "QuickStopClick"}, {"BetUp", "BetUp"}, {"BetDown", "BetDown"},
                {"FastPlayClickToChoose", "BetUp"}, {"FastPlayClickToUnchoose", "BetDown"}, {"AutoSpinClick", "BetUp"},
                {"AutoSpinClickToClose", "BetDown"}, {"Anticipation", "Anticipation"}, {"StoppingReel", "ReelStop"},
                {"ReelsStopOnQuickStop", "ReelsStopOnQuickStop"}, {"SlotReelsSpin", "ReelsSpin"},
                {"StoppingSpecialReel", "SpecialReelStop"}, {"Sound_SideReelSpin", "SideReelSpin"},
                {"Sound_GuaranteedWinRespin", "GuaranteedWinRespin"}, {"Sound_SecondChance", "SecondChance"},
                {"Sound_OneCat", "OneCatStopped"}, {"Sound_TwoCats", "TwoCatsStopped"}, {"WinLow", "Low"},
                {"WinMedium", "Medium"}, {"WinMediumPlus", "Medium"}, {"WinBig", "Big"}, {"WinMega", "Big"}, {"WinSuper", "Big"},
                {"Sound_FreeSpinsTransition", "FreeSpinsTransition"}, {"FreeSpinsTickupLoop", "FreeSpinsTickupLoop"},
                {"FreeSpinsTickupEnd", "FreeSpinsTickupEnd"}, {"FreeSpinRetrigger", "FreeSpinsRetrigger"}},
            .hasUsualSounds = false, .soundPrefix = "CrazySlotSound_",
            .mixesStrips = true, .reelsHaveOwnStopSounds = false, .quickStopKey = {"W8", true},
            .anticipationReels = {0, 2},
            .lowWin = {TickUp, WinSound, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, Own, BigWin, OwnEnd, ShowAmount}, .cyclesPayoutsBeforeRespin = false,
            .freeSpins = {{.namedFor = "Crazy"}},
            .hooks = quietSequences + Hooks{{"SlotRoomContext.*"},
                {"SlotRoomManager.getRoomPakUrls"}, {"SlotRoomManager.getRoomPostLoadPakUrls"},
                {"SlotRoomManager.onLazySoundsLoaded"}, {"SlotRoomManager.initializeRoom"},
                {"ReelsManager.getReelStripeIdOnFullyInit", Usual, "ReelsManagerZozivoz.getReelStripeIdOnFullyInit"},
                {"FreeSpinsHandler.createNonCancellableTasks"}, {"FreeSpinsHandler.createWinTaskSequence"},
                {"SoundManager.init"}}},

        video({.key = "Derby",
            .packages = withPopups,
            .sharedPackages = {{"generic-win"}, {"generic-win-six-of-a-kind"}, {"generic-win-configuration"}},
            .roles = videoRoles, .scalesBackground = false,
            .symbols = {{"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"M1"}, {"M2"}, {"M3"}, {"R1", "Racer1"}, {"R2", "Racer2"},
                {"R3", "Racer3"}, wild, kBooster},
            .sounds = startButton + Sounds{{"FreeSpinsStartPopupShown", "scatter.FreeSpinsStartPopupShown"},
                {"Sound_DerbyFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick"}},
            .maskMargin = 50, .reelsHaveOwnStopSounds = false,
            .freeSpins = {{.namedFor = "PandaDeluxe", .hasTriggerAnimation = false,
                .skipsBeforeRespin = true, .showcasesAfterBigWin = true, .hasSilentIntroduction = true}},
            .sequenceNames = videoSequences,
            .hooks = panda}, Paylines),

        video({.key = "DiamondStrikeDeluxe",
            .packages = withPopups, .sharedPackages = fiveOfAKind, .roles = videoRoles, .scalesBackground = false,
            .ownSymbols = {{"ZED_WILD"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"M3"}, {"M4"}, {"L1"}, {"L2"}, {"L3"}, wild, scatter,
                {"ZED", "Zed"}, {"ZED_WILD", "Zed_Wild"}, kBooster},
            .sounds = {{"StoppingReel", nullptr}, {"StoppingReel_FreeSpins", nullptr}, {"StoppingReel#_FreeSpins", nullptr, 5},
                {"StoppingReel5", "ReelStop"}, {"StoppingSpecialReelFa", "ReelStopSpecialFa"},
                {"StoppingSpecialReelSo", "ReelStopSpecialSo"}, {"Sound_FreeSpinsPopupShown", "scatter.FreeSpinsPopupShown"},
                {"FreeSpinsStartPopupOver", "FreeSpinsStartPopupOver"},
                {"Sound_DiamondStrikeDeluxeFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick"}, {"WildOnPayout", "WildOnPayout"}},
            .quickStopKey = {"B1"}, .firstSpecialReel = 1, .anticipationReels = {1, 3},
            .freeSpins = {{.hasSilentIntroduction = true, .beginsSoftly = true}},
            .sequenceNames = noSequences,
            .hooks = {{"SlotRoomContext.*"}, {"RegularSpinHandler.createNonCancellableTasks"}, {"SoundManager.init"},
                {"SoundManager.destroy"}}}, FrameAnimation),

        {.key = "Fire",
            .sharedPackages = {kGenericWin}, .roles = mechanicRoles,
            // The symbols that burn.
            .ownSymbols = {{"H1_F", &SymbolType::High}, {"H2_F", &SymbolType::High}, {"L1_F", &SymbolType::Low},
                {"L2_F", &SymbolType::Low}, {"L3_F", &SymbolType::Low}, {"W2_F", &SymbolType::Low}, {"FIRE"}},
            .symbols = {kBlank, {"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2", false}, {"FIRE"}, kBooster},
            .sounds = oneStopSound() + Sounds{{"Sound_FreeSpinsSymbolAnimationOnReels", "scatter.FreeSpinsSymbolAnimationOnReels"}},
            .mixesStrips = true, .reelsHaveOwnStopSounds = false, .quickStopKey = {"B1"},
            .firstSpecialReel = 0, .specialStopKey = {}, .anticipationReels = {0, 2},
            .noWin = {FrameIdle}, .lowWin = {TickUp, WinSound, FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .freeSpins = {{.hasRetriggerPanel = false}}, .sequenceNames = noSequences,
            .hooks = quietSequences + Hooks{{"SlotRoomContext.*"}, {"SlotRoomManager.*"}, {"FreeSpinsHandler.*"},
                {"SoundManager.*"}, {"ReelsManager.performOnAllReelsStopped", ObjectAlone},
                {"ReelsManager.createDefaultSlotReelView", Usual, "ReelsManagerFire.onSpinStarting"}}},

        video({.key = "Fish",
            .sharedPackages = fiveOfAKind,
            .roles = {AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsEndPopup,
                AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame, AssetRole::NoWinFrame},
            .keepsTitlesOnMobile = true, .scalesBackground = false,
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"H4"}, {"H5"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"XW", "Wild"},
                scatter, kBooster},
            .sounds = startPopup + Sounds{{"Sound_FreeSpinsPopupShown", "scatter.FreeSpinsPopupShown"},
                {"FreeSpinsTransition", "scatter.FreeSpinsTransition"},
                {"FreeSpinsTransitionLoop", "scatter.FreeSpinsTransitionLoop"},
                {"Sound_ShowExtraFreeSpins#", "scatter.ShowExtraFreeSpins", 3},
                {"Sound_ExtraSpinsStopped", "scatter.ExtraSpinsStopped"}, {"Sound_WildFloating#", "FloatingWild", 5}},
            .maskMargin = 50, .reelsHaveOwnStopSounds = false, .firstSpecialReel = 1,
            .freeSpins = {{.hasRetriggerPanel = false, .hasSilentIntroduction = true,
                .beginsSoftly = true}},
            .sequenceNames = videoSequences,
            .hooks = {{"SlotRoomContext.*"}}}),

        video({.key = "Gladiator",
            .packages = withPopups, .sharedPackages = fiveOfAKind, .roles = videoRoles, .scalesBackground = false,
            .symbols = {{"H2"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, {"L5"}, {"M1"}, {"M2"}, {"M3"}, {"M4"}, wild, scatter, kBooster},
            .sounds = startButton + Sounds{{"Sound_GladiatorFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick"}},
            .maskMargin = 50, .reelsHaveOwnStopSounds = false,
            .freeSpins = {{.namedFor = "PandaDeluxe", .hasTriggerAnimation = false,
                .skipsBeforeRespin = true, .showcasesAfterBigWin = true, .hasSilentIntroduction = true}},
            .sequenceNames = videoSequences,
            .hooks = panda + quietFreeSpins + Hooks{{"SlotRoomContext.*"}}}),

        {.key = "Jungle3RM",
            .sharedPackages = {kGenericWin}, .roles = mechanicRoles,
            .ownSymbols = {{"JACKPOT_MINI"}, {"JACKPOT_MINOR"}, {"JACKPOT_MEGA"}, {"JACKPOT"}},
            .symbols = {kBlank, {"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"JACKPOT", "Jackpot"}, {"JACKPOT_MINI", "Jackpot"}, {"JACKPOT_MINOR", "Jackpot"}, {"JACKPOT_MEGA", "Jackpot"},
                kBooster},
            .symbolsOffReels = {"W1", "W2", "W3", "JACKPOT_MINI", "JACKPOT_MINOR", "JACKPOT_MEGA"},
            .sounds = oneStopSound(),
            .mixesStrips = true, .reelsHaveOwnStopSounds = false,
            .firstSpecialReel = 0, .specialStopKey = {}, .anticipationReels = {0, 2},
            .noWin = {FrameIdle}, .lowWin = {TickUp, WinSound, FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .freeSpins = {{.hasRetriggerPanel = false}}, .sequenceNames = noSequences,
            .hooks = {{"SoundManager.init"}, {"SoundManager.destroy"}, {"ReelsManager.performOnAllReelsStopped", ObjectAlone},
                {"ReelsManager.createDefaultSlotReelView", Usual, "ReelsManagerJungle3RM.onSpinStarting"}}},

        video({.key = "Kites",
            .packages = {{"main"}, {"symbols"}, {"popups", true}, {"sounds"}, {"properties", true}},
            .sharedPackages = fiveOfAKind,
            .roles = {AssetRole::WinAmountTicker, AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
                AssetRole::FreeSpinsEndPopup, AssetRole::BonusAnticipationReelFrame},
            .keepsTitlesOnMobile = true,
            .sounds = startPopup + Sounds{{"GameBackground", "Background"}, {"FreeSpinsTransition", "FreeSpinsTransition"},
                {"FreeSpinsEndTransition", nullptr}, {"FreeSpinRetrigger", nullptr}, {"StoppingSpecialReelRe", nullptr},
                {"StoppingReel_FreeSpins", "ReelStop_FreeSpins"}, {"StoppingReel#_FreeSpins", "ReelStop_FreeSpins", 5}},
            .drawsLeftReelOnTop = true, .mixesStrips = true, .quickStopKey = {"B1"},
            .anticipationReels = {4, 4},
            .freeSpins = {{.namedFor = "Kites", .ticksDuringBigWin = true}},
            .hooks = quietSequences + Hooks{{"RegularSpinHandler.playFrameAnimation"},
                {"SlotRoomManager.createContestSlotRoomHelper"},
                {"ReelsManager.computeActions", Usual, "ReelsManagerZozivoz.computeActions"},
                {"FreeSpinsHandler.createWinTaskSequence"}, {"SoundManager.init"}}}),
    };
    // clang-format on
}

// Each call builds the whole table anew, with the classic machines first and each group in the
// order of its rows. The result stays valid after the local lists above are gone, because the rows
// have vectors of their own and their `const char*` members point to string literals or constants.
// A new machine is added as a row in one of the two functions, and passed through video() there if
// it is a video machine.
std::vector<MachineSpec> createMachines() { return classicMachines() + machinesWithFreeSpins(); }
