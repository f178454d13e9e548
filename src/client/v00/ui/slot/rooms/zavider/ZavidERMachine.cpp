/*
 * Adds a centre-line jackpot, thunder and background music to a chili machine. The steps of a win
 * sequence start and end the thunder, and a new spin or a stopped sequence ends it too; the flag
 * _bigWinThunder lets one start lead to one ending. The room holds the clip, and the spin handler
 * finds it through MechanicRoom::instance, so the room's init must have run. The music stops for
 * anticipation and for win sounds, and comes back through playBackgroundSound. Where a method has
 * a hook, it asks notifyAspect first and does its own work only if the hook doesn't replace it.
 */
#include "v00/ui/slot/rooms/zavider/ZavidERMachine.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr double kMusicFadeSeconds = 0.5;
// Of the sound of a win, after which the music is back.
static constexpr double kMusicPausePart = 0.9;

static Ref<SymbolId> jackpotSymbol() { return SymbolId::getByName("JACKPOT"); }

// A null result counts as no jackpot, so callers may ask before there is a spin result.
static bool hasWonJackpot(const Ref<SpinResult>& result)
{
    return result && result->getGenericSpinResultFeature("JackpotWon");
}

static Ref<RaraClip> thunder() { return as<ZavidERRoom>(MechanicRoom::instance)->thunderLayer; }

void ZavidERRoom::init()
{
    ChiliRoom::init();
    thunderLayer = findStageClip("thunderLayer");
    if (thunderLayer)
        thunderLayer->setVisible(false);
}

bool SlotRoomManagerZavidER::isSupportingQuickStop()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("isSupportingQuickStop")))
        return *replaced;
    auto reels = slotReelsManager();
    return reels && !hasWonJackpot(currentRoomState()->getCurrentSpinResult()) && reels->isSupportingQuickStop();
}

// ---- The reels ----

bool ReelsManagerZavidER::isJackpotSymbolOnReel(int reelNumber)
{
    if (auto replaced = notifyAspect<bool>(machine.hook("isJackpotSymbolOnReel"), reelNumber))
        return *replaced;
    // Only the centre line counts: a jackpot symbol above or below it doesn't make the reel
    // special.
    return ReelsManagerUtils::isSymbolAt(_spinResult, reelNumber, CENTRE_LINE, jackpotSymbol());
}

// ---- Jackpot and thunder ----

ZavidErJackpotSymbolsOnReelsTask::ZavidErJackpotSymbolsOnReelsTask() : JackpotSymbolsTask(SlotSoundRole::WinMedium) {}

// Returns null if the result lacks the jackpot feature, even when jackpot symbols have landed on
// the reels.
Ref<SymbolLocations> ZavidErJackpotSymbolsOnReelsTask::findCells(Ref<SpinResult> result)
{
    return hasWonJackpot(result) ? SpinResultUtils::findSymbolLocationsForSymbolId(result, jackpotSymbol()) : nullptr;
}

void RegularSpinHandlerZavidER::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    // The thunder methods are appended, not called, so they run when the sequence reaches their
    // place and not while it is being built.
    if (step == MachineSpec::Own)
        tasks->appendMethod({this, &RegularSpinHandlerZavidER::playThunderLayerOnBigWin});
    else if (step == MachineSpec::OwnEnd)
        tasks->appendMethod({this, &RegularSpinHandlerZavidER::stopThunderLayerOnBigWin});
    else
        ChiliSpinHandler::appendWinStep(tasks, step);
}

void RegularSpinHandlerZavidER::performOnSpinStarted()
{
    if (!notifyAspect(machine.hook("performOnSpinStarted")))
        stopThunderLayerOnBigWin();
}

void RegularSpinHandlerZavidER::stopSpinResultSequence()
{
    ChiliSpinHandler::stopSpinResultSequence();
    // The stopped sequence may not have reached its OwnEnd step, which would otherwise end the
    // thunder.
    stopThunderLayerOnBigWin();
}

void RegularSpinHandlerZavidER::playThunderLayerOnBigWin()
{
    if (notifyAspect(machine.hook("playThunderLayerOnBigWin")) || !thunder())
        return;
    // The ending of an earlier big win may still be running. Its last step hides the layer, which
    // would make the new thunder disappear.
    _thunderEnding = DestroyUtils::destroy(_thunderEnding);
    thunder()->setVisible(true);
    thunder()->gotoAndPlay("#OnBigWin");
    _bigWinThunder = true;
}

void RegularSpinHandlerZavidER::stopThunderLayerOnBigWin()
{
    // Testing the flag also clears it. After a big win, the OwnEnd step finds true and plays the
    // ending; the next spin start finds false and returns, so the ending isn't played twice.
    if (notifyAspect(machine.hook("stopThunderLayerOnBigWin")) || !std::exchange(_bigWinThunder, false))
        return;
    _thunderEnding = make<TaskSequence>("RegularSpinHandlerZavidER.stopThunderLayerOnBigWin.tasks");
    _thunderEnding->appendClipPlay(thunder(), "#EndBigWin");
    _thunderEnding->appendMethod({this, [] { thunder()->setVisible(false); }});
    _thunderEnding->execute();
}

// The last step of a running ending reaches for the clip through the room, so it must not outlive
// the room.
void RegularSpinHandlerZavidER::contextDestroy() { _thunderEnding = DestroyUtils::destroy(_thunderEnding); }

// ---- The music ----

void SoundManagerZavidER::onSpinStarted()
{
    if (notifyAspect(machine.hook("onSpinStarted")))
        return;
    // This also brings the music back after an anticipation that no win sound followed.
    playBackgroundSound();
    if (cyclicSpinSound)
        cyclicSpinSound->playNextSound(true);
}

void SoundManagerZavidER::onAnticipationStarted()
{
    if (notifyAspect(machine.hook("onAnticipationStarted")))
        return;
    stopBackground();
    stopSounds();
}

// The music returns shortly before the win sound is over: a sound of length 10 gives a wait of 9.
// If the sound is null or not loaded, no wait starts, and the music stays off until something else
// calls playBackgroundSound, such as the next spin.
void SoundManagerZavidER::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (notifyAspect(machine.hook("onWinSoundPlaybackStarting"), sound))
        return;
    stopSounds();
    stopBackground();
    // The wait ends with the room, as all callbacks of its objects do.
    if (auto loaded = sound ? sound->sound() : nullptr)
        TimeoutHelper::invokeLater({this, &SoundManagerZavidER::onWinSoundEnding}, kMusicPausePart * loaded->length());
}

void SoundManagerZavidER::onWinSoundEnding()
{
    // If the game sounds are paused at this moment, the music stays off here, and resumeMusic
    // starts it later.
    if (GameSoundMixer::instance()->currentState() != GameSoundsState::Pause)
        playBackgroundSound();
}

void SoundManagerZavidER::resumeMusic()
{
    MechanicSoundManager::resumeMusic();
    playBackgroundSound();
}

void SoundManagerZavidER::playBackgroundSound()
{
    // Checked here so that the callers, several of which are signals from the room, don't have to
    // know whether the main game is on.
    if (!duringMainGame())
        return;
    if (auto music = SlotSoundPlayer::instance()->getSound(SlotSoundRole::GameBackground))
        music->tweenOrPlay(kMusicFadeSeconds, true, true);
}

void SoundManagerZavidER::stopBackground()
{
    if (!notifyAspect(machine.hook("stopBackground")))
        SlotSoundPlayer::instance()->stopSound(SlotSoundRole::GameBackground, kMusicFadeSeconds);
}
