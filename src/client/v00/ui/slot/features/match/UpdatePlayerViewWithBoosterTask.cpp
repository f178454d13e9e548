/*
 * Moves particles from the booster wheel to the panel of the player, adds a message if the prize
 * is extra spins, and tells the panel when the animation starts and ends. Completion and cleanup
 * are separate: completeOnce() may report while the particles still fly, and the sequence then
 * goes on until endShow() releases what the task holds. Leaving the room cancels whatever is still
 * running, even after completion was reported.
 */
#include "v00/ui/slot/features/match/UpdatePlayerViewWithBoosterTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/tasks/ObjectMovingTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/matches/MatchBooster.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchSoundPlayer.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"
#include "v00/ui/slot/tournaments/TournamentDataView.h"

using Role = MatchSoundRole;

// Returns null in an ace tournament, whose panels are updated by the server's data alone.
static Ref<IMatchBoosterTarget> panelOfPlayer(const Ref<ISlotMainStage>& stage)
{
    // A match takes precedence if a tournament is active as well.
    if (SlotRoomMatchPm::instance->isMatchActive())
        return stage->matchPlayersView()->player0();
    return SlotRoomTournamentPm::instance->isTournamentActive() ? as<IMatchBoosterTarget>(stage->tournamentDataView())
                                                                : nullptr;
}

void UpdatePlayerViewWithBoosterTask::executeImpl(Ref<ExecutionContext>)
{
    auto stage = SlotRoomManager::instance->slotMainStage();
    auto target = _matchBoosterTarget = panelOfPlayer(stage);
    if (!target)
        return completeOnce();
    // From here on each way out has to pass through endShow(), which makes the matching call to
    // onTargetAnimationEnded().
    target->onTargetAnimationStarting();
    SlotRoomSignals::instance->roomDestroying()->addOnce(this, &UpdatePlayerViewWithBoosterTask::cancel);

    // Null for other kinds of prizes. This choice decides on the message, the particles, the sound
    // and the last step.
    auto spins = as<ExtraSpinsMatchBoosterPrize>(_feature->prize);
    auto parent = stage->mainRaraClip()->parent();
    Text particlesPackage = "com.orvanta.matches.booster.particles.";
    if (spins) {
        _winMessageMC = GuiUtils::createClip(particlesPackage + "ExtraSpinsBackground");
        ContainerUtils::updateSmartTextField(_winMessageMC, "label", spins->getDisplayText());
        GuiUtils::addChildAtLocation(parent, _winMessageMC, GuiUtils::convertPoint(_boosterParticlesSource, parent));
    }
    auto particles = GuiUtils::createClip(particlesPackage + (spins ? "ExtraSpins" : "ScoreAddition"));
    _particleMoveTask =
        make<ObjectMovingTask>(particles, _boosterParticlesSource, target->getBoosterParticlesTarget(), parent);
    // Lets the caller go on early: in the booster's sequence the wheel can hide while the rest of
    // this animation still plays.
    particles->addEventListener("hide-wheel", {this, &UpdatePlayerViewWithBoosterTask::completeOnce});

    tasks = make<TaskSequence>();
    tasks->setSkipsFailures(true);
    tasks->appendClipPlay(_winMessageMC, "#Win");
    tasks->appendMethod(MatchSoundPlayer::playing(spins ? Role::Booster_PrizeSpins : Role::Booster_PrizeScore));
    tasks->appendTask(_particleMoveTask);
    // Extra spins end with the panel's own task for the higher number of spins; other prizes end
    // with a refresh of the contest's data.
    if (spins)
        tasks->appendTask(target->getIncreaseSpinsLeftTask(spins->extraSpins));
    else
        tasks->appendMethod([] { ContestHelper::updateAppUserData(); });
    // The cleanup is needed even if "hide-wheel" has already completed the task; completeOnce()
    // then does nothing.
    tasks->getCompleteSignal()->addOnce(this, [this] {
        endShow();
        completeOnce();
    });
    tasks->execute();
}

// The event and the end of the sequence both call this. The first call finds _isOver false, sets
// it and reports; later calls get true back and stay silent.
void UpdatePlayerViewWithBoosterTask::completeOnce()
{
    if (!std::exchange(_isOver, true))
        dispatchComplete();
}

void UpdatePlayerViewWithBoosterTask::endShow()
{
    // Without this, the signal would still call cancel() on a show that is over.
    if (auto leaving = SlotRoomSignals::instance->roomDestroying())
        leaving->remove(this, &UpdatePlayerViewWithBoosterTask::cancel);
    tasks = DestroyUtils::destroy(tasks);
    if (auto message = std::exchange(_winMessageMC, nullptr))
        GuiUtils::removeAllAndFromParent(message);
    _feature = nullptr;
    _boosterParticlesSource = nullptr;
    // Also called after a cancel, because the panel would otherwise wait forever.
    if (auto target = std::exchange(_matchBoosterTarget, nullptr))
        target->onTargetAnimationEnded();
}

void UpdatePlayerViewWithBoosterTask::cancel()
{
    // Set before the cleanup, because the "hide-wheel" listener stays on the particles' clip and a
    // late event must not report a cancelled task as complete.
    _isOver = true;
    endShow();
}
