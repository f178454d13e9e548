/*
 * Fills the clips around the reels from the challenge that SlotRoomBuddyPm holds and from the team
 * in BuddyTeam::team. The scene, the bet labels and the button hint connect to signals in
 * subscribe() and redraw in update(), while the challenge and enemy views are redrawn through
 * show(). An attack compares two states: BuddyEnemyView keeps the goal it shows in `_goal`, and
 * damageTo() and createHitTask() measure a newer goal against it. They therefore have to be called
 * before show() receives the newer goal. Optional child clips are looked up by name, mostly with a
 * fallback if the artwork lacks them.
 */
#include "ui/mirtaz/BuddyRoomViews.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyTeam.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/clock/Clock.h"
#include "pm/NewTotalBetManager.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/common/ClipView.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

static Ref<BuddyTeam> team() { return BuddyTeam::team; }

// Returns null while there is no room model, so the views' constructors check the result before
// they use it.
static Ref<BuddyChallenge> roomChallenge()
{
    return SlotRoomBuddyPm::instance ? SlotRoomBuddyPm::instance->challenge() : nullptr;
}

SlotRoomBuddyView::SlotRoomBuddyView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    if (clip->numChildren() == 0)
        if (auto scene = SlotRoomBuddyPm::instance->createRaraClip("Mirtaz_Room_Scene"))
            clip->addChild(scene);
    if (auto model = BuddyTeamPm::instance) {
        model->testReplaceBuddy->add(this, &SlotRoomBuddyView::replaceBuddy);
        model->spinError->add(this, &SlotRoomBuddyView::onSpinError);
    }
    SlotRoomSignals::instance->gameStateChanged()->add(this, &SlotRoomBuddyView::applyStopSpeed);
    start();
}

void SlotRoomBuddyView::applyStopSpeed(Ref<SlotGameState> state)
{
    // Only the state SpinningResultArrived uses the special factor. Each other state gives 1, so
    // the next state change ends the faster or slower stop by resetting the frame rate, provided
    // that HOOKED_STOP_SPEED is set.
    double factor = state == SlotGameState::SpinningResultArrived ? MirtazSpinProperties::stopSpeedFactor() : 1;
    if (factor != 1)
        StageHelper::applyFrameRateFactor(factor);
    else if (MirtazSpinProperties::HOOKED_STOP_SPEED)
        StageHelper::resetFrameRateFactor();
}

Ref<RaraClip> SlotRoomBuddyView::levelUpCelebrationHolder() const
{
    // Falls back to the whole scene, so that a scene without this child still has a place for the
    // celebration.
    auto holder = view()->fishRaraClip("levelUpCelebrationHolder");
    return holder ? holder : view();
}

void SlotRoomBuddyView::subscribe()
{
    follow(BuddyTeamPm::instance->buddyUpdated);
    follow(team()->levelUp);
}

void SlotRoomBuddyView::showFighter()
{
    auto challenge = roomChallenge();
    if (!challenge)
        return;
    auto buddy = Buddy::getBuddy(challenge->leader);
    auto fighter = challenge->fighter ? Buddy::getBuddy(challenge->fighter->programName) : nullptr;
    // The fighter also steps in if the leader isn't found at all, not only if the leader is
    // frozen.
    if (fighter && (!buddy || buddy->isFrozen()))
        buddy = fighter;
    // A buddy that isn't in the active list is replaced by the first active one. If the list is
    // empty, the earlier choice stays, so a frozen leader without a fighter remains in the scene
    // instead of leaving it empty.
    if (auto active = team()->unlockedActiveMirtaz(); (!buddy || !active->contains(buddy)) && !active->isEmpty())
        buddy = active->first();
    replaceBuddy(buddy);
}

void SlotRoomBuddyView::replaceBuddy(Ref<Buddy> buddy)
{
    auto place = view()->fishRaraClip("mainBuddy");
    // Without a buddy or a place for it, the scene keeps what it shows now.
    if (!buddy || !place)
        return;
    // The BuddyView is created once and then reused, so a reference obtained from buddyView()
    // stays valid when the fighter changes.
    if (_buddyView)
        return _buddyView->setBuddy(buddy);
    _buddyView = make<BuddyView>(buddy);
    _buddyView->init(place);
}

Ref<RaraClip> SlotRoomBuddyView::showPrize(Text label, double amount)
{
    auto message = view()->fishRaraClip("prizeMessage");
    if (!message)
        return view();
    // The icon and the amount are set before "#Show" plays, so that the message doesn't appear
    // with the previous prize.
    stopAt("prizeIcon", label);
    ContainerUtils::updateSmartTextFieldWithSingleParam(message, "amountLabel", amount);
    message->gotoAndPlayIfExists("#Show");
    return message;
}

void SlotRoomBuddyView::onSpinError()
{
    // Set before the branch, so the flag is there in both cases. If the room is ready to spin
    // again, no outcome is pending and fresh balances are enough.
    SlotRoomBuddyPm::instance->isLastSpinError = true;
    // There is no lobby to return to. While the reels are spinning, the outcome of the spin is unknown.
    if (!SlotRoomManager::instance->gameState()->isReadyToSpin())
        ApplicationRestartHelper::requestRestart("Mirtaz spin error");
    else
        SlotRoomBuddyPm::instance->askForBalances();
}

// The clip is filled once here and nothing is subscribed to, so later progress appears when show()
// is called again.
BuddyChallengeView::BuddyChallengeView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    if (auto challenge = roomChallenge())
        show(challenge);
}

void BuddyChallengeView::show(Ref<BuddyChallenge> challenge)
{
    auto leader = Buddy::getBuddy(challenge->leader);
    write("chapterNameLabel", leader ? leader->chapterName : nullptr);
    // Levels are counted from 0, so level number 0 is shown as 1.
    write("levelNumberLabel", challenge->levelNumber + 1);

    auto goals = presentIn(challenge->goals);
    size_t index = 0;
    // Rows and goals are paired by position. With two goals and three rows, "goal_2" is hidden;
    // goals beyond the last row aren't shown.
    for (auto row : view()->fishClipsByIndex("goal_")) {
        auto goal = index < goals.size() ? goals[index++] : nullptr;
        row->setVisible(bool(goal));
        if (!goal)
            continue;
        // Progress may exceed the target: 120 of 100 is shown as 100 of 100. Enemy goals count
        // waves instead of damage, so with one of three waves beaten the row shows 1 of 3.
        double done = std::min(goal->progress, goal->target), all = goal->target;
        if (auto enemies = as<EnemyBuddyGoal>(goal)) {
            done = enemies->wavesDefeated();
            all = double(presentIn(enemies->waves).size());
        }
        if (auto icon = row->fishRaraClip("goalIcon"))
            icon->gotoAndStopIfExists(goal->frameLabel(), "#Goal");
        ContainerUtils::updateSmartTextField(row, "progressLabel", Text::of(done) + "/" + all);
    }
}

BuddyEnemyView::BuddyEnemyView(Ref<RaraClip> holder) : BuddyClipView(holder)
{
    auto challenge = roomChallenge();
    show(challenge ? challenge->getEnemyGoal() : nullptr);
}

// Can be called repeatedly. The name and health are rewritten on each call with a wave, but the
// enemy's clip is replaced only if the level or the wave has changed. A null goal, or one without
// a current wave, hides the health and removes the enemy.
void BuddyEnemyView::show(Ref<EnemyBuddyGoal> goal)
{
    // Has to come before showHealth(), which takes the wave from `_goal`.
    _goal = goal;
    auto wave = goal ? goal->currentWave() : nullptr;
    ClipView::show("health", bool(wave));
    // On level number 4 with one wave defeated the key is "4/1". Defeating another wave makes it
    // "4/2", which counts as a new enemy even if `enemyId` is the same.
    Text key = wave ? Text::of(roomChallenge()->levelNumber) + "/" + goal->wavesDefeated() : Text();
    if (wave) {
        write("enemyNameLabel", wave->name);
        showHealth(goal);
    }
    if (std::exchange(_shown, key) == key)
        return;
    if (auto gone = std::exchange(_enemy, nullptr)) {
        // The clip leaves the stage before the media of its package is disposed of. The package is
        // kept if the next wave uses it too.
        gone->removeFromParent();
        // There are many enemies, each with its own package, so unload the ones that are gone.
        if (Text package = gone->pak()->name(); !wave || BuddyTeam::getEnemyPakUrl(wave->enemyId) != package)
            RaraPakLibrary::disposeLibraryMedia(package);
    }
    if (!wave)
        return;
    // Another enemy may have been chosen by the time the package is loaded. Comparing the keys
    // drops such a late result.
    load(BuddyTeam::getEnemyPakUrl(wave->enemyId), {this, [this, key, wave] {
                                                        if (_shown == key)
                                                            place(wave);
                                                    }});
}

void BuddyEnemyView::place(Ref<BuddyEnemyWave> wave)
{
    // If the view changes from one enemy to another and back during loading, two callbacks can
    // carry the current key. Removing the earlier clip prevents two enemies on top of each other.
    GuiUtils::removeFromParent(_enemy);
    _enemy = RaraPakLibrary::getLibrary(BuddyTeam::getEnemyPakUrl(wave->enemyId))->createRaraClipInstance("Enemy");
    auto holder = view()->fishRaraClip("enemyHolder");
    (holder ? holder : view())->addChild(_enemy);
    _enemy->gotoAndPlayIfExists("#Enter");
}

// `goal` may be newer than `_goal`, but the wave is still the one on the screen. If `goal` has
// more defeated waves, its healthLeft() no longer describes this wave, so 0 is shown. Otherwise,
// 50 left of 200 fills the bar to 0.25.
void BuddyEnemyView::showHealth(Ref<EnemyBuddyGoal> goal)
{
    auto wave = _goal->currentWave();
    double left = goal->wavesDefeated() == _goal->wavesDefeated() ? goal->healthLeft() : 0;
    writeNumber("healthLabel", left);
    fill("healthBar", wave && wave->health > 0 ? left / wave->health : 0);
}

// With 120 shown and 150 in `goal`, the result is 30. Once show() has received the same goal, it
// is 0.
double BuddyEnemyView::damageTo(Ref<EnemyBuddyGoal> goal) const
{
    return goal && _goal ? goal->progress - _goal->progress : 0;
}

// Needs a goal on both sides, unlike damageTo(). The enemy clip and the label are chosen now,
// while the health is written when the sequence runs.
Ref<ITask> BuddyEnemyView::createHitTask(Ref<EnemyBuddyGoal> goal)
{
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &BuddyEnemyView::showHealth, goal});
    tasks->appendClipPlay(_enemy, goal->wavesDefeated() > _goal->wavesDefeated() ? "#Defeated" : "#Hit");
    return tasks;
}

BuddyAttackAnimationView::BuddyAttackAnimationView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    // A new clip can enter the stage before the old one leaves it. The check keeps the old clip
    // from clearing the reference to the new one.
    StageHelper::listenToStage(clip, {this, [this] { _last = this; }}, {this, [this] {
                                                                            if (_last == this)
                                                                                _last = nullptr;
                                                                        }});
}

Ref<ITask> BuddyAttackAnimationView::createAttackTask(double damage)
{
    auto clip = _last ? _last->view() : nullptr;
    // Without an attack clip on the stage, the caller still gets a task that it can put into a
    // sequence.
    if (!clip)
        return make<NoOpTask>();
    ContainerUtils::updateSmartTextFieldWithSingleParam(clip, "damageLabel", damage);
    return make<ClipPlayTask>(clip, "#Attack", false, clip->hasLabel("@event=hit") ? "hit" : "complete");
}

// BuddyEnergyBetPanel is started through this constructor too, so it doesn't call start() itself.
MirtazEnergyBetLabelView::MirtazEnergyBetLabelView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void MirtazEnergyBetLabelView::subscribe() { follow(NewTotalBetManager::instance->betChanged()); }

void MirtazEnergyBetLabelView::update() { write("betLabel", NewTotalBetManager::instance->totalBet()); }

BuddyEnergyBetPanel::BuddyEnergyBetPanel(Ref<RaraClip> clip) : MirtazEnergyBetLabelView(clip)
{
    onClick("betButton", {this, &BuddyEnergyBetPanel::changeBet});
}

void BuddyEnergyBetPanel::changeBet()
{
    auto machine = SlotMachinePm::instance;
    // The bet stays fixed during a spin and while auto spin is active.
    if (!SlotRoomManager::instance->isMainGameStateIdle() || machine->isAutoSpinActive())
        return;
    if (machine->canBetHigherCoins())
        machine->changeBetUp();
    else
        NewTotalBetManager::instance->changeToMinBet();
}

void ControlButtonHintView::register_()
{
    ViewInitRequestCommand::register_("ControlButtonHintView", &create<ControlButtonHintView>);
}

ControlButtonHintView::ControlButtonHintView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    // The hint lies near the button it points at, so it must not catch the player's touches.
    clip->setTouchable(false);
    start();
}

void ControlButtonHintView::subscribe()
{
    // Idle time counts from now. With the initial 0, the hint could appear at the first update.
    _busyAt = Clock::the().milliseconds();
    follow(GameTimer::instance()->application());
    if (SlotRoomManager::isActive())
        follow(SlotRoomManager::instance->signals()->gameStateChanged());
}

void ControlButtonHintView::update()
{
    constexpr double kUsualSeconds = 20;
    int now = Clock::the().milliseconds();
    auto room = view()->stage() ? SlotRoomManager::instance : nullptr;
    // While the clip is off the stage, the room isn't ready or a modal window is open, the waiting
    // time starts again.
    if (!room || !room->gameState()->isReadyToSpin() || BaseMessagePopup::hasOpenModalWindow())
        _busyAt = now;
    // With the default of 20, the hint appears once 20000 milliseconds have passed since
    // `_busyAt`.
    bool isIdle = now - _busyAt >= view()->getClientProperty("idleSeconds", kUsualSeconds).toNumber() * 1000;
    // A label is played only when the state changes; otherwise each update would restart the
    // animation.
    if (std::exchange(_isShown, isIdle) != isIdle)
        view()->gotoAndPlayIfExists(isIdle ? "#Show" : "#Hide");
}
