/*
 * Gives names to the text keys by which sounds are looked up, so that code doesn't repeat the
 * strings. The value is what counts, and it isn't always the same as the constant's name:
 * ScatterWin is "ScatterWinSound" and SpinSessionStarted is "SpinStarted". Two constants can also
 * share a value. The constants are plain character pointers, so they have to be compared as Text,
 * because == on two pointers compares addresses.
 */
#pragma once

#include "runtime/Runtime.h"

// The purposes for which a slot room plays sounds. A machine defines sounds for some of them. A role can have variants,
// numbered from 0: "SlotReelsSpin0", "SlotReelsSpin1".
class SlotSoundRole : public Object {
    CLASS()
public:
    // ---- Reels ----
    static constexpr const char* StoppingReel = "StoppingReel";
    // The variants 0 to 5 are spelled out here. Each value is the base name with the number added,
    // so "StoppingReel" followed by 3 gives the same key as StoppingReel3.
    static constexpr const char* StoppingReel0 = "StoppingReel0";
    static constexpr const char* StoppingReel1 = "StoppingReel1";
    static constexpr const char* StoppingReel2 = "StoppingReel2";
    static constexpr const char* StoppingReel3 = "StoppingReel3";
    static constexpr const char* StoppingReel4 = "StoppingReel4";
    static constexpr const char* StoppingReel5 = "StoppingReel5";
    static constexpr const char* StoppingSpecialReel = "StoppingSpecialReel";
    // Numbered in the same way as StoppingReel, but with keys of their own. A sound for
    // StoppingReel2 doesn't define one for StoppingSpecialReel2.
    static constexpr const char* StoppingSpecialReel0 = "StoppingSpecialReel0";
    static constexpr const char* StoppingSpecialReel1 = "StoppingSpecialReel1";
    static constexpr const char* StoppingSpecialReel2 = "StoppingSpecialReel2";
    static constexpr const char* StoppingSpecialReel3 = "StoppingSpecialReel3";
    static constexpr const char* StoppingSpecialReel4 = "StoppingSpecialReel4";
    static constexpr const char* StoppingSpecialReel5 = "StoppingSpecialReel5";
    // These seven are named after the notes of the scale, from Do to Si. They can't be reached by
    // adding a number to the base name, so code has to pick them by name.
    static constexpr const char* StoppingSpecialReelDo = "StoppingSpecialReelDo";
    static constexpr const char* StoppingSpecialReelRe = "StoppingSpecialReelRe";
    static constexpr const char* StoppingSpecialReelMi = "StoppingSpecialReelMi";
    static constexpr const char* StoppingSpecialReelFa = "StoppingSpecialReelFa";
    static constexpr const char* StoppingSpecialReelSo = "StoppingSpecialReelSo";
    static constexpr const char* StoppingSpecialReelLa = "StoppingSpecialReelLa";
    static constexpr const char* StoppingSpecialReelSi = "StoppingSpecialReelSi";
    // Separate from QuickStopClick, so the click and the stop of the reels can have different
    // sounds.
    static constexpr const char* ReelsStopOnQuickStop = "ReelsStopOnQuickStop";
    // Only the base name has a constant. Keys of variants such as "SlotReelsSpin1" are formed by
    // adding the number.
    static constexpr const char* SlotReelsSpin = "SlotReelsSpin";
    // Differs from SymbolFrameLabel::Anticipation, which names a frame and starts with "#".
    static constexpr const char* Anticipation = "Anticipation";

    // ---- Results and wins ----
    static constexpr const char* ScatterWin = "ScatterWinSound";
    static constexpr const char* NoWin = "NoWin";
    // The keys only tell the kinds of win apart. They carry no amounts, so the limits between them
    // can't be read from here.
    static constexpr const char* WinLow = "WinLow";
    static constexpr const char* WinMedium = "WinMedium";
    static constexpr const char* WinMediumPlus = "WinMediumPlus";
    static constexpr const char* WinBig = "WinBig";
    static constexpr const char* WinMega = "WinMega";
    static constexpr const char* WinSuper = "WinSuper";

    // ---- Controls and spin session ----
    static constexpr const char* SpinSessionStarted = "SpinStarted";
    static constexpr const char* SpinClick = "SpinClick";
    static constexpr const char* QuickStopClick = "QuickStopClick";
    static constexpr const char* BetUp = "BetUp";
    static constexpr const char* BetDown = "BetDown";
    static constexpr const char* LinesUp = "LinesUp";
    static constexpr const char* LinesDown = "LinesDown";
    // Has the same value as VanishAndCollapse below, so one sound serves both roles. Giving it a
    // value of its own would leave respins silent on machines that define only
    // "VanishAndCollapse".
    static constexpr const char* RespinStarted = "VanishAndCollapse";

    // ---- Free spins, bonus game and backgrounds ----
    static constexpr const char* FreeSpinsStartPopupShown = "FreeSpinsStartPopupShown";
    static constexpr const char* GameBackground = "GameBackground";
    static constexpr const char* FreeSpinsIntroduction = "FreeSpinsIntroduction";
    static constexpr const char* FreeSpinsOutroduction = "FreeSpinsOutroduction";
    static constexpr const char* FreeSpinsTransition = "FreeSpinsTransition";
    static constexpr const char* FreeSpinsStartPopupClick = "FreeSpinsStartPopupClick";
    static constexpr const char* FreeSpinsStartPopupOver = "FreeSpinsStartPopupOver";
    // The 2 is part of the name and not a variant number, which would stand at the end.
    static constexpr const char* FreeSpins2ExtraSpins = "FreeSpins2ExtraSpins";
    static constexpr const char* FreeSpinsBackground = "FreeSpinsBackground";
    static constexpr const char* FreeSpinsEndPopup = "FreeSpinsEndPopup";
    static constexpr const char* FreeSpinsTickupLoop = "FreeSpinsTickupLoop";
    static constexpr const char* FreeSpinsTickupEnd = "FreeSpinsTickupEnd";
    static constexpr const char* FreeSpinsExtraMultiplier = "FreeSpinsExtraMultiplier";
    static constexpr const char* JackpotPopup = "JackpotPopup";
    static constexpr const char* BonusGameBackground = "BonusGameBackground";

    // ---- Win presentation and features ----
    static constexpr const char* PaylineWinToggle = "PaylineWinToggle";
    static constexpr const char* WinFreeSpins = "WinFreeSpins";
    static constexpr const char* WinBonusGame = "WinBonusGame";
    static constexpr const char* LuckyBoxMouseOver = "LuckyBoxMouseOver";
    static constexpr const char* StoppingSymbolReel = "StoppingSymbolReel";
    // Starts with the whole key of StoppingSymbolReel. A search by prefix would therefore find
    // both, so keys have to be compared in full.
    static constexpr const char* StoppingSymbolReelAll = "StoppingSymbolReelAll";
    static constexpr const char* FreeSpinsBegin = "FreeSpinsBegin";
    static constexpr const char* ExpandingWild = "ExpandingWild";
    static constexpr const char* MysterySymbolReplacing = "MysterySymbolReplacing";
    // Code that receives this key can't tell whether RespinStarted was meant, as both are the same
    // text.
    static constexpr const char* VanishAndCollapse = "VanishAndCollapse";
    static constexpr const char* FastPlayClickToChoose = "FastPlayClickToChoose";
    static constexpr const char* FastPlayClickToUnchoose = "FastPlayClickToUnchoose";
    // The value is shorter than the constant's name, and sounds have to be defined as
    // "AutoSpinClick". It is also the beginning of the next key.
    static constexpr const char* AutoSpinClickToChooseOrOpen = "AutoSpinClick";
    static constexpr const char* AutoSpinClickToClose = "AutoSpinClickToClose";
    // A key of its own beside FreeSpinsTransition, so the two transitions can sound different.
    static constexpr const char* FreeSpinsEndTransition = "FreeSpinsEndTransition";
    static constexpr const char* FullReelWin = "FullReelWin";
    static constexpr const char* FreeSpinRetrigger = "FreeSpinRetrigger";
    static constexpr const char* WildOnPayout = "WildOnPayout";
    static constexpr const char* High1OnPayout = "High1OnPayout";
    static constexpr const char* SkipWinIntro = "SkipWinIntro";
    static constexpr const char* FiveOfAKind = "FiveOfAKind";
    static constexpr const char* SinglePayline = "SinglePayline";
    // The 10 and the 20 belong to the names. Variant 0 of this role would be
    // "GroupingPaylines100".
    static constexpr const char* GroupingPaylines10 = "GroupingPaylines10";
    static constexpr const char* GroupingPaylines20 = "GroupingPaylines20";
    static constexpr const char* ClosingGenericWinAnimation = "ClosingGenericWinAnimation";
    static constexpr const char* FastTickup = "FastTickup";
    static constexpr const char* SlotMessageAreaTickupLoop = "SlotMessageAreaTickupLoop";
    static constexpr const char* SlotMessageAreaTickupEnd = "SlotMessageAreaTickupEnd";
    static constexpr const char* BuddyNineSymbolsOnReels = "BuddyNineSymbolsOnReels";
};
