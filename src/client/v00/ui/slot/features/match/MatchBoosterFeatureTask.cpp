/*
 * Builds one sequence up front that plays the booster's symbol, brings in the wheel, stops it on
 * the prize, runs UpdatePlayerViewWithBoosterTask and hides the wheel again. The end of that
 * sequence and a timer both lead to finish(), which disposes of the show and then reports
 * completion, while cancel() disposes of it without a report. WaitUntilEventTask is the step that
 * gives the wheel its prize and holds the sequence until the wheel says it is done.
 */
#include "v00/ui/slot/features/match/MatchBoosterFeatureTask.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "data/slot/matches/MatchBooster.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/features/match/UpdatePlayerViewWithBoosterTask.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

static constinit Log logger(MatchBoosterFeatureTask::record);

using Role = MatchSoundRole;

// Limits the whole show, not one step: 30 seconds counted from executeImpl().
static constexpr int kLongestShowMs = 30000;

// ---- MatchBoosterFeatureTask ----

bool MatchBoosterFeatureTask::wantsToStart(Ref<ExecutionContext>)
{
    return ContestHelper::isContestActive() && _spinResult->feature<MatchBoosterSpinResultFeature>();
}

Ref<RaraClip> MatchBoosterFeatureTask::createBoosterClip()
{
    auto symbols = SymbolBitmapRepository::getInstance();
    if (!symbols->containsSymbolDefinitionById(SymbolId::MatchBooster))
        return nullptr;
    return symbols->getSymbolDefinitionById(SymbolId::MatchBooster)->createClip("#Bitmap", true);
}

void MatchBoosterFeatureTask::executeImpl(Ref<ExecutionContext>)
{
    _feature = _spinResult->feature<MatchBoosterSpinResultFeature>();
    _mc = GuiUtils::createClipIfExists("com.orvanta.matches.booster.BoosterFeatureMain");
    // The prize is included in the player's score anyway.
    if (!_feature->prize || !_mc) {
        // If both are missing, the message names the wheel, because only _mc is tested here.
        logger.error("The booster is not shown: {0}", _mc ? "its prize is unknown" : "no package has its wheel");
        return finish();
    }
    _mc->stop();
    _tasks = make<TaskSequence>();
    _tasks->setSkipsFailures(true);
    appendSymbolAndEntrance();
    appendWheel();
    // The source of the particles is looked up while the sequence is built, before the wheel has
    // been added to the reels' layer.
    _tasks->appendTask(make<UpdatePlayerViewWithBoosterTask>(_feature, _mc->fish("boosterParticlesSource")));
    appendSound(Role::Booster_WheelHide);
    _tasks->appendClipPlay(_mc, "#Hide");
    // After the last spin of a contest the show rests for a second, otherwise for 1 ms. The number
    // of spins is read while the sequence is built, not when the delay begins.
    _tasks->appendDelay(ContestHelper::spinRemaining() == 0 ? 1000 : 1);
    _tasks->getCompleteSignal()->addOnce(this, &MatchBoosterFeatureTask::finish);

    auto giveUp = [this] {
        logger.error("The booster's wheel does not end with the prize {0}", _feature->prize->id);
        finish();
    };
    // Set before execute(): a sequence that ended at once would call finish(), and a timer set
    // after that would stay pending.
    _patience = invokeLaterInRoom({this, giveUp}, kLongestShowMs);
    _tasks->execute();
}

// The role is recorded when the sound plays, not when the step is appended, so dispose() stops
// just the sounds that were reached.
void MatchBoosterFeatureTask::appendSound(Text role)
{
    _tasks->appendMethod({this, [this, role] {
                              _playedSounds.push_back(role);
                              MatchSoundPlayer::play(role);
                          }});
}

void MatchBoosterFeatureTask::appendSymbolAndEntrance()
{
    auto reels = SlotRoomManager::instance->slotReelsManager();
    auto layer = reels->getWinPaintLayer();
    GuiUtils::moveToFront(layer);
    // Without a location there is no reel symbol, and then no booster clip either; the wheel still
    // appears.
    _reelSymbol = _feature->symbolCount() > 0 ? reels->getReelSymbol(_feature->getFirstSymbolLocation()) : nullptr;
    _boosterClip = _reelSymbol ? createBoosterClip() : nullptr;
    if (_boosterClip) {
        // The symbol is hidden while the sequence is being built. It comes back after the wheel's
        // "#Show", or in dispose() if the show ends earlier.
        _reelSymbol->setVisible(false);
        layer->addOnLocation(_boosterClip, _feature->getFirstSymbolLocation());
    }
    appendSound(Role::Booster_FeatureIntro);
    _tasks->appendClipPlay(_boosterClip, "#Win");
    // The offset is applied after addOnCenter(), so that a machine shifts the wheel from the
    // centre.
    _tasks->appendMethod({this, [this, layer] {
                              layer->addOnCenter(_mc);
                              applyMcOffset();
                          }});
    appendSound(Role::Booster_WheelShow);
    _tasks->appendClipPlay(_mc, "#Show");
    _tasks->appendMethod({this, &MatchBoosterFeatureTask::restoreSymbol});
}

void MatchBoosterFeatureTask::appendWheel()
{
    auto wheel = _mc->fishRaraClip("wheel");
    appendSound(Role::Booster_WheelSpinStart);
    // Without a "wheel" child the spin is left out, but both sounds and the needle's step stay in
    // the sequence.
    if (wheel) {
        _tasks->appendClipPlay(wheel, "#Start");
        // The art itself can ask for a pause between the start of the wheel and the choice of the
        // prize; without the property it is 0.
        _tasks->appendDelay(wheel->getClientProperty("sleepBeforeWin", 0).toInt());
        // The prize's id reaches the wheel only when this step runs, after "#Start" and the pause.
        _tasks->appendTask(make<WaitUntilEventTask>(wheel, "complete",
            Function<void()>{this, [this, wheel] { wheel->putClientProperty("selectedPrize", _feature->prize->id); }}));
    }
    appendSound(Role::Booster_WheelSpinStop);
    _tasks->appendClipPlay(_mc->fishRaraClip("wheelNeedle"), "#Win");
}

// Runs as a step of the sequence and again from dispose(). The exchanged fields are null by then,
// so the second run doesn't touch the symbol.
void MatchBoosterFeatureTask::restoreSymbol()
{
    if (auto symbol = std::exchange(_reelSymbol, nullptr))
        symbol->setVisible(true);
    GuiUtils::removeFromParent(std::exchange(_boosterClip, nullptr));
}

// Clears the timer and the sequence before reporting, so that whichever of them comes first keeps
// the other from reporting again.
void MatchBoosterFeatureTask::finish()
{
    dispose();
    dispatchComplete();
}

void MatchBoosterFeatureTask::dispose()
{
    _patience = clearTimeoutInRoom(_patience);
    _tasks = DestroyUtils::destroy(_tasks);
    // This also happens at the normal end, so a sound that lasts longer than the sequence is cut
    // off here.
    for (auto& role : std::exchange(_playedSounds, {}))
        MatchSoundPlayer::instance()->stopSound(role);
    restoreSymbol();
    GuiUtils::removeFromParent(std::exchange(_mc, nullptr));
}

// ---- WaitUntilEventTask ----

void WaitUntilEventTask::executeImpl(Ref<ExecutionContext>)
{
    _eventDispatcher->addEventListener(_eventType, {this, &WaitUntilEventTask::onEvent});
    // If this call causes the event at once, onEvent() runs inside it and the task is complete
    // before executeImpl() returns.
    _wakeUpFunction();
}

void WaitUntilEventTask::onEvent()
{
    // Stops listening first, so that a second event of this type can't complete the task again.
    cancel();
    dispatchComplete();
}

void WaitUntilEventTask::cancel()
{
    _eventDispatcher->removeEventListener(_eventType, {this, &WaitUntilEventTask::onEvent});
}
