#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

using enum MechanicSpec::File;
using enum MechanicSpec::Step;
using enum MechanicSpec::Hook::Data;
using Part = MechanicSpec::Part;

static constexpr MechanicSpec::Symbol kBlank{"X", "Empty"}, kBooster{"SMB", "MatchBoosterReelSymbol", false};

const std::vector<MechanicSpec>& MechanicSpec::all()
{
    static const auto& machines = *new std::vector<MechanicSpec>{
        {
            .key = "VezirUV",
            .files = {Main, Sounds, Symbols, GenericWin, FreeSpinsEnded},
            .symbols = {{"H1"}, {"H2"}, {"H3"}, {"M1"}, {"M2"}, {"L1"}, {"L2"}, {"L3"}, {"S1", "Jackpot"}, kBlank,
                kBooster},
            .symbolsOffReels = {"W3", "W5", "W10", "W50"},
            .sounds = {{"WinMediumPlus", "wins.MediumPlus"}, {"WinBig", nullptr}, {"WinMega", "wins.Mega"},
                {"WinSuper", "wins.Super"}, {"StoppingReel3", nullptr}, {"StoppingReel4", nullptr},
                {"StoppingSpecialReelDo", nullptr}, {"StoppingSpecialReelRe", nullptr},
                {"StoppingSpecialReelMi", nullptr}, {"FastTickup", "FastTickup"}},
            .hasOwnSoundManager = false,
            .quickStopKey = {"B1"},
            .lowWin = {HijackSpinButton, TickUp, WinSound, Showcase},
            .bigWin = {DisableSpinButton, WinSound, BigWin, FrameAnimation, ShowAmount},
            .ticksUpQuickly = true,
            .namedSequences = {.nonCancellable = true},
            .hooks = {{Part::SpinHandler, "createNoWinTaskSequence", NoHook},
                {Part::SpinHandler, "createWinTaskSequence", NoHook},
                {Part::RoomManager, "getRoomPakUrls.after", Usual},
                {Part::RoomManager, "getRoomPostLoadPakUrls.after", Usual}},
        },
    };
    return machines;
}

const MechanicSpec* MechanicSpec::find(const Text& key)
{
    for (auto& machine : all())
        if (key == machine.key)
            return &machine;
    return nullptr;
}
