#pragma once

#include "common/utils/AspectHooks.h"

class MachineRoom;

// A machine that has free spins of its own, as far as values tell it. The classes beside this file play it by these
// values; where it does something of its own, it has a subclass of one of them in its folder, named for its key.
struct FreeSpinsMachine {
    struct Symbol {
        const char* name;
        // Behind the machine's prefix; the name, when it is null.
        const char* clip = nullptr;
        bool isVisuallyPlain = false;
    };
    struct Package {
        const char* name;
        bool staysOffGpu = false;
    };
    // "ReelsManager.computeActions", or "ReelsManager.*": its hook has that whole name, or there is none.
    struct OddHook {
        const char* operation;
        const char* name = nullptr;
    };
    // Whose column of the table of sounds it has.
    enum Sounds {
        Buffalo = 1,
        Derby = 2,
        Diamonds = 4,
        Fire = 8,
        Fish = 16,
        Gladiator = 32,
        Jungle = 64,
        Kites = 128,
        Crazy = 256
    };

    // In the catalogue, and in the names of its classes and hooks.
    Text key;
    Ref<MachineRoom> (*room)();
    // Three turning drums, as against a video machine.
    bool isMechanic = false;

    // ---- Its art ----
    // It is that of its room's asset name, and what it shows is not named for it either.
    bool sharesArt = false;
    std::vector<Package> packages;
    std::vector<const char*> sharedPackages;
    std::vector<Symbol> symbols;
    // Those of AssetRole that it has clips for.
    std::vector<const char*> roles;
    Sounds sounds;
    bool keepsTitlesOnMobile = false, scalesBackground = false;

    // ---- Its reels ----
    // 0 for the usual one.
    int maskMargin = 0;
    bool drawsLeftReelOnTop = false;
    // Each spin runs on a new mix of two sets of strips.
    bool mixesStrips = false;
    // Each reel has a stop sound of its own.
    bool numbersStopSounds = false;
    // Where the three reels begin that stop with "Do", "Re" and "Mi" while each has the special symbol; -1 for none.
    int firstSpecialReel = -1;
    // These take longer in a spin with anticipation.
    int firstAnticipationReel = -1, lastAnticipationReel = -1;
    // The beginning of the name of the symbol whose last reel is heard in a quick stop. Without one, it is the last
    // reel with a special sound.
    const char* quickStopSymbol = nullptr;

    // ---- Its wins ----
    bool presentsPaylines = true, animatesFrame = true;
    // Of the sequences after a regular spin, behind "RegularSpinHandler" and the key; null for no name.
    const char *nonCancellableName = nullptr, *noWinName = nullptr, *winName = nullptr;

    // ---- Its free spins ----
    // In the names of their sequences for a win and for none; null for no names.
    const char* freeSpinsNamedFor = nullptr;
    bool hasTriggerAnimation = true, hasRetriggerPanel = true;
    // One that is followed by a respin is not presented.
    bool skipsBeforeRespin = false;
    bool showcasesAfterBigWin = false, ticksDuringBigWin = false;
    bool hasSilentIntroduction = false;
    // Their music fades in, and their win so far shows from the start.
    bool beginsSoftly = false;

    std::vector<OddHook> oddHooks;

    // "com.orvanta.fish." and the name.
    Text linkage(const Text& name) const;
    Text package() const { return "com.orvanta.client.v00.ui.slot.rooms." + key.toLower(); }
    // One of its classes, by what stands before and behind the key in the name.
    const Class& classNamed(const Text& before, const Text& behind = "") const;
    // What it shows: the class of its key and that ending, else the usual one for a video machine.
    template <class Usual, class T = Usual> Ref<T> create(const char* behind) const
    {
        return sharesArt ? Ref<T>(make<Usual>(*this)) : as<T>(classNamed("", behind).newInstance());
    }
    // Makes those of its classes that it has no code for, and answers that of its room's context. The row must be there
    // for good.
    const Class& define() const;
    void putSounds() const;

    static const FreeSpinsMachine& named(std::string_view key);
    // The nine of today.
    static const std::vector<FreeSpinsMachine>& current();
};

// Finds the hooks of one class of a machine by operation. Their names consist of the kind of class, the machine's key,
// "." and the operation.
//
//     if (notifyAspect(hook("onSpinStarting"), this))
//         return;
class MachineHooks {
public:
    MachineHooks(const char* kind, const FreeSpinsMachine& machine)
        : _kind(kind), _machine(&machine), _hasListeners(&aspects::anyBeginsWith(kind))
    {
    }
    AspectHook operator()(const char* operation) const { return *_hasListeners ? find(operation) : AspectHook(); }

private:
    AspectHook find(const char* operation) const;

    const char* _kind;
    const FreeSpinsMachine* _machine;
    const bool* _hasListeners;
};
