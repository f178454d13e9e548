/*
 * Builds the table that describes the mechanic machines, one row of plain data for each. A row
 * gives the machine's key, files, symbols, sound roles, the steps of its wins by size, and the
 * form in which script hooks are called. Lists that several rows need are built first and joined
 * to a row's own entries with operator+. The "using enum" lines let rows write Main, TickUp or
 * NoHook without a prefix, so an enumerator's name must be unique across File, Step and Data.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicMachines.h"

#include "data/slot/SymbolType.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

using enum MechanicSpec::File;
using enum MechanicSpec::Step;
using enum MechanicSpec::Hook::Data;
using Part = MechanicSpec::Part;
using Hooks = std::vector<MechanicSpec::Hook>;
using SoundRoles = std::vector<MechanicSpec::SoundRole>;

// Symbols shared by many rows. Only Vuzedivaza lacks kBooster. kBlank is absent from ZavidER,
// DaduRazado and Vuzedivaza, and Deduv writes its own "X" entry because it needs false as the
// third value, which kBlank leaves at its default. A change here reaches all the rows that use the
// constant, so a machine that differs should get an entry of its own, as Deduv does. Being
// constexpr, they also require Symbol to stay a literal type.
static constexpr MechanicSpec::Symbol kBlank{"X", "Empty"}, kBooster{"SMB", "MatchBoosterReelSymbol", false};

// Joins two lists, keeping their order and any duplicates. The first is taken by value, so the
// shared lists stay as they are and can be used by the next row; in a chain such as a + b + c, the
// result of a + b is passed on without another copy. T can't be deduced from a bare braced list,
// which is why rows spell out std::vector<MechanicSpec::SoundRole>{...} for their own entries.
template <class T> static std::vector<T> operator+(std::vector<T> some, const std::vector<T>& more)
{
    // The copy in the parameter also makes list + list work, because a vector may not insert a
    // range of its own elements. Nothing is merged: if both lists name the same role, the result
    // has two entries for it.
    some.insert(some.end(), more.begin(), more.end());
    return some;
}

// Builds all rows anew on each call and returns them by value, so a caller that needs them often
// should keep the result. To add a machine, add a row. Its fields must stand in the order in which
// MechanicSpec declares them, because C++ rejects designated initializers in another order; fields
// left out take the struct's defaults. The rows are copied out of an initializer list, so
// MechanicSpec must remain copyable. The names are string literals and stay valid for as long as
// the program runs.
std::vector<MechanicSpec> makeMechanicRows()
{
    // Gives the three special stop roles null in place of a sound. Six rows depend on this list:
    // VazaruRereded uses it alone, Deduv adds two sounds for its wild multiplier, and four others
    // get it through plainStops. It must be defined before plainStops, which copies it.
    const std::vector<MechanicSpec::SoundRole> noSpecialStops{
        {"StoppingSpecialReelDo", nullptr}, {"StoppingSpecialReelRe", nullptr}, {"StoppingSpecialReelMi", nullptr}};
    // Three entries from noSpecialStops and three more make six: the stops of reels 3 and 4 also
    // get null, and FastTickup is mapped to the sound of the same name. The first four rows start
    // from this list. DezEvavud repeats only the last three entries, because it has a special stop
    // symbol, "GEM", and so leaves the special stop roles at their defaults.
    const std::vector<MechanicSpec::SoundRole> plainStops = noSpecialStops
        + std::vector<MechanicSpec::SoundRole>{
            {"StoppingReel3", nullptr}, {"StoppingReel4", nullptr}, {"FastTickup", "FastTickup"}};
    // Replaces the separate stop sounds by a single one: the roles of reels 0 to 4 get null, and
    // the common role StoppingReel gets "ReelStop". Vevizoze3DA and ZavuvUze use it, and both also
    // set reelsHaveOwnStopSounds to false, so change the two settings together. With its two
    // dynamite sounds, Vevizoze3DA ends up with 6 + 2 = 8 entries.
    const std::vector<MechanicSpec::SoundRole> oneStopSound{{"StoppingReel0", nullptr}, {"StoppingReel1", nullptr},
        {"StoppingReel2", nullptr}, {"StoppingReel3", nullptr}, {"StoppingReel4", nullptr},
        {"StoppingReel", "ReelStop"}};
    // WinBig gets null, while the medium plus, mega and super wins get sounds under "wins.".
    // VezirUV and RezuvizEzidi add it to plainStops, which gives 6 + 4 = 10 entries; the two lists
    // have no role in common, so their order doesn't decide which entry counts.
    const std::vector<MechanicSpec::SoundRole> noBigWinSound{{"WinMediumPlus", "wins.MediumPlus"}, {"WinBig", nullptr},
        {"WinMega", "wins.Mega"}, {"WinSuper", "wins.Super"}};
    // Names the same three sounds as noBigWinSound, but with true as the third value, and has no
    // entry for WinBig, which therefore keeps its default. The two rows that use it,
    // ZivavAVavaDuvire and RirazuZizodEdazir, are also the only ones whose big win has the step
    // BigWinInLandscape instead of BigWin. Keep the sounds and that step in accord when changing
    // either.
    const std::vector<MechanicSpec::SoundRole> portraitWinSounds{
        {"WinMediumPlus", "wins.MediumPlus", true}, {"WinMega", "wins.Mega", true}, {"WinSuper", "wins.Super", true}};
    // Marks both task sequences of the spin handler, for a win and for no win, as having no hook.
    // Nine rows include it. DaduRazado does the opposite: after an entry for the whole spin
    // handler with Nothing, it lists these two names with Usual. A row should therefore not
    // combine this list with entries of its own for the same names, since operator+ would keep
    // both.
    const std::vector<MechanicSpec::Hook> unhookedSequences{
        {MechanicSpec::Part::SpinHandler, "createNoWinTaskSequence", NoHook},
        {MechanicSpec::Part::SpinHandler, "createWinTaskSequence", NoHook}};
    // Declares the usual form for two hooks of the room manager whose names end in ".after". The
    // four rows that include it, VezirUV, RezuvizEzidi, ZivavAVavaDuvire and DezEvavud, all list
    // the same five files. RirazuZizodEdazir has those files too, but sets no hooks at all, so the
    // list of files alone doesn't imply these entries.
    const std::vector<MechanicSpec::Hook> hooksAfterFiles{
        {MechanicSpec::Part::RoomManager, "getRoomPakUrls.after", Usual},
        {MechanicSpec::Part::RoomManager, "getRoomPostLoadPakUrls.after", Usual}};

    // An empty list isn't the same as a field left out: ".anyWin = {}" sets no steps, while
    // omitting it keeps the default. Nested settings work likewise: DaduRazado's spinSound changes
    // two values and keeps the default fade, whereas Vuzedivaza also sets 0.2. The win steps are
    // ordered lists, and machines differ in order as well as content. In hooks, an entry with a
    // null name stands before the named entries of the same part. A symbol in symbolsOffReels
    // needn't be in symbols: VezirUV has "W3" only in the former, ZivavAVavaDuvire in both.
    return {
        {
            .key = "VezirUV",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"S1", "Jackpot"}, kBlank,
                kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = plainStops + noBigWinSound,
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .namedSequences = {.nonCancellable = true},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "RezuvizEzidi",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W7", "Wild7"}, {"W77", "Wild77"}, kBlank,
                kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = plainStops + noBigWinSound,
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .namedSequences = {.nonCancellable = true},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "ZivavAVavaDuvire",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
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
            .namedSequences = {.nonCancellable = true},
            .hooks = unhookedSequences + hooksAfterFiles,
        },
        {
            .key = "RirazuZizodEdazir",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, kBlank, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"W20", "Wild20"}, kBooster},
            .symbolsOffReels = {"W2", "W3", "W20"},
            .sounds = plainStops + portraitWinSounds
                + std::vector<MechanicSpec::SoundRole>{{"Sound_NudgingAnimation", "NudgingAnimation"}},
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWinInLandscape, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .namedSequences = {.nonCancellable = true, .noWin = false, .win = false},
        },
        {
            .key = "ZuzodOvodi",
            .ownSymbols = {{"CHILI"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"W2", "Wild2"},
                {"W3", "Wild3"}, {"W5", "Wild5"}, {"CHILI", "Chili"}, kBlank, kBooster},
            .quickStopKey = {"W8", true},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .hooks = {{MechanicSpec::Part::RoomManager, "initSymbols", UsualTwice},
                {MechanicSpec::Part::RoomManager, "initAssetRoles", NoHook},
                {MechanicSpec::Part::RoomManager, "regularSpinHandler", NoHook},
                {MechanicSpec::Part::RoomManager, "createContestSlotRoomHelper", NoHook},
                {MechanicSpec::Part::RoomManager, "webSlotControlPanelType", NoHook},
                {MechanicSpec::Part::Sound, nullptr, NoHook},
                {MechanicSpec::Part::Reels, "isAnticipationFrameDisplayed", ObjectAlone}},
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
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, Own, BigWin, OwnEnd, ShowAmount},
            .hooks = {{MechanicSpec::Part::Sound, "init", NoHook}, {MechanicSpec::Part::Sound, "destroy", NoHook},
                {MechanicSpec::Part::Sound, "onWinSoundPlaybackStarting", ObjectAlone},
                {MechanicSpec::Part::Sound, "onReelStopping", ObjectAlone}},
        },
        {
            .key = "Dovuzir3ID",
            .ownSymbols = {{"S1_MINI"}, {"S1_MAJOR"}, {"S1_MEGA"}},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"S1", "Scatter"},
                {"S1_MINI", "Scatter"}, {"S1_MAJOR", "Scatter"}, {"S1_MEGA", "Scatter"}, kBlank, kBooster},
            .quickStopKey = {"S1"},
            .namedSequences = {.nonCancellable = true},
            .hooks = unhookedSequences
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Sound, "onGameSoundChangeRequest", NoHook},
                    {MechanicSpec::Part::Sound, "onReelStopping", ObjectAlone},
                    {MechanicSpec::Part::Sound, "onWinSoundPlaybackStarting", ObjectAlone},
                    {MechanicSpec::Part::Reels, "isAnticipationFrameDisplayed", ObjectAlone}},
        },
        {
            .key = "ZezireZErarOruzaz",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2"}, {"W3", "Wild3"},
                {"W5", "Wild5"}, {"W10", "Wild10"}, {"W20", "Wild20"}, kBlank, kBooster},
            .quickStopKey = {"W8", true},
            .specialStopSymbol = "W20",
            .hooks = unhookedSequences
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Context, nullptr, NoHook},
                    {MechanicSpec::Part::RoomManager, nullptr, NoHook}, {MechanicSpec::Part::Sound, nullptr, NoHook},
                    {MechanicSpec::Part::Reels, "isAnticipationFrameDisplayed", ObjectAlone}},
        },
        {
            .key = "DezEvavud",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
            .ownSymbols = {{"GEM"}},
            // The gem's colour completes the name of its clip.
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, {"P1"}, kBlank, kBooster, {"GEM", "GEM_"}},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = {{"StoppingReel3", nullptr}, {"StoppingReel4", nullptr},
                {"com.orvanta.dezevavud.sounds.wins.JackpotWinOnSymbols", "wins.JackpotWinOnSymbols"},
                {"FastTickup", "FastTickup"}},
            .hasOwnSoundManager = false,
            .quickStopKey = {"GEM", true},
            .specialStopSymbol = "GEM",
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, ShowAmount},
            .ticksUpQuickly = true,
            .namedSequences = {.nonCancellable = true},
            .hooks = unhookedSequences + hooksAfterFiles
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Reels, "isAnticipationFrameDisplayed",
                                                      ObjectAlone},
                    {MechanicSpec::Part::Reels, "clearAnticipationEffects", Usual, "ReelsManagerZozivoz"},
                    {MechanicSpec::Part::Reels, "createDefaultSlotReelView", Usual, "ReelsManagerZozivoz"}},
        },
        {
            .key = "Vevizoze3DA",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild1"}, {"W2", "Wild2"},
                {"W3", "Wild3"}, kBlank, kBooster},
            .sounds = oneStopSound
                + std::vector<MechanicSpec::SoundRole>{{"com.orvanta.vevizoze3da.sounds.DynamiteComplete",
                                                           "DynamiteComplete"},
                    {"DynamiteStick", "DynamiteStick"}},
            .reelsHaveOwnStopSounds = false,
            .anyWin = {},
            .cyclesPayoutsBeforeRespin = false,
            .hooks = unhookedSequences
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Sound, "onWinSoundPlaybackStarting",
                    ObjectAlone}},
        },
        {
            .key = "ZavuvUze",
            .symbols = {{"H1"}, {"H2"}, {"L1"}, {"L2"}, {"L3"}, {"W2", "Wild2"}, {"W3", "Wild3"}, {"W5", "Wild5"},
                {"W10", "Wild10"}, kBlank, kBooster},
            .sounds = oneStopSound + std::vector<MechanicSpec::SoundRole>{{"StickyWild", "StickyWild"}},
            .reelsHaveOwnStopSounds = false,
            .lowWin = {TickUp, WinSound, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, BigWin, ShowAmount},
            .cyclesPayoutsBeforeRespin = false,
            .hooks = unhookedSequences
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Sound, "onWinSoundPlaybackStarting",
                    ObjectAlone}},
        },
        {
            .key = "Zurezevur",
            .otherName = "Revezadir",
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"MYS", "Wild", false}, kBlank, kBooster},
            .sounds = {{"MysteryReveal", "MysteryReveal"}},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .hooks = {{MechanicSpec::Part::Sound, "init", NoHook},
                {MechanicSpec::Part::Sound, "onWinSoundPlaybackStarting", ObjectAlone}},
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
            .namedSequences = {.noWin = false, .win = false},
            .hooks = {{MechanicSpec::Part::Context, nullptr, NoHook},
                {MechanicSpec::Part::RoomManager, nullptr, NoHook}, {MechanicSpec::Part::Sound, nullptr, NoHook},
                {MechanicSpec::Part::SpinHandler, nullptr, NoHook},
                {MechanicSpec::Part::SpinHandler, "showDimmer", Usual},
                {MechanicSpec::Part::Reels, nullptr, RecordOfAll},
                {MechanicSpec::Part::Reels, "hasSwappableReels", Usual},
                {MechanicSpec::Part::Reels, "createDefaultSlotReelView", NoHook}},
        },
        {
            .key = "Deduv",
            .otherName = "Rurud",
            .symbols = {{"H1", nullptr, false}, {"H2", nullptr, false}, {"L1", nullptr, false}, {"L2", nullptr, false},
                {"L3", nullptr, false}, {"W1", "Wild", false}, {"X", "Empty", false}, kBooster},
            .sounds = noSpecialStops
                + std::vector<MechanicSpec::SoundRole>{{"WildMultiplierTick", "WildMultiplierTick"},
                    {"WildMultiplierStop", "WildMultiplierStop"}},
            .hasOwnSoundManager = false,
            .lowWin = {TickUp, WinSound, Dimmer, FrameAnimation, ShowcaseWithExtraTask},
            .mediumWin = {HijackSpinButton, WinSound, MessageAreaAnimation, TickUp, FrameAnimation, Dimmer,
                ShowcaseWithExtraTask},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, Dimmer, ShowAmount},
            .showsLinesOfPayouts = false,
            .hooks = unhookedSequences
                + std::vector<MechanicSpec::Hook>{{MechanicSpec::Part::Reels, nullptr, RecordOfAll},
                    {MechanicSpec::Part::Reels, "hasSwappableReels", Usual},
                    {MechanicSpec::Part::Reels, "createDefaultSlotReelView", NoHook}},
        },
        {
            .key = "DaduRazado",
            .files = {Main, Sounds, Symbols, GenericWin},
            .playsFreeSpins = false,
            .symbols = {{"H1"}, {"H2"}, {"M1"}, {"L1"}, {"L2"}, {"L3"}, {"L4"}, kBooster},
            .sounds = {{"Sound_ShowLedPanelIntro", "ShowLedPanelIntro"},
                {"Sound_PlayerProgressiveJackpotWin", "PlayerProgressiveJackpotWin"}},
            .spinSound = {.loops = false, .endsWithWinSound = false},
            .hasMechanicalReels = false,
            .lowWin = {TickUp, WinSound, Dimmer, FrameAnimation, Showcase},
            .mediumWin = {HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, Dimmer,
                FrameAnimation, Showcase},
            .bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, Dimmer, ShowAmount},
            .namedSequences = {.noWin = false, .win = false},
            .hooks = {{MechanicSpec::Part::Sound, "init", NoHook}, {MechanicSpec::Part::SpinHandler, nullptr, Nothing},
                {MechanicSpec::Part::SpinHandler, "createNoWinTaskSequence", Usual},
                {MechanicSpec::Part::SpinHandler, "createWinTaskSequence", Usual},
                {MechanicSpec::Part::SpinHandler, "pollForWinStarting", Usual},
                {MechanicSpec::Part::SpinHandler, "getWinScaleForDisablingSpinButton", ArgumentAlone},
                {MechanicSpec::Part::Reels, "findLastReelWithSpecialSound", ListOfObject},
                {MechanicSpec::Part::Reels, "isSpinHasAnticipation", ListOfObject},
                {MechanicSpec::Part::Reels, "firstAnticipationReel", RecordOfObject},
                {MechanicSpec::Part::Reels, "lastAnticipationReel", RecordOfObject},
                {MechanicSpec::Part::Reels, "isAnticipationFrameDisplayed", RecordOfObject},
                {MechanicSpec::Part::Reels, "performExtraAnticipationHighlight", RecordOfAll}},
        },
        {
            .key = "Vuzedivaza",
            .files = {Main, Sounds, GenericWin},
            .playsFreeSpins = false,
            .symbols = {{"H1"}, {"H2"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"W1", "Wild"}, {"Gift"}},
            .sounds = {{"StoppingReel0", "ReelStop"}, {"StoppingReel1", "ReelStop"}, {"StoppingReel2", "ReelStop"},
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
            .namedSequences = {.noWin = false, .win = false},
            .hooks = {{MechanicSpec::Part::Context, nullptr, NoHook},
                {MechanicSpec::Part::RoomManager, nullptr, NoHook}, {MechanicSpec::Part::Sound, nullptr, NoHook},
                {MechanicSpec::Part::SpinHandler, nullptr, NoHook}, {MechanicSpec::Part::Reels, nullptr, NoHook},
                {MechanicSpec::Part::Reels, "hasSwappableReels", Usual}},
        },
    };
}
