#pragma once

#include "runtime/Enum.h"
#include "v00/ui/slot/AssetRole.h"

class SymbolType;

// A slot machine, as a row of values. What a row leaves out is as most of the classic machines have it.
//
// A machine has classes named for it, such as SlotRoomManager<Name> and ReelsManager<Name>. Each is made from the row,
// unless the program has a class of that name. Such a class extends the shared one of its kind, and adds what only this
// machine does:
//
//     ReelsManagerZavidER() : MechanicSpecialStopsReelsManager(MachineSpec::named("ZavidER")) {}
struct MachineSpec {
    // The server names it as a room's "clientServiceName".
    const char* key;
    // The name of its classes and its art, where that isn't the key.
    const char* otherName = nullptr;
    // Uses the art that its room names.
    bool sharesArt = false;
    // Has the reels of a video machine instead of three mechanical ones.
    bool isVideo = false;

    // ---- Packages: its own, then the shared ones ----
    struct Package {
        const char* name;
        bool staysOffGpu = false;
    };
    std::vector<Package> packages = {{"main"}, {"sounds"}, {"symbols"}};
    std::vector<Package> sharedPackages = {
        {"non-freespins-slot-freespins-ended-popup", true}, {"generic-win-mechanic"}};
    // The values of AssetRole that it has clips for.
    std::vector<const char*> roles = {AssetRole::PayTablePopup, AssetRole::FreeSpinsStartPopup,
        AssetRole::FreeSpinsEndPopup, AssetRole::WinningSymbolFrame, AssetRole::BonusAnticipationReelFrame};
    bool keepsTitlesOnMobile = false, scalesBackground = true;

    // ---- Symbols ----
    // Symbols that only this machine knows.
    struct OwnSymbol {
        const char* name;
        // The type is Feature if none is given.
        const Constant<SymbolType>* type = nullptr;
    };
    std::vector<OwnSymbol> ownSymbols = {};
    struct Symbol {
        const char* name;
        // The clip's name, if it isn't the symbol's.
        const char* clip = nullptr;
        // Can stand anywhere as a filler, whatever its art says.
        bool isPlain = true;
    };
    std::vector<Symbol> symbols = {};
    // Symbols that the strips needn't have.
    std::vector<const char*> symbolsOffReels = {};

    // ---- Sounds ----
    struct SoundRole {
        // A "#" in the role and the name stands for the numbers from 0 to count - 1.
        const char* role;
        // The recording's name; null removes the role.
        const char* linkage;
        int count = 1;
        bool inPortraitOnly = false;
    };
    // Added to the usual sounds, or replacing them.
    std::vector<SoundRole> sounds = {};
    bool hasUsualSounds = true;
    // The beginning of the recordings' names, if it isn't the one of the art and "sounds.".
    const char* soundPrefix = nullptr;
    // Otherwise it uses SoundManager_GenericMechanicNoFreeSpins.
    bool hasOwnSoundManager = true;
    struct SpinSound {
        double fadeOutSeconds = 0.3;
        bool loops = true;
        bool endsWithWinSound = true;
    } spinSound = {};

    // ---- Reels and their stops ----
    // Some machines with three reels show them like a video machine.
    bool hasMechanicalReels = true;
    // How many pixels the mask extends beyond the reels on each side; 0 for the usual margin.
    int maskMargin = 0;
    bool drawsLeftReelOnTop = false;
    // Each spin runs on a new mix of two sets of strips.
    bool mixesStrips = false;
    // Otherwise all reels stop with the role "StoppingReel".
    bool reelsHaveOwnStopSounds = true;
    struct KeySymbol {
        const char* symbol = nullptr;
        bool onCentreLine = false;
    };
    // In a quick stop, only the last reel with this symbol makes a sound. Without such a symbol in the row, it's the
    // last reel with a special stop sound.
    KeySymbol quickStopKey = {};
    // The first of the three reels whose stop sounds rise while each has the special symbol; -1 if there are none.
    int firstSpecialReel = -1;
    // The special symbol. If the row has none, the machine's own code decides which reels are special, and all their
    // cells play.
    KeySymbol specialStopKey = {"B1"};
    // The reels that stop later in a spin with anticipation. If the row names none, only the last of the three special
    // reels does.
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
    // Otherwise each payout is shown once if a respin follows.
    bool cyclesPayoutsBeforeRespin = true;

    // ---- Free spins ----
    // Can play free spins that the server gives, although it has none of its own.
    bool playsFreeSpins = true;
    struct FreeSpins {
        // Part of the names of the task sequences; null if they have no names.
        const char* namedFor = nullptr;
        bool hasTriggerAnimation = true, hasRetriggerPanel = true;
        // A free spin that is followed by a respin isn't presented.
        bool skipsBeforeRespin = false;
        bool showcasesAfterBigWin = false, ticksDuringBigWin = false;
        bool hasSilentIntroduction = false;
        // The music fades in, and the amount won so far is shown from the start.
        bool beginsSoftly = false;
    };
    // Free spins of its own.
    std::optional<FreeSpins> freeSpins = {};

    // ---- What scripts can hear ----
    // The names of the task sequences after a regular spin, which follow the class name. Null is no name.
    struct SequenceNames {
        const char* nonCancellable = nullptr;
        const char* noWin = ".createNoWinTaskSequence.tasks";
        const char* win = ".createWinTaskSequence.tasks";
    } sequenceNames = {};
    // Each operation begins with the hook "<class>.<operation>", which passes the object, or a list of the object and
    // the arguments. These are the exceptions; if several apply, the last one counts.
    struct Hook {
        enum class Data {
            NoHook,
            Usual,
            UsualTwice,
            Nothing,
            ObjectAlone,
            ArgumentAlone,
            ListOfObject,
            // A record of "manager", and of the arguments as "reelNumber" and "actions".
            RecordOfAll,
            RecordOfObject,
        };
        // "ReelsManager.computeActions", or "ReelsManager.*" for all operations of that class.
        const char* operation;
        Data data = Data::NoHook;
        // The hook's name, if it isn't the usual one.
        const char* name = nullptr;
    };
    std::vector<Hook> hooks = {};

    Text name() const { return otherName ? otherName : key; }
    Text package() const { return "com.orvanta.client.v00.ui.slot.rooms." + name().toLower(); }
    // Returns the full name of a clip or recording: "com.orvanta.fish." and the name.
    Text linkage(const Text& name) const;
    // Makes those of its classes that the program doesn't have.
    void defineClasses() const;
    // Returns its class of a kind, such as "ReelsManager". Machines can share it.
    const Class& classOf(const Text& kind) const;
    // Creates an object of the class that is named for the machine and ends in those words.
    template <class Usual, class T = Usual> Ref<T> create(const Text& end) const
    {
        return sharesArt ? Ref<T>(make<Usual>(*this))
                         : as<T>(Class::named(package() + "." + name() + end).newInstance());
    }

    static const std::vector<MachineSpec>& all();
    static const MachineSpec& named(std::string_view key);
};
