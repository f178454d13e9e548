#pragma once

#include "runtime/Enum.h"

class SymbolType;

// A classic machine of three reels, as a row of values (MechanicMachines.cpp). What a row leaves out is as most of them
// have it.
//
// A machine has six classes: SlotRoomContext<Name>, SlotRoomManager<Name>, ReelsManager<Name>,
// RegularSpinHandler<Name>, SoundManager<Name> and <Name>Room. Each is made from the row, unless the program has a
// class of that name. Such a one extends the Mechanic... class of its kind, and adds what that machine alone does:
//
//     ReelsManagerZavidER() : MechanicSpecialStopsReelsManager(*MechanicSpec::find("ZavidER")) {}
struct MechanicSpec {
    enum class Part { Context, RoomManager, Reels, SpinHandler, Sound, Room };

    // Its name in the catalogue, and that of its classes and art where it differs.
    const char* key;
    const char* otherName = nullptr;
    // Its art is that of its room's asset name.
    bool sharesArt = false;

    // ---- Packages: its own, then the shared ones ----
    enum class File { Main, Sounds, Symbols, FreeSpinsEnded, GenericWin };
    std::vector<File> files = {File::Main, File::Sounds, File::Symbols, File::FreeSpinsEnded, File::GenericWin};
    // Whether it can play those that the server gives.
    bool playsFreeSpins = true;

    // ---- Symbols ----
    struct OwnSymbol {
        const char* name;
        // A feature without one.
        const Constant<SymbolType>* type = nullptr;
    };
    std::vector<OwnSymbol> ownSymbols = {};
    struct Symbol {
        const char* name;
        // Behind the linkage prefix; as the name without one.
        const char* clip = nullptr;
        // Whether it serves as a filler, whatever its art says.
        bool isPlain = true;
    };
    std::vector<Symbol> symbols = {};
    // They may be missing from the strips.
    std::vector<const char*> symbolsOffReels = {};

    // ---- Sounds ----
    struct SoundRole {
        const char* role;
        // Behind the linkage prefix and "sounds."; null takes the role away.
        const char* linkage;
        bool inPortraitOnly = false;
    };
    // Laid over the usual ones; without those it has only these and its spin sounds.
    std::vector<SoundRole> sounds = {};
    bool hasUsualSounds = true;
    // Else it has SoundManager_GenericMechanicNoFreeSpins.
    bool hasOwnSoundManager = true;
    struct SpinSound {
        double fadeOutSeconds = 0.3;
        bool loops = true;
        bool endsWithWinSound = true;
    } spinSound = {};

    // ---- Stops ----
    bool hasMechanicalReels = true;
    // Else all have the role "StoppingReel".
    bool reelsHaveOwnStopSounds = true;
    // After a quick stop only the last reel with this symbol is heard, if it shows.
    struct QuickStopKey {
        const char* symbol = nullptr;
        bool onCentreLine = false;
    } quickStopKey = {};
    // Lined up on the centre line from the left, it brings rising stop sounds and anticipation.
    const char* specialStopSymbol = nullptr;

    // ---- The show of a win ----
    enum class Step {
        ShowDoubleUp,
        HijackSpinButton,
        DisableSpinButton,
        WinSound,
        TitleAnimation,
        MessageAreaAnimation,
        FrameAnimation,
        Dimmer,
        TickUp,
        ShowAmount,
        Showcase,
        ShowcaseWithExtraTask,
        BigWin,
        BigWinInLandscape,
        // For the machine's own spin handler to fill.
        Own,
        OwnEnd,
    };
    using enum Step;
    std::vector<Step> anyWin = {ShowDoubleUp};
    std::vector<Step> lowWin = {TickUp, WinSound, Showcase};
    std::vector<Step> mediumWin = {
        HijackSpinButton, WinSound, TitleAnimation, MessageAreaAnimation, TickUp, FrameAnimation, Showcase};
    std::vector<Step> bigWin = {DisableSpinButton, WinSound, FrameAnimation, BigWin, ShowAmount};
    bool ticksUpQuickly = false;
    bool showsLinesOfPayouts = true;
    // Else each is shown once when a respin follows.
    bool cyclesPayoutsBeforeRespin = true;

    // ---- What scripts can hear ----
    // Which of its task sequences have names.
    struct NamedSequences {
        bool nonCancellable = false, noWin = true, win = true;
    } namedSequences = {};
    // Each operation begins with the hook "<class>.<operation>", which carries the object, or a list of it and the
    // arguments. These are the exceptions; the last one that fits holds.
    struct Hook {
        enum class Data {
            Usual,
            UsualTwice,
            NoHook,
            Nothing,
            ObjectAlone,
            ArgumentAlone,
            ListOfObject,
            // Of "manager", and the arguments as "reelNumber" and "actions".
            RecordOfAll,
            RecordOfObject,
        };
        Part part;
        // Null is all.
        const char* operation;
        Data data;
        const char* otherClassName = nullptr;
    };
    std::vector<Hook> hooks = {};

    Text name() const { return otherName ? otherName : key; }
    // "com.orvanta.veziruv."
    Text linkagePrefix() const;
    const Class& classOf(Part part) const;
    // From then on all of them are found by name.
    void defineClasses() const;

    static const std::vector<MechanicSpec>& all();
    // Null for a machine of another kind.
    static const MechanicSpec* find(const Text& key);
};
