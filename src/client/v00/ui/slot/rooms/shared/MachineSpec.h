#pragma once

#include "runtime/Enum.h"
#include "v00/ui/slot/AssetRole.h"

class SymbolType;

// Describes one slot machine: a row in the table of all machines. Values that a row doesn't set have a default, which
// suits most classic machines.
//
// Each machine has classes of its own, such as SlotRoomManager<Name> and ReelsManager<Name>. If the program doesn't
// define such a class, it is created from a shared class, which behaves as the row says. A machine with special
// behaviour defines the class itself, extends the shared one, and passes it the row:
//
//     ReelsManagerZavidER() : MechanicSpecialStopsReelsManager(MachineSpec::named("ZavidER")) {}
//
// defineClasses() shows which shared class each of them is created from, and so which one to extend. There is an
// example in v00/ui/slot/README.md.
struct MachineSpec {
    // The name by which the server identifies the machine, in a room's "clientServiceName".
    const char* key;
    // The name of the machine's classes and of its art, if it isn't the key.
    const char* otherName = nullptr;
    // Whether the machine uses the art that its room names, instead of art of its own.
    bool sharesArt = false;
    // Whether the machine has the reels of a video machine instead of three mechanical ones.
    bool isVideo = false;

    // ---- Packages: its own, then the shared ones ----
    struct Package {
        const char* name;
        bool staysOffGpu = false;
    };
    std::vector<Package> packages = {{"main"}, {"sounds"}, {"symbols"}};
    std::vector<Package> sharedPackages = {
        {"non-freespins-slot-freespins-ended-popup", true}, {"generic-win-mechanic"}};
    // The purposes for which the machine has clips. The values are those of AssetRole.
    std::vector<const char*> roles = {AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
        AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame};
    bool keepsTitlesOnMobile = false, scalesBackground = true;

    // ---- Symbols ----
    // A symbol that only this machine has.
    struct OwnSymbol {
        const char* name;
        // The type of the symbol. Null stands for Feature.
        const Constant<SymbolType>* type = nullptr;
    };
    std::vector<OwnSymbol> ownSymbols = {};
    struct Symbol {
        const char* name;
        // The name of the symbol's clip. Null if it is the name of the symbol.
        const char* clip = nullptr;
        // Whether the reels can insert the symbol anywhere to fill a gap, whatever its art says.
        bool isPlain = true;
    };
    std::vector<Symbol> symbols = {};
    // The symbols that may be missing from the reel strips.
    std::vector<const char*> symbolsOffReels = {};

    // ---- Sounds ----
    struct SoundRole {
        // The purpose of the sound, such as "WinBig". A "#" in `role` and `linkage` stands for the numbers from 0 to
        // `count` - 1.
        const char* role;
        // The name of the recording. Null removes the role from the usual sounds.
        const char* linkage;
        int count = 1;
        bool inPortraitOnly = false;
    };
    // The machine's own sounds. They are added to the usual sounds, or replace those with the same role.
    std::vector<SoundRole> sounds = {};
    bool hasUsualSounds = true;
    // The beginning of the recordings' names. Null stands for the beginning of the names in the machine's art, followed
    // by "sounds.".
    const char* soundPrefix = nullptr;
    // Whether the machine has a class of its own for its sounds. If false, it uses
    // SoundManager_GenericMechanicNoFreeSpins.
    bool hasOwnSoundManager = true;
    struct SpinSound {
        double fadeOutSeconds = 0.3;
        bool loops = true;
        bool endsWithWinSound = true;
    } spinSound = {};

    // ---- Reels and their stops ----
    // Whether a machine with three reels shows them as mechanical reels. If false, it shows them like a video machine.
    bool hasMechanicalReels = true;
    // How many pixels the mask extends beyond the reels on each side; 0 for the usual margin.
    int maskMargin = 0;
    bool drawsLeftReelOnTop = false;
    // Whether there are two sets of reel strips, from which each spin chooses a strip for every reel.
    bool mixesStrips = false;
    // Whether each reel has a stop sound of its own. If false, all reels stop with the sound "StoppingReel".
    bool reelsHaveOwnStopSounds = true;
    struct KeySymbol {
        const char* symbol = nullptr;
        bool onCentreLine = false;
    };
    // When the player stops all reels early, only the last reel with this symbol makes a sound. If no symbol is set, it
    // is the last reel with a special stop sound.
    KeySymbol quickStopKey = {};
    // The first of three neighbouring reels whose stop sounds rise from reel to reel, as long as each reel shows the
    // special symbol. -1 if the machine has no such reels.
    int firstSpecialReel = -1;
    // The symbol that makes a reel special, so that it stops with a rising sound. If none is set, the machine's own
    // code decides which reels are special, and all cells of such a reel play their animation.
    KeySymbol specialStopKey = {"B1"};
    // The reels that spin longer in a spin with anticipation, to raise the suspense. If none are set, it is only the
    // last of the three special reels.
    struct Reels {
        int first = -1, last = -1;
    } anticipationReels = {};

    // ---- How wins are shown ----
    enum class Step {
        ShowDoubleUp,
        HijackSpinButton,
        DisableSpinButton,
        WinSound,
        TitleAnimation,
        MessageAreaAnimation,
        FrameAnimation,
        FrameIdle,
        Dimmer,
        TickUp,
        ShowAmount,
        Paylines,
        Showcase,
        ShowcaseWithExtraTask,
        BigWin,
        BigWinInLandscape,
        // Steps that the machine's own spin handler adds.
        Own,
        OwnEnd,
    };
    using enum Step;
    std::vector<Step> noWin = {};
    std::vector<Step> anyWin = {ShowDoubleUp};
    std::vector<Step> lowWin = {TickUp, WinSound, Showcase};
    std::vector<Step> mediumWin = {
        HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation, Showcase};
    std::vector<Step> bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, ShowAmount};
    bool ticksUpQuickly = false;
    bool showsLinesOfPayouts = true;
    // Whether payouts are shown repeatedly when a respin follows. If false, each is shown only once.
    bool cyclesPayoutsBeforeRespin = true;

    // ---- Free spins ----
    // Whether a machine without free spins of its own can play those that the server gives to the player.
    bool playsFreeSpins = true;
    struct FreeSpins {
        // A part of the names by which scripts find the task sequences of the free spins. Null if the sequences have no
        // names.
        const char* namedFor = nullptr;
        bool hasTriggerAnimation = true, hasRetriggerPanel = true;
        // If true, the result of a free spin isn't presented when a respin follows.
        bool skipsBeforeRespin = false;
        bool showcasesAfterBigWin = false, ticksDuringBigWin = false;
        bool hasSilentIntroduction = false;
        // If true, the music of the free spins fades in, and the amount won so far is shown from the start.
        bool beginsSoftly = false;
    };
    // The machine's own free spins, if it has any.
    std::optional<FreeSpins> freeSpins = {};

    // ---- What scripts can hear ----
    // The names by which scripts find the task sequences after a regular spin. Each is appended to the name of the
    // handler's class. Null if the sequence has no name.
    struct SequenceNames {
        const char* nonCancellable = nullptr;
        const char* noWin = ".createNoWinTaskSequence.tasks";
        const char* win = ".createWinTaskSequence.tasks";
    } sequenceNames = {};
    // Scripts can listen to the operations of the machine's classes. Each operation begins with the hook
    // "<class>.<operation>", which passes the object, or a list of the object and the arguments. `hooks` contains the
    // exceptions; if several apply to an operation, the last one counts.
    struct Hook {
        enum class Data {
            NoHook,
            Usual,
            UsualTwice,
            Nothing,
            ObjectAlone,
            ArgumentAlone,
            ListOfObject,
            // Listeners get a record that contains the object as "manager", and the operation's arguments as
            // "reelNumber" and "actions".
            RecordOfAll,
            RecordOfObject,
        };
        // The operation, such as "ReelsManager.computeActions", or "ReelsManager.*" for all operations of that class.
        const char* operation;
        Data data = Data::NoHook;
        // The name of the hook. Null if it is "<class>.<operation>".
        const char* name = nullptr;
    };
    std::vector<Hook> hooks = {};

    static constexpr const char* kPackage = "com.orvanta.client.v00.ui.slot.rooms.";
    Text name() const { return otherName ? otherName : key; }
    Text package() const { return kPackage + name().toLower(); }
    // Returns the full name of a clip or recording, which begins with the name of the machine's art, such as
    // "com.orvanta.fish.".
    Text linkage(const Text& name) const;
    // Creates those of the machine's classes that the program doesn't define.
    void defineClasses() const;
    // Returns the machine's class of a kind, such as "ReelsManager". Several machines can have the same class.
    const Class& classOf(const Text& kind) const;
    // Creates an object of the machine's class whose name ends with `end`. For a machine that uses the art of its room,
    // it is an object of the class `Usual`.
    template <class Usual, class T = Usual> Ref<T> create(const Text& end) const
    {
        return sharesArt ? Ref<T>(make<Usual>(*this))
                         : as<T>(Class::named(package() + "." + name() + end).newInstance());
    }

    // Throws an error if one of these classes has the name of a machine's own class, such as ReelsManager<Name>, but
    // there is no machine with this name. So nothing would ever use the class.
    static void refuseUnusedClasses(Class::List classes);

    static const std::vector<MachineSpec>& all();
    static const MachineSpec& named(std::string_view key);
};
