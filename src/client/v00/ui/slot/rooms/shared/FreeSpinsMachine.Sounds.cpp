/*
 * Registers with the slot sound player the sounds of one machine that has free spins. A table
 * pairs the role by which code asks for a sound with the path behind the machine's prefix, and a
 * bit mask in each row tells which machines it is for. putSounds walks the table from top to
 * bottom, takes the rows that share the machine's bit and hands role and full path to the player.
 * The order of the rows matters, as a later one overrules an earlier one of the same role. Two
 * sound dictionaries from the machine's art follow the table.
 */
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"

#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

using enum FreeSpinsMachine::Sounds;

// Each machine is one bit, so that a row can name a group by a sum: kVideo is 1 + 2 + 4 + 16 + 32
// + 128 = 183, and kDrums is 8 + 64 = 72.
constexpr int kDrums = Fire | Jungle, kVideo = Buffalo | Derby | Diamonds | Fish | Gladiator | Kites;
// Crazy is not in kAll, which is 255 while Crazy is 256. A row for both has to say kAll | Crazy,
// and a plain kAll row passes Crazy by.
constexpr int kAll = kDrums | kVideo, kPandas = Buffalo | Derby | Gladiator;

// Gives a sound to a set of machines under one role. A group can be narrowed by a mask, as in kAll
// & ~Kites, or overruled by a row further down: Kites first takes "main.Background" for
// GameBackground and then "Background" from the next row.
struct MachineSound {
    // A "#" in either stands for each number below the count.
    const char *role, *path;
    // Bits of FreeSpinsMachine::Sounds.
    int machines;
    // The numbers run from 0 to count - 1, so 5 gives StoppingReel0 to StoppingReel4. That is why
    // Diamonds gets StoppingReel5 from a row of its own.
    int count = 1;
};

// Of two rows with one role, a machine has the later.
constexpr MachineSound kSounds[] = {
    {"GameBackground", "main.Background", kAll},
    {"GameBackground", "Background", Kites},
    {"FreeSpinsIntroduction", "scatter.Introduction", kAll},
    {"FreeSpinsBackground", "scatter.Background", kAll},
    {"FreeSpinsTickupLoop", "scatter.TickupLoop", kAll},
    {"FreeSpinsTickupEnd", "scatter.TickupEnd", kAll},
    {"FreeSpinsEndPopup", "scatter.ScatterEndPopup", kAll},
    {"FreeSpinsEndTransition", "scatter.FreeSpinsEndTransition", kAll & ~Kites},
    {"FreeSpinRetrigger", "scatter.FreeSpinsSymbolAnimationOnReels", kVideo & ~Kites},
    {"Sound_FreeSpinsSymbolAnimationOnReels", "scatter.FreeSpinsSymbolAnimationOnReels", kAll & ~Jungle},
    {"FreeSpinsStartPopupShown", "scatter.FreeSpinsStartPopupShown", Buffalo | Derby},
    {"Sound_FreeSpinsPopupShown", "scatter.FreeSpinsPopupShown", Diamonds | Fish},
    {"FreeSpinsTransition", "scatter.FreeSpinsTransition", Fish},
    {"FreeSpinsTransition", "FreeSpinsTransition", Kites},
    {"FreeSpinsTransitionLoop", "scatter.FreeSpinsTransitionLoop", Fish},
    {"FreeSpinsStartPopupClick", "freespins.StartButtonClick", kPandas},
    {"FreeSpinsStartPopupClick", "SpinClick", Diamonds | kDrums},
    {"FreeSpinsStartPopupClick", "FreeSpinsStartPopupClick", Fish | Kites},
    {"FreeSpinsStartPopupOver", "freespins.StartButtonOver", kPandas},
    {"FreeSpinsStartPopupOver", "FreeSpinsStartPopupOver", Diamonds | Fish | Kites},
    {"FreeSpinsStartPopupOver", "FreSpinsStartPopupOver", kDrums},
    {"Sound_BuffaloFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick", Buffalo},
    {"Sound_DerbyFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick", Derby},
    {"Sound_DiamondStrikeDeluxeFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick", Diamonds},
    {"Sound_GladiatorFreeSpinsButtonClick", "scatter.FreeSpinsButtonClick", Gladiator},
    {"Sound_FreeSpinsPanelStartButtonClick", "freespins.PanelStartButtonClick", Buffalo},
    {"Sound_FreeSpinsPanelStartButtonOver", "freespins.PanelStartButtonOver", Buffalo},

    {"SlotReelsSpin#", "SlotReelsSpin#", kAll, 16},
    {"SpinClick", "SpinClick", kAll | Crazy},
    {"QuickStopClick", "QuickStopClick", kAll | Crazy},
    {"BetUp", "BetUp", kAll | Crazy},
    {"BetDown", "BetDown", kAll | Crazy},
    {"FastPlayClickToChoose", "BetUp", kAll | Crazy},
    {"FastPlayClickToUnchoose", "BetDown", kAll | Crazy},
    {"AutoSpinClick", "BetUp", kAll | Crazy},
    {"AutoSpinClickToClose", "BetDown", kAll | Crazy},
    {"Anticipation", "Anticipation", kAll | Crazy},

    {"StoppingReel", "ReelStop", (kAll & ~Diamonds) | Crazy},
    {"StoppingReel#", "ReelStop", kVideo, 5},
    {"StoppingReel5", "ReelStop", Diamonds},
    {"StoppingReel_FreeSpins", "ReelStop", kPandas | Fish},
    {"StoppingReel#_FreeSpins", "ReelStop", kPandas | Fish, 5},
    {"StoppingReel_FreeSpins", "ReelStop_FreeSpins", Kites},
    {"StoppingReel#_FreeSpins", "ReelStop_FreeSpins", Kites, 5},
    {"ReelsStopOnQuickStop", "ReelStop", kVideo},
    {"ReelsStopOnQuickStop", "ReelsStopOnQuickStop", kDrums | Crazy},
    {"StoppingSpecialReelDo", "ReelStopSpecialDo", kAll},
    {"StoppingSpecialReelRe", "ReelStopSpecialRe", kAll & ~Kites},
    {"StoppingSpecialReelMi", "ReelStopSpecialMi", kAll},
    {"StoppingSpecialReelFa", "ReelStopSpecialFa", Diamonds},
    {"StoppingSpecialReelSo", "ReelStopSpecialSo", Diamonds},

    {"WinLow", "wins.Low", kAll},
    {"WinMedium", "wins.Medium", kAll},
    {"WinMediumPlus", "wins.MediumPlus", kVideo},
    {"WinMediumPlus", "wins.Medium", kDrums},
    {"WinBig", "wins.Big", kDrums},
    {"WinMega", "wins.Big", kDrums},
    {"WinSuper", "wins.Big", kDrums},
    {"WildOnPayout", "WildOnPayout", Diamonds},
    {"BuffaloWinSound", "BuffaloWinSound", Buffalo},
    {"Sound_ShowExtraFreeSpins#", "scatter.ShowExtraFreeSpins", Fish, 3},
    {"Sound_ExtraSpinsStopped", "scatter.ExtraSpinsStopped", Fish},
    {"Sound_WildFloating#", "FloatingWild", Fish, 5},

    {"GameBackground", "Ambient", Crazy},
    {"FreeSpinsBackground", "FreeSpinsAmbient", Crazy},
    {"SlotReelsSpin", "ReelsSpin", Crazy},
    {"StoppingSpecialReel", "SpecialReelStop", Crazy},
    {"Sound_SideReelSpin", "SideReelSpin", Crazy},
    {"Sound_GuaranteedWinRespin", "GuaranteedWinRespin", Crazy},
    {"Sound_SecondChance", "SecondChance", Crazy},
    {"Sound_OneCat", "OneCatStopped", Crazy},
    {"Sound_TwoCats", "TwoCatsStopped", Crazy},
    {"WinLow", "Low", Crazy},
    {"WinMedium", "Medium", Crazy},
    {"WinMediumPlus", "Medium", Crazy},
    {"WinBig", "Big", Crazy},
    {"WinMega", "Big", Crazy},
    {"WinSuper", "Big", Crazy},
    {"Sound_FreeSpinsTransition", "FreeSpinsTransition", Crazy},
    {"FreeSpinsTickupLoop", "FreeSpinsTickupLoop", Crazy},
    {"FreeSpinsTickupEnd", "FreeSpinsTickupEnd", Crazy},
    {"FreeSpinRetrigger", "FreeSpinsRetrigger", Crazy},
};

// Puts the number in place of the first "#" and leaves a text without one as it is.
// "StoppingReel#_FreeSpins" with 2 becomes "StoppingReel2_FreeSpins", while its path "ReelStop"
// stays the same, so that five roles share one sound.
static Text numbered(std::string text, int number)
{
    if (size_t at = text.find('#'); at != text.npos)
        text.replace(at, 1, std::to_string(number));
    return text;
}

void FreeSpinsMachine::putSounds() const
{
    auto player = SlotSoundPlayer::instance();
    // For Fish a path "ReelStop" becomes "com.orvanta.fish.sounds.ReelStop"; for Crazy "ReelsSpin"
    // becomes "CrazySlotSound_ReelsSpin".
    Text prefix = sounds == Crazy ? "CrazySlotSound_" : linkage("sounds.");
    for (auto& [role, path, machines, count] : kSounds) {
        if (!(machines & sounds))
            continue;
        // A row without a count runs once with number 0, which changes nothing because it has no
        // "#".
        for (int number = 0; number < count; ++number)
            player->putSound(numbered(role, number), prefix + numbered(path, number));
        // A video machine has one row of this role, so this happens once, at this point of the
        // order: rows further down, such as WildOnPayout, are put after the generic sounds. The
        // table has rows for WinBig, WinMega and WinSuper just for the mechanical machines.
        if (!isMechanic && std::string_view(role) == "WinMediumPlus")
            GenericBigWinAnimationTask222::putGenericSounds();
    }
    // The dictionaries go by the linkage prefix for Crazy as well, although its single sounds
    // don't.
    player->updateFromSoundDictionary(linkage("sounds.SoundDictionary"));
    player->updateFromSoundDictionary(linkage("sounds.SoundDictionary2"));
}
