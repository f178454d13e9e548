/*
 * Holds the base class that ties a view to the stage and to the team's signals, and the views
 * built on it: one buddy, the team's balances and offers, and the scene of a slot room. A view
 * follows signals only while its clip is on the stage, and each signal leads to a full `update()`
 * from the shared `BuddyTeam::team`. The room's views also read the current challenge from
 * `SlotRoomBuddyPm`. The enemy view keeps the goal it last showed, so that hits can be played as
 * the difference to a newer one.
 */
#include "ApplicationRestartHelper.h"
#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyOffers.h"
#include "data/buddy/BuddyTeam.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/clock/Clock.h"
#include "pm/NewTotalBetManager.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/common/ClipView.h"
#include "ui/common/InputDialog.h"
#include "ui/mirtaz/BuddyClipView.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/stickerAlbum/StickerAlbumView.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

static Ref<BuddyTeam> team() { return BuddyTeam::team; }

static void showPhoto(Ref<RaraClip> container, Text programName)
{
    if (auto holder = container->fishRaraClip("profilePhoto"))
        GuiUtils::removeAllAndSet(holder, Buddy::createProfilePhotoForBuddy(programName));
}

// ---- What all have in common ----

BuddyClipView::BuddyClipView(Ref<RaraClip> clip)
{
    // `BuddyView` is constructed without a clip and binds it later, in `init()`.
    if (clip)
        bind(clip);
}

// Subclasses call this themselves, because it leads to their `update()`. A virtual call from the
// base constructor wouldn't reach them.
void BuddyClipView::start()
{
    // Off the stage, the clip is filled right away, so it doesn't first appear with its
    // placeholder texts. On the stage, this is left to `onAddedToStage()`.
    if (!view()->stage())
        refresh();
    StageHelper::listenToStage(view(), {this, &BuddyClipView::onAddedToStage}, {this, &BuddyClipView::unfollow});
}

void BuddyClipView::destroy()
{
    // The signals are let go before the base class takes the view apart, so none of them can
    // trigger an update of a half-destroyed view.
    unfollow();
    endCallbacks(this);
    ClipView::destroy();
}

void BuddyClipView::onAddedToStage()
{
    // The `subscribe()` methods use `team()` without a check, so they may only run when there is
    // one. A view that enters the stage earlier follows nothing until it enters again.
    if (team())
        subscribe();
    refresh();
}

void BuddyClipView::follow(Ref<SignalBase> signal)
{
    signal->add(AnyFunction(this, &BuddyClipView::refresh));
    // Remembered so that `unfollow()` reaches exactly these signals, even if the team object has
    // been replaced since.
    _followed.push_back(signal);
}

void BuddyClipView::unfollow()
{
    // The list is emptied first, so a second call, such as `destroy()` after the clip has left the
    // stage, has nothing to do.
    for (auto& signal : std::exchange(_followed, {}))
        signal->remove(AnyFunction(this, &BuddyClipView::refresh));
}

// Because of this check, the `update()` methods can use `team()` and `view()` freely when they are
// called from here. Code that calls `update()` directly has to make sure of it itself.
void BuddyClipView::refresh()
{
    if (team() && view())
        update();
}

void BuddyClipView::writeNumber(Text name, double number)
{
    ContainerUtils::updateSmartTextFieldNumber(view(), name, number);
}

// ---- A buddy ----

void BuddyView::initByRaraClip(Ref<RaraClip> clip)
{
    auto name = clip->getClientProperty(ViewInitRequestCommand::ARG_0).to<Text>();
    if (!name)
        name = clip->getClientProperty("buddy").to<Text>();
    // The leading buddy stands in only when no name is given. An unknown name leaves the clip
    // without a view.
    if (auto buddy = name ? Buddy::getBuddy(name) : Buddy::getLeadingBuddy())
        make<BuddyView>(buddy)->init(clip);
}

Ref<RaraClipsImageCache> BuddyView::StrikeAttackers() { return MirtazImageCaches::named("StrikeAttackers", 20); }

BuddyView::BuddyView(Ref<Buddy> buddy) : _buddy(buddy) {}

// The clip is bound first, since all later steps look for its children. The direct `update()` also
// fills it when there is no team, in which case `start()` would not.
void BuddyView::init(Ref<RaraClip> clip)
{
    bind(clip);
    onClick("infoButton", {this, &BuddyView::showInfo});
    loadAnimation();
    update();
    start();
    // Kept apart from the followed signals because `redraw()` needs the buddy that they pass.
    // Listening on entry and stopping on exit keeps the two balanced.
    auto listen = [this](bool on) {
        if (auto model = BuddyTeamPm::instance)
            for (auto signal : {model->buddyAccessoryUpdated, model->buddyCostumeSwitched})
                on ? signal->add({this, &BuddyView::redraw}) : signal->remove({this, &BuddyView::redraw});
    };
    StageHelper::listenToStage(clip, {this, [listen] { listen(true); }}, {this, [listen] { listen(false); }});
}

// The old and new package are compared before `_buddy` is overwritten. With the same package, only
// the labels and the state are updated.
void BuddyView::setBuddy(Ref<Buddy> buddy)
{
    bool isAnother = buddy->animationPakUrl != _buddy->animationPakUrl;
    _buddy = buddy;
    if (isAnother)
        loadAnimation();
    update();
}

void BuddyView::listenToCoinGemsChanges()
{
    _followsBalances = true;
    // A view on the stage has subscribed without the balances, so they are added now. One off the
    // stage picks them up when it enters.
    if (view()->stage())
        subscribe();
}

void BuddyView::subscribe()
{
    follow(BuddyTeamPm::instance->buddyUpdated);
    if (!_followsBalances)
        return;
    follow(UserPm::instance->userBalanceUpdatedSignal);
    follow(team()->gemsUpdated);
}

void BuddyView::update()
{
    // The team may have a newer record; that of a game's opponent is none of its own.
    if (auto own = teamPopupView ? team()->getBuddyById(_buddy->id) : nullptr)
        _buddy = own;

    Text state = _buddy->locked() ? "#Locked" : _buddy->isFrozen() ? "#Frozen" : "#Active";
    // `_state` keeps the last label, so an update that only changes numbers doesn't restart the
    // idle animation. During a revival the new label is remembered but "state" isn't moved.
    if (std::exchange(_state, state) != state) {
        if (!_isReviving)
            stopAt("state", state);
        rest();
    }
    write("nameLabel", _buddy->name);
    writeNumber("attackPowerLabel", _buddy->attackPower);
    write("unlockLevelLabel", _buddy->unlockOrDiscoverLevel + 1);
    // There is no next level once the buddy is fully upgraded. Then the label shows "MAX" and the
    // bar is full, which also avoids a division.
    auto next = _buddy->nextAttackCardsLevel();
    write("cardsLabel", next ? Text::of(_buddy->attackCards) + "/" + next->cardsRequired : Text("MAX"));
    fill("cardsBar", next ? double(_buddy->attackCards) / next->cardsRequired : 1);
    if (auto frozen = _buddy->freezeData) {
        writeNumber("revivePriceLabel", frozen->revivePrice);
        stopAt("reviveOffer",
            frozen->revivePrice <= UserPm::instance->userBalanceModel() ? "#Affordable" : "#Unaffordable");
    }
}

void BuddyView::showInfo()
{
    if (teamPopupView)
        make<BuddyInfoPopup>(_buddy)->show();
}

void BuddyView::loadAnimation()
{
    if (!_buddy->animationPakUrl)
        return;
    auto load = make<RaraPakAvailabilityTask>(_buddy->animationPakUrl, AvailabilityLevel::GPU);
    // The package address is captured, so if the buddy changes from A to B while A loads, the
    // result for A is dropped and that for B is used.
    load->getCompleteSignal()->addOnce({this, [this, url = _buddy->animationPakUrl] {
                                            if (_isLoading && url == _buddy->animationPakUrl)
                                                replaceAnimationClip(_buddy->createAnimationClip());
                                        }});
    // Set before the load runs, because the callback ignores a result while this is false.
    _isLoading = true;
    load->execute();
}

// The signals report changes of any buddy, so others are filtered out. The clip is created anew
// even though the package is the same, because the buddy's looks are built into it.
void BuddyView::redraw(Ref<Buddy> buddy)
{
    if (buddy->id != _buddy->id)
        return;
    _buddy = buddy;
    loadAnimation();
}

void BuddyView::replaceAnimationClip(Ref<RaraClip> clip)
{
    // If no clip could be created, the old animation stays, and `_isLoading` stays true.
    if (!clip)
        return;
    // Also makes a load that is still running ignore its result, so a clip set from outside isn't
    // overwritten by it.
    _isLoading = false;
    GuiUtils::removeFromParent(std::exchange(_animation, clip));
    auto holder = view()->fishRaraClip("animationHolder");
    (holder ? holder : view())->addChild(clip);
    // The new clip hasn't been given a label yet, so it has to be brought to the buddy's current
    // state.
    rest();
}

void BuddyView::rest()
{
    // Taking the task out first prevents a second cancellation if cancelling leads back here.
    if (auto playing = std::exchange(_playing, nullptr))
        playing->cancel();
    if (!_animation)
        return;
    if (_buddy->locked())
        _animation->gotoAndStopIfExists("#Locked");
    else if (_buddy->isFrozen())
        _animation->gotoAndStopIfExists("#Frozen");
    else
        _animation->gotoAndPlayIfExists("#Idle");
}

Ref<ITask> BuddyView::playAnimationTaskAndIdle(Text name)
{
    // Ends an earlier animation, so its completion can't later interrupt the new one.
    rest();
    auto play = make<ClipPlayTask>(_animation, "#" + name, false);
    play->getCompleteSignal()->addOnce({this, &BuddyView::rest});
    _playing = play;
    play->execute();
    return play;
}

void BuddyView::doReviveAnimationAndModel()
{
    // The order matters: the flag protects "state", the model is changed, and `update()` rests the
    // animation in its new state. "BigWin" can only start after that, because `rest()` would
    // cancel it.
    _isReviving = true;
    team()->reviveBuddy(_buddy->programName);
    update();
    playAnimationTaskAndIdle("BigWin");
    ClipUtils::gotoAndPlay(view()->fishRaraClip("state"), "#Revive", {this, [this] {
                                                                          _isReviving = false;
                                                                          // The state is "#Active" by now and wouldn't count
                                                                          // as changed. Without clearing it, "state" would
                                                                          // remain at the end of "#Revive".
                                                                          _state = nullptr;
                                                                          update();
                                                                      }});
}

// ---- Energy ----

BuddyEnergyLabel::BuddyEnergyLabel(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void BuddyEnergyLabel::subscribe() { follow(team()->energyUpdated); }
void BuddyEnergyLabel::update() { writeNumber("energyLabel", team()->energy); }

BuddyEnergyView::BuddyEnergyView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }

void BuddyEnergyView::subscribe()
{
    follow(team()->energyUpdated);
    follow(GameTimer::instance()->application());
}

// With an interval of 60 s, a last refill at 10,000 and a current time of 200,000, three refills
// are due and the last refill moves to 190,000. An energy of 48 with 1 per refill and a capacity
// of 50 becomes 50, not 51, and NaN is returned because nothing more is coming.
double BuddyEnergyView::refill()
{
    auto own = team();
    double interval = own->energyRefillInterval * 1000., now = GameClock::instance->nowTime();
    // Without an interval nothing can be computed, and while a refill is pending neither the
    // energy nor the time is touched.
    if (interval <= 0 || own->pendingEnergyRefill)
        return NaN;
    if (own->lastEnergyRefillTime <= 0)
        own->lastEnergyRefillTime = now;

    if (double due = std::floor((now - own->lastEnergyRefillTime) / interval); due > 0) {
        // First: the new energy brings this view here again.
        own->lastEnergyRefillTime += due * interval;
        // Energy above the capacity is left alone and not cut down to it.
        if (own->energy < own->energyMaxCapacity)
            own->setEnergy(
                toInt32(std::min<double>(own->energy + due * own->energyRefillAmount, own->energyMaxCapacity)));
    }
    return own->energy < own->energyMaxCapacity ? own->lastEnergyRefillTime + interval - now : NaN;
}

void BuddyEnergyView::update()
{
    double wait = refill();
    write("energyLabel", NumberFormatUtils::formatNumber(team()->energy) + "/" + team()->energyMaxCapacity);
    // A team without a capacity shows a full bar instead of dividing by zero.
    fill("energyBar", team()->energyMaxCapacity > 0 ? double(team()->energy) / team()->energyMaxCapacity : 1);
    show("refill", !std::isnan(wait));
    if (std::isnan(wait))
        return;
    // 59,001 ms round up to 60 seconds and appear as "1:00". Seconds below ten get a leading zero.
    int seconds = toInt32(std::ceil(wait / 1000));
    write("refillAmountLabel", Text("+") + team()->energyRefillAmount);
    write("refillTimeLabel", Text::of(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + seconds % 60);
}

BuddyEnergyHookView::BuddyEnergyHookView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    ModulesGuiUtils::fishDevButton(clip, "refillEnergyButton", [] { BuddyTeamPm::instance->_devHook_refillEnergy(); });
    ModulesGuiUtils::fishDevButton(clip, "setEnergyButton", [] {
        InputDialog::showDialogNumeric("Energy", Text::of(team()->energy),
            [](Text amount) { BuddyTeamPm::instance->_devHook_setEnergy(NumberUtils::parseInt(amount, 0)); });
    });
}

// ---- Gems, shields and score ----

MirtazGemsView::MirtazGemsView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    onClick("shopButton", [] { ShopOpenerHelper::create()->openShop(); });
    start();
}

void MirtazGemsView::onChangeBalanceClicked()
{
    // The dialog answers later, so its callback asks for the team again and doesn't hold on to
    // this one.
    if (team())
        InputDialog::showDialogNumeric("Gems", Text::of(team()->gems),
            [](Text amount) { team()->setGems(NumberUtils::parseInt(amount, team()->gems)); });
}

void MirtazGemsView::subscribe() { follow(team()->gemsUpdated); }
void MirtazGemsView::update() { writeNumber("gemsLabel", team()->gems); }

void StrikeShieldView::registerMainView()
{
    ViewInitRequestCommand::register_("StrikeShieldMainView", &create<StrikeShieldView>);
}

StrikeShieldView::StrikeShieldView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void StrikeShieldView::subscribe() { follow(team()->shieldCountUpdated); }

void StrikeShieldView::update()
{
    int count = std::max(team()->shieldCount, 0), index = 0;
    writeNumber("shieldCountLabel", count);
    for (auto shield : ContainerUtils::fishClipsByIndex(view(), "shield_")) {
        // New shields are those from the old count up to the new one. Going from 2 to 4 marks the
        // indexes 2 and 3, while a loss marks none.
        bool isNew = _shown >= 0 && index >= _shown && index < count;
        // A clip without "#Gain" falls through to "#Full", so a new shield is shown in either
        // case.
        if (!isNew || !shield->gotoAndPlayIfExists("#Gain"))
            shield->gotoAndStopIfExists(index < count ? "#Full" : "#Empty");
        ++index;
    }
    _shown = count;
}

void BuddyXpScoreView::initByJP(Ref<AspectJoinPoint> point)
{
    auto topBar = point->data().as<RaraClip>();
    auto clip = topBar->fishRaraClip("buddyXpScore");
    // Read before `instance` is replaced, because the old view is the only place that holds the
    // progress.
    double fraction = instance ? instance->_fraction : 0;
    instance = clip ? make<BuddyXpScoreView>(clip) : nullptr;
    if (!instance)
        return;
    ContainerUtils::hideObject(topBar, "userXp");
    // Must come before `start()`, which may draw the bar at once.
    instance->_fraction = fraction;
    instance->start();
}

BuddyXpScoreView::BuddyXpScoreView(Ref<RaraClip> clip) : BuddyClipView(clip) {}

void BuddyXpScoreView::initOnRoomInitialize(Ref<EnemyBuddyGoal> goal)
{
    // Stored as well as drawn, because later updates for the score or the level draw the bar
    // again.
    _fraction = goal ? goal->fraction() : 0;
    fill("scoreBar", _fraction);
}

void BuddyXpScoreView::subscribe()
{
    follow(team()->xpScoreChanged);
    follow(team()->levelUp);
}

void BuddyXpScoreView::update()
{
    writeNumber("scoreLabel", team()->xpScore);
    writeNumber("levelLabel", team()->challengeLevel() + 1);
    fill("scoreBar", _fraction);
}

// ---- Hints and offers ----

void NextBuddyUnlockView::register_()
{
    ViewInitRequestCommand::register_("NextBuddyUnlockView", &create<NextBuddyUnlockView>);
}

NextBuddyUnlockView::NextBuddyUnlockView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void NextBuddyUnlockView::subscribe() { follow(BuddyTeamPm::instance->buddyUpdated); }

void NextBuddyUnlockView::update()
{
    // The list's order decides which buddy is announced, as only its first entry is used.
    auto locked = team()->lockedMirtaz();
    view()->setVisible(!locked->isEmpty());
    if (locked->isEmpty())
        return;
    showPhoto(view(), locked->first()->programName);
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        view(), "unlockLevelLabel", locked->first()->unlockOrDiscoverLevel + 1);
}

AttackCardUpgradeHintView::AttackCardUpgradeHintView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    clip->setVisible(false);
    start();
}

void AttackCardUpgradeHintView::subscribe() { follow(team()->buddyTeamUpgrades()->changed); }

void AttackCardUpgradeHintView::update()
{
    int count = team()->buddyTeamUpgrades()->count();
    view()->setVisible(count > 0);
    writeNumber("amountLabel", count);
}

AttackCardsDailySaleView::AttackCardsDailySaleView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    clip->setVisible(false);
    onClick("shopButton", [] { ShopOpenerHelper::create()->openShop(); });
    start();
}

void AttackCardsDailySaleView::update()
{
    auto sale = team()->attackCardsDailySale;
    // The end time is checked on this device, so a sale that has run out is hidden even if the
    // team still holds it.
    bool isOn = sale && sale->endTime > GameClock::instance->nowTime();
    view()->setVisible(isOn);
    if (!isOn)
        return;
    auto offered = presentIn(sale->buddies);
    size_t index = 0;
    for (auto slot : ContainerUtils::fishClipsByIndex(view(), "buddy_")) {
        slot->setVisible(index < offered.size());
        if (index < offered.size()) {
            showPhoto(slot, offered[index]->programName);
            ContainerUtils::updateSmartTextFieldWithSingleParam(slot, "cardsLabel", offered[index]->cards);
        }
        ++index;
    }
    countDownTo(sale->endTime);
}

SlotControlPanel_CardsStickerAlbumButton::SlotControlPanel_CardsStickerAlbumButton(Ref<RaraClip> clip)
    : BuddyClipView(clip)
{
    clip->setVisible(false);
    onClick("albumButton", [] {
        // Looked up at the time of the click, since the album may have changed or gone since the
        // last update.
        if (album())
            StickerAlbumView::showInPopup(album());
    });
    start();
}

Ref<StickerAlbum> SlotControlPanel_CardsStickerAlbumButton::album()
{
    return StickerAlbumPm::instance->getStickerAlbum(team()->cardsStickerAlbumId);
}

void SlotControlPanel_CardsStickerAlbumButton::subscribe() { follow(team()->cardsAlbumFeatureUnlocked); }

void SlotControlPanel_CardsStickerAlbumButton::update()
{
    view()->setVisible(album() && team()->challengeLevel() > team()->firstCardPageUnlockLevel());
}

InviteFriendIndicatorView::InviteFriendIndicatorView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    auto offer = MirtazOneLinkHelper::inviteFriend();
    // Depends only on the offer and not on the team, so it can be decided here, once and without
    // `start()`.
    clip->setVisible(bool(offer));
    if (offer)
        ContainerUtils::updateSmartTextFieldWithSingleParam(clip, "energyLabel", offer->energy);
    onClick("inviteButton", &MirtazOneLinkHelper::performInviteRequest);
}

// ---- The room ----

static Ref<BuddyChallenge> roomChallenge()
{
    // Outside of a room there is no model, and callers get null as they do for a room without a
    // challenge.
    return SlotRoomBuddyPm::instance ? SlotRoomBuddyPm::instance->challenge() : nullptr;
}

SlotRoomBuddyView::SlotRoomBuddyView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    // A clip with children of its own is used as designed. An empty one gets the standard scene
    // before `start()`, so that the updates can find its children.
    if (clip->numChildren() == 0)
        if (auto scene = SlotRoomBuddyPm::instance->createRaraClip("Mirtaz_Room_Scene"))
            clip->addChild(scene);
    // These are connected directly and not through `follow()`, so they stay connected when the
    // clip leaves the stage.
    if (auto model = BuddyTeamPm::instance) {
        model->testReplaceBuddy->add({this, &SlotRoomBuddyView::replaceBuddy});
        model->spinError->add({this, &SlotRoomBuddyView::onSpinError});
    }
    SlotRoomSignals::instance->gameStateChanged()->add({this, &SlotRoomBuddyView::applyStopSpeed});
    start();
}

void SlotRoomBuddyView::applyStopSpeed(Ref<SlotGameState> state)
{
    // The reels are sped up only between the arrival of the result and the next change of state.
    // That change gives the factor 1 and resets the frame rate.
    double factor = state == SlotGameState::SpinningResultArrived ? MirtazSpinProperties::stopSpeedFactor() : 1;
    if (factor != 1)
        StageHelper::applyFrameRateFactor(factor);
    else if (MirtazSpinProperties::HOOKED_STOP_SPEED)
        StageHelper::resetFrameRateFactor();
}

Ref<RaraClip> SlotRoomBuddyView::levelUpCelebrationHolder() const
{
    auto holder = view()->fishRaraClip("levelUpCelebrationHolder");
    return holder ? holder : view();
}

void SlotRoomBuddyView::subscribe()
{
    follow(BuddyTeamPm::instance->buddyUpdated);
    follow(team()->levelUp);
}

// The challenge's leader is preferred, and its fighter steps in if the leader is unknown or
// frozen. If the choice isn't among the team's active buddies, the first active one is taken. With
// no active buddy the choice stays as it is, even if it is frozen.
void SlotRoomBuddyView::showFighter()
{
    auto challenge = roomChallenge();
    if (!challenge)
        return;
    auto buddy = Buddy::getBuddy(challenge->leader);
    auto fighter = challenge->fighter ? Buddy::getBuddy(challenge->fighter->programName) : nullptr;
    if (fighter && (!buddy || buddy->isFrozen()))
        buddy = fighter;
    if (auto active = team()->unlockedActiveMirtaz(); (!buddy || !active->contains(buddy)) && !active->isEmpty())
        buddy = active->first();
    replaceBuddy(buddy);
}

void SlotRoomBuddyView::replaceBuddy(Ref<Buddy> buddy)
{
    auto place = view()->fishRaraClip("mainBuddy");
    if (!buddy || !place)
        return;
    // The view is created once and then reused, so the clip isn't bound twice.
    if (_buddyView)
        return _buddyView->setBuddy(buddy);
    _buddyView = make<BuddyView>(buddy);
    _buddyView->init(place);
}

// Returns the message's clip or, if there is none, the room's own, so the caller gets a clip
// either way. The icon and amount are set before "#Show" plays.
Ref<RaraClip> SlotRoomBuddyView::showPrize(Text label, double amount)
{
    auto message = view()->fishRaraClip("prizeMessage");
    if (!message)
        return view();
    stopAt("prizeIcon", label);
    ContainerUtils::updateSmartTextFieldWithSingleParam(message, "amountLabel", amount);
    message->gotoAndPlayIfExists("#Show");
    return message;
}

void SlotRoomBuddyView::onSpinError()
{
    // Set before the restart or the request for balances, so code that runs as part of them can
    // already see it.
    SlotRoomBuddyPm::instance->isLastSpinError = true;
    // There is no lobby to go back to, and nobody knows what became of a spin whose reels still turn.
    if (!SlotRoomManager::instance->gameState()->isReadyToSpin())
        ApplicationRestartHelper::requestRestart("Mirtaz spin error");
    else
        SlotRoomBuddyPm::instance->askForBalances();
}

// Filled once and without `start()`. After a change of the challenge, `show()` has to be called
// again.
BuddyChallengeView::BuddyChallengeView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    if (auto challenge = roomChallenge())
        show(challenge);
}

void BuddyChallengeView::show(Ref<BuddyChallenge> challenge)
{
    auto leader = Buddy::getBuddy(challenge->leader);
    write("chapterNameLabel", leader ? leader->chapterName : nullptr);
    write("levelNumberLabel", challenge->levelNumber + 1);

    auto goals = presentIn(challenge->goals);
    size_t index = 0;
    for (auto row : ContainerUtils::fishClipsByIndex(view(), "goal_")) {
        // The index only moves on while goals are left. With three rows and two goals, the third
        // row gets null and is hidden.
        auto goal = index < goals.size() ? goals[index++] : nullptr;
        row->setVisible(bool(goal));
        if (!goal)
            continue;
        // Progress beyond the target is cut off, so 12 of 10 is shown as "10/10". Enemy goals
        // count waves instead of damage, for example "2/5".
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

// Level and defeated waves form the key of the shown enemy, such as "7/2". While the key stays the
// same only the health is updated, and the enemy's clip isn't loaded or entered again.
void BuddyEnemyView::show(Ref<EnemyBuddyGoal> goal)
{
    // Stored first, because `showHealth()` compares against it.
    _goal = goal;
    auto wave = goal ? goal->currentWave() : nullptr;
    // The class name is needed because this class's own `show()` hides the inherited one.
    ClipView::show("health", bool(wave));
    Text key = wave ? Text::of(roomChallenge()->levelNumber) + "/" + goal->wavesDefeated() : Text();
    if (wave) {
        write("enemyNameLabel", wave->name);
        showHealth(goal);
    }
    if (std::exchange(_shown, key) == key)
        return;
    if (auto gone = std::exchange(_enemy, nullptr)) {
        gone->removeFromParent();
        // There are many enemies, each with a package of its own.
        if (Text package = gone->pak()->name(); !wave || BuddyTeam::getEnemyPakUrl(wave->enemyId) != package)
            RaraPakLibrary::disposeLibraryMedia(package);
    }
    if (!wave)
        return;
    auto load = make<RaraPakAvailabilityTask>(BuddyTeam::getEnemyPakUrl(wave->enemyId), AvailabilityLevel::GPU);
    // The player may have reached another wave while this was loading. The key then differs and
    // the outdated enemy isn't placed.
    load->getCompleteSignal()->addOnce({this, [this, key, wave] {
                                            if (_shown == key)
                                                place(wave);
                                        }});
    load->execute();
}

void BuddyEnemyView::place(Ref<BuddyEnemyWave> wave)
{
    // If the view went back to an earlier key while loading, two loads can match it. Removing the
    // current enemy keeps a second one from appearing on top.
    GuiUtils::removeFromParent(_enemy);
    _enemy = RaraPakLibrary::getLibrary(BuddyTeam::getEnemyPakUrl(wave->enemyId))->createRaraClipInstance("Enemy");
    auto holder = view()->fishRaraClip("enemyHolder");
    (holder ? holder : view())->addChild(_enemy);
    _enemy->gotoAndPlayIfExists("#Enter");
}

// `_goal` is what is on the screen and `goal` may be newer. If a wave has been defeated in
// between, the newer health belongs to the next enemy, so the shown one gets 0. Otherwise 50 left
// of 200 sets the bar to 0.25.
void BuddyEnemyView::showHealth(Ref<EnemyBuddyGoal> goal)
{
    auto wave = _goal->currentWave();
    double left = goal->wavesDefeated() == _goal->wavesDefeated() ? goal->healthLeft() : 0;
    writeNumber("healthLabel", left);
    fill("healthBar", wave && wave->health > 0 ? left / wave->health : 0);
}

// The damage is the progress made since the last `show()`: 340 against a shown 300 gives 40. It
// has to be asked for before `show()` takes over the new goal.
double BuddyEnemyView::damageTo(Ref<EnemyBuddyGoal> goal) const
{
    return goal && _goal ? goal->progress - _goal->progress : 0;
}

// Needs a goal that has already been shown. The label is chosen now, while the health changes only
// when the sequence runs. `_goal` stays the same, so the next enemy appears only with a later
// `show()`.
Ref<ITask> BuddyEnemyView::createHitTask(Ref<EnemyBuddyGoal> goal)
{
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &BuddyEnemyView::showHealth, goal});
    tasks->appendClipPlay(_enemy, goal->wavesDefeated() > _goal->wavesDefeated() ? "#Defeated" : "#Hit");
    return tasks;
}

BuddyAttackAnimationView::BuddyAttackAnimationView(Ref<RaraClip> clip) : BuddyClipView(clip)
{
    // The clip that entered the stage last is used for attacks. If a new one enters before the old
    // one leaves, the check keeps the old one from clearing it.
    StageHelper::listenToStage(clip, {this, [this] { _last = this; }}, {this, [this] {
                                                                            if (_last == this)
                                                                                _last = nullptr;
                                                                        }});
}

Ref<ITask> BuddyAttackAnimationView::createAttackTask(double damage)
{
    auto clip = _last ? _last->view() : nullptr;
    // An empty task lets callers add the attack to a sequence without checking whether there is a
    // clip.
    if (!clip)
        return make<NoOpTask>();
    ContainerUtils::updateSmartTextFieldWithSingleParam(clip, "damageLabel", damage);
    // A clip that marks its moment of impact gives the task "hit" instead of "complete", so the
    // damage can be shown before the clip has ended.
    return make<ClipPlayTask>(clip, "#Attack", false, clip->hasLabel("@event=hit") ? "hit" : "complete");
}

// Also serves as the base of `BuddyEnergyBetPanel`. The first update may run inside this
// constructor, where an `update()` overridden in a subclass wouldn't be reached.
MirtazEnergyBetLabelView::MirtazEnergyBetLabelView(Ref<RaraClip> clip) : BuddyClipView(clip) { start(); }
void MirtazEnergyBetLabelView::subscribe() { follow(NewTotalBetManager::instance->betChanged()); }

void MirtazEnergyBetLabelView::update() { write("betLabel", NewTotalBetManager::instance->totalBet()); }

// The base constructor has already called `start()`. A second call would listen to the stage
// twice.
BuddyEnergyBetPanel::BuddyEnergyBetPanel(Ref<RaraClip> clip) : MirtazEnergyBetLabelView(clip)
{
    onClick("betButton", {this, &BuddyEnergyBetPanel::changeBet});
}

// Goes through the bets in a circle: with bets of 1, 2 and 5, a click at 5 leads back to 1. Clicks
// are ignored during a spin or automatic spins, so the bet can't change in the middle of one.
void BuddyEnergyBetPanel::changeBet()
{
    auto machine = SlotMachinePm::instance;
    if (!SlotRoomManager::instance->gameState()->isReadyToSpin() || machine->isAutoSpinActive())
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
    // The hint lies over the controls and must not take their clicks.
    clip->setTouchable(false);
    start();
}

void ControlButtonHintView::subscribe()
{
    // The idle time starts when the clip enters the stage. This has to happen before the update
    // that follows `subscribe()`, or time spent off the stage could count as idle.
    _busyAt = Clock::the().milliseconds();
    follow(GameTimer::instance()->application());
    // The timer alone could miss a busy state that ends between two of its signals.
    if (SlotRoomManager::isActive())
        follow(SlotRoomManager::instance->signals()->gameStateChanged());
}

void ControlButtonHintView::update()
{
    constexpr double kUsualSeconds = 20;
    int now = Clock::the().milliseconds();
    auto room = view()->stage() ? SlotRoomManager::instance : nullptr;
    // Being off the stage, a running spin or an open popup each start the wait again. With 20
    // seconds and a last busy moment at 5,000, the hint appears once the clock reaches 25,000.
    if (!room || !room->gameState()->isReadyToSpin() || BaseMessagePopup::hasOpenModalWindow())
        _busyAt = now;
    bool isIdle = now - _busyAt >= view()->getClientProperty("idleSeconds", kUsualSeconds).toNumber() * 1000;
    // The labels are played only when the hint changes, since this runs at every timer signal and
    // would otherwise restart them.
    if (std::exchange(_isShown, isIdle) != isIdle)
        view()->gotoAndPlayIfExists(isIdle ? "#Show" : "#Hide");
}
