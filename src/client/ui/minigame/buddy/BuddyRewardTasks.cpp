/*
 * Shows and credits the rewards of several mini-games: currency, a new buddy, a second helping of
 * the last action's award, a broken piggy bank and sticker packs. In these tasks setMiniGameData
 * stores the data that the later calls read, initImpl builds the view, and startGameImpl begins a
 * chain of animations, clicks and payments that leads to dispatchComplete. The gain itself is
 * booked in grantImpl, apart from the animations. Where coins fly, grantUnseen runs before the
 * flight. The piggy bank and sticker tasks also use destroy to settle what their normal course has
 * not reached.
 */
#include "ui/minigame/buddy/BuddyRewardTasks.h"
#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/FlyingClipTask.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/ITask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/SafeHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "data/piggyBanks/PiggyBank.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "platform/display/Container.h"
#include "platform/events/Event.h"
#include "platform/log/Log.h"
#include "pm/PiggyBankPm.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/buddy/BuddyMiniGameTask.h"
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyRoomTasks.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/stickerAlbum/StickerAlbumView.h"

// ---- Coins, energy and gems ----

using Rewards = MirtazRewardsMiniGameTask;

void Rewards::setMiniGameData(Ref<MiniGameData> data) { _data = as<MirtazRewardsMiniGameData>(data); }
Ref<MiniGameData> Rewards::gameData() { return _data; }
void Rewards::initImpl() { _mainView = createMiniGameView("General_Mirtaz_Mini_Game"); }

void Rewards::startGameImpl()
{
    CustomizedView::create()
        ->winAmount(_data->winAmount())
        ->numericLabel("energyLabel", _data->energy)
        ->numericLabel("gemsLabel", _data->gems)
        ->apply(_mainView);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // This step comes before hideOrWait because the flight starts from a clip inside the view.
    steps->appendMethod({this, &Rewards::pay});
    steps->appendTask(hideOrWait("delayBeforeClose", 750));
    steps->appendMethod({this, &Rewards::dispatchComplete});
    steps->execute();
}

// Books the amounts first and then launches the same three from "coinsSource", so the flight shows
// what has already been credited.
void Rewards::pay()
{
    grantUnseen();
    fly(_mainView->fishRaraClip("coinsSource"), _data->winAmount(), _data->energy, _data->gems);
}

void Rewards::grantImpl()
{
    // A negative win counts as 0 and cannot lower the balance: -50 adds nothing. Energy and gems
    // need no such limit here, because their helpers ignore amounts of 0 or less.
    addCoins(std::max(_data->winAmount(), 0.));
    addEnergy(_data->energy);
    addGems(_data->gems);
}

// ---- A new buddy ----

using Unlock = BuddyUnlockMiniGameTask;
static constinit Log logger(Unlock::record);

void Unlock::setMiniGameData(Ref<MiniGameData> data) { _data = as<BuddyUnlockMiniGameData>(data); }
Ref<MiniGameData> Unlock::gameData() { return _data; }

// _buddy is set by initImpl. A call before that returns just the packages named by the data, and a
// later one adds the buddy's animation.
Ref<List<Text>> Unlock::getPakUrls()
{
    auto urls = _data->pakUrls();
    if (_buddy)
        urls->push(_buddy->animationPakUrl);
    return urls;
}

void Unlock::initImpl()
{
    _mainView = createMiniGameView("Buddy_Unlock_Mini_Game");
    _buddy = _data->buddy;
}

// Without a usable buddy the view is hidden and the sequence goes straight to its end, so the game
// still completes. Otherwise the buddy is shown, granted and then collected.
void Unlock::startGameImpl()
{
    auto steps = createSteps();
    if (_data->hasError() || !_buddy) {
        Text error = _data->hasError() ? _data->error : Text("The unlock has no buddy");
        logger.error(error);
        _mainView->setVisible(false);
        if (auto notice = ApplicationPm::isDevModeOrTestPlayer() ? DebugMessagePopup::showSmallPopup(error) : nullptr)
            steps->appendTask(make<SignalBasedTask>(notice->getCompleteSignal()));
        // Its popup is not on the stage yet, and could not close.
        steps->appendFrameDelay(1);
    } else {
        auto view = make<BuddyView>(_buddy);
        view->init(_mainView->fishRaraClip("unlockedBuddyView"));
        view->replaceAnimationClip(_buddy->createAnimationClip());
        // onPlayDance gets the BuddyView back from this property, so the property must be set on
        // the clip that dispatches the event.
        _mainView->putClientProperty("$view", view);
        _mainView->addEventListener("play_dance", {this, &Unlock::onPlayDance});

        steps->appendClipPlay(_mainView, "#Introduction");
        steps->appendFrameDelay(1000);
        // The team receives the buddy before the popup about stronger buddies is queued and before
        // "collectButton" is waited for. The click therefore closes the view but decides nothing
        // about the reward.
        steps->appendMethod({this, &Unlock::grant});
        steps->appendTask(ReplaceStrongerBuddyPopup::createFutureTask(
            _buddy, {this, [this] { keepLoaded(_buddy->animationPakUrl); }}));
        steps->appendTask(clickOn("collectButton"));
        steps->appendClipPlay(_mainView, "#Hide");
    }
    steps->appendMethod({this, &Unlock::dispatchComplete});
    steps->execute();
}

// Finds the BuddyView through the event's target, not through a field of the task. If the target
// carries no such view, the event has no effect.
void Unlock::onPlayDance(Ref<Event> event)
{
    if (auto view = as<RaraClip>(event->target())->getClientProperty("$view").as<BuddyView>())
        view->playAnimationTaskAndIdle("BigWin");
}

void Unlock::grantImpl()
{
    // Reads the buddy from the data instead of _buddy, so the grant does not depend on initImpl
    // having run.
    auto team = BuddyTeam::team;
    auto buddy = _data->buddy;
    if (_data->hasError() || !buddy || !team)
        return;
    // The program name identifies a buddy. One that the team already has is updated in place,
    // because pushing it again would list it twice.
    if (team->getBuddyByProgramName(buddy->programName))
        team->updateBuddy(buddy);
    else
        team->mirtaz->push(buddy);
    // Listeners are told after the team has changed, for a new buddy as well as for an updated
    // one.
    BuddyTeamPm::instance->buddyUpdated->dispatch(buddy);
}

// ---- More of the last action ----

using LastAction = LastActionAwardMiniGameTask;
constexpr auto kLevelUp = "LevelUp", kAttackCard = "LootBoxAttackCard";

void LastAction::setMiniGameData(Ref<MiniGameData> data) { _data = as<LastActionAwardMiniGameData>(data); }
Ref<MiniGameData> LastAction::gameData() { return _data; }
void LastAction::initImpl() { _mainView = createMiniGameView("com.orvanta.currency.LastActionAwardMiniGame"); }

Text LastAction::property(Text key) const { return _data->properties ? _data->properties->get(key) : nullptr; }
// A missing or unreadable amount counts as 0, so it adds nothing when it is granted. For
// addition() the default is 1, which stands for one card.
double LastAction::amount(Text key) const { return NumberUtils::parseNumber(property(key), 0); }
int LastAction::addition() const { return NumberUtils::parseInt(property("addition"), 1); }

void LastAction::startGameImpl()
{
    auto steps = createSteps();
    if (_data->actionType != kLevelUp) {
        logger.warn("The award of the last action \"" + _data->actionType + "\" has nothing to show");
        steps->appendFrameDelay(1);
        // There is no executor to pass on from here, hence the null task. The call either hands
        // the cards to the current chest or falls back to the base class.
        steps->appendMethod({this, &LastAction::executeWithoutPopupImpl, Ref<ITask>()});
        return steps->execute();
    }
    findRewards();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendMethod({this, &LastAction::doubleRewards});
    // The view can set its own pause in this client property; 700 applies if it doesn't.
    steps->appendFrameDelay(_mainView->getClientProperty("delayBeforeOutroduction", 700).toInt());
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &LastAction::onOutroductionCompleted});
    steps->execute();
}

// Looks for the level-up's reward slots, "reward_0" to "reward_9", and prepares a counter for the
// coins and one for the energy. The search starts at the tagged root above the view, because the
// slots may lie outside this task's own clip. A counter that stays null means that this reward
// isn't shown, and grantImpl relies on that. If two slots show the same kind, the later one is
// used.
void LastAction::findRewards()
{
    constexpr int kSlots = 10;
    auto root = as<Container>(ContainerUtils::findRootTaggedParent(_mainView));
    auto rewards = ContainerUtils::fishClip(root ? root : Ref<Container>(_mainView), "rewards");
    for (int i = 0; rewards && i < kSlots; ++i) {
        auto slot = rewards->getRaraClip(Text("reward_") + i);
        auto field = slot ? slot->fishSmartTextField("valueLabel") : nullptr;
        if (!field)
            continue;
        // Before a tick-up clears it.
        double shown = GuiUtils::guessNumber(as<ITextField>(field)->text());
        for (auto [label, tickup] : {std::pair{"#Reward_Coins", &_coinsTickup}, {"#Reward_Energy", &_energyTickup}}) {
            // A slot shows a reward once its playhead has reached the label. With coins at frame
            // 10 and energy at frame 20, frame 15 means coins, as energy is still ahead. At frame
            // 25 both are passed, and the next check drops coins in favour of energy.
            if (!slot->hasLabel(label) || slot->getFrameNumber(label) > slot->currentFrame())
                continue;
            // A slot that has passed both labels shows the later one.
            Text other = tickup == &_coinsTickup ? "#Reward_Energy" : "#Reward_Coins";
            if (slot->hasLabel(other) && slot->getFrameNumber(other) > slot->getFrameNumber(label)
                && slot->getFrameNumber(other) <= slot->currentFrame())
                continue;
            *tickup = make<TickupHelper>(field);
            (*tickup)->setValue(std::isnan(shown) ? amount(tickup == &_coinsTickup ? "coins" : "energy") : shown);
        }
    }
}

// The counters run up to twice the amount, while the grant adds the amount once. With coins of
// "500" the label ends at 1000 and grantImpl adds 500, the part beyond the level-up's own reward.
// The notification goes out before the counters and the grant.
void LastAction::doubleRewards()
{
    BuddyChallengeLevelUpTask::notifyLevelUpRewardsDoubled();
    if (_coinsTickup)
        _coinsTickup->tickup(2 * amount("coins"), 1);
    if (_energyTickup)
        _energyTickup->tickup(2 * amount("energy"), 1);
    grantUnseen();
}

void LastAction::onOutroductionCompleted()
{
    // A hook that returns true takes over the ending: this method then neither plays "#Hide" nor
    // completes the task.
    if (notifyAspectSafely<"LastActionAwardMiniGameTask.onOutroductionCompleted">(this))
        return;
    // Else the coins of the celebration bring the balance up.
    if (!BuddyChallengeLevelUpTask::isCelebrating())
        UserPm::instance->updateVisualBalanceFromModel();
    play(_mainView, "#Hide", {this, &LastAction::dispatchComplete});
}

void LastAction::executeWithoutPopupImpl(Ref<ITask> miniGameExecutor)
{
    auto chest = ChestBenefitSequenceV2::current;
    // Cards can be shown only on a chest that is open at this moment. In the other cases the base
    // class decides what happens.
    if (_data->actionType != kAttackCard || !chest)
        return BuddyMiniGameTask::executeWithoutPopupImpl(miniGameExecutor);
    // With a chest present, grantImpl leaves the cards alone. The chest's task below gets the
    // buddy, the number of cards and both flags instead, so the cards are not added twice.
    grant();
    auto steps = createSteps();
    steps->appendTask(chest->createVideoAdUpdateTask(property("buddy"), addition(), property("buddyUnlocked") == "true",
        property("newAttackCardAvailable") == "true"));
    steps->appendMethod({this, &LastAction::dispatchComplete});
    steps->execute();
}

// Level-up rewards are added to the balance, and attack cards to the team unless a chest is
// handling them. Without a view both level-up amounts count. With one, coins of 500 and energy of
// 20 where just coins have a slot give 500 coins and no energy.
void LastAction::grantImpl()
{
    if (_data->actionType == kLevelUp) {
        // Where it is shown, only what has a slot is doubled.
        if (_coinsTickup || !_mainView)
            addCoins(amount("coins"));
        if (_energyTickup || !_mainView)
            addEnergy(toInt32(amount("energy")));
    } else if (_data->actionType == kAttackCard && !ChestBenefitSequenceV2::current && BuddyTeam::team) {
        BuddyTeamPm::instance->addAttackCards(property("buddy"), addition(), property("buddyUnlocked") == "true");
    }
}

// ---- The piggy bank ----

using Piggy = PiggyBankMiniGameTask;

void Piggy::setMiniGameData(Ref<MiniGameData> data) { _data = as<PiggyBankBreakMiniGameData>(data); }
Ref<MiniGameData> Piggy::gameData() { return _data; }

Ref<List<Text>> Piggy::getPakUrls()
{
    auto urls = _data->pakUrls();
    // Passing null asks for the buddy that leads the user's own team, since this is the player's
    // own bank. Registering the art also sets what the "@replace_content" labels show, so this
    // call does more than list packages.
    if (Brand::Mirtaz->isActive())
        urls->append(*registerChapterArt(chapterBuddyOf(nullptr)));
    return urls;
}

void Piggy::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.piggyBank.PiggyBankMiniGamePopup");
    if (!_mainView)
        return;
    CustomizedView::create()
        ->numericLabel("coinsLabel", _data->winAmount())
        ->winAmount(_data->winAmount())
        ->numericLabel("energyLabel", _data->energy)
        ->apply(_mainView);
    // Hooks are notified after the labels have been filled, so they see the finished view and can
    // still change it before the game starts.
    notifyAspect<"PiggyBankMiniGameTask">(named("task", this, "mainView", _mainView, "gameData", _data));
}

void Piggy::startGameImpl()
{
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("closeButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // A view that turns the flight off skips both the payment and the wait for it. The bank is
    // still updated before completion.
    if (launchesCoins()) {
        steps->appendMethod({this, &Piggy::pay});
        steps->appendTask(hideOrWait("delayBeforeClose", 500));
    }
    steps->appendMethod({this, &Piggy::updateBank});
    steps->appendMethod({this, &Piggy::dispatchComplete});
    steps->execute();
}

void Piggy::pay()
{
    grantUnseen();
    fly(coinsSourceOr("closeButton"), _data->winAmount(), _data->energy);
}

void Piggy::grantImpl()
{
    // Mirrors the condition in startGameImpl: a view without a flight credits neither coins nor
    // energy here.
    if (!launchesCoins())
        return;
    addCoins(std::max(_data->winAmount(), 0.));
    if (Brand::Mirtaz->isActive())
        addEnergy(_data->energy);
}

// Called by the sequence and again by destroy, so an early end still updates the bank. The flag is
// set before the other conditions are tested, which means that the first call uses up the single
// attempt even if there is no bank to pass on.
void Piggy::updateBank()
{
    if (!std::exchange(_isBankUpdated, true) && _data->piggyBank && PiggyBankPm::instance)
        PiggyBankPm::instance->update(_data->piggyBank);
}

// ---- Sticker packs ----

using Stickers = StickerAlbumMiniGameTask;

void Stickers::setMiniGameData(Ref<MiniGameData> data) { _data = as<StickerPackMiniGameData>(data); }
Ref<MiniGameData> Stickers::gameData() { return _data; }

Ref<List<Text>> Stickers::getPakUrls()
{
    auto urls = _data->pakUrls();
    urls->append(*findAdditionalPakUrls());
    return urls;
}

Ref<List<Text>> Stickers::findAdditionalPakUrls() const
{
    auto urls = make<List<Text>>();
    if (!_data->openPacksResponse || !_data->stickerAlbum)
        return urls;
    // Picks without a page and pages with blank art are left out, and a package is listed once.
    // Three stickers on pages A, A and B give two packages.
    for (auto pick : presentIn(_data->openPacksResponse->picks))
        if (auto page = _data->stickerAlbum->getPageBySticker(pick->stickerName))
            if (page->artPakUrl && page->artPakUrl.trim() && !urls->contains(page->artPakUrl))
                urls->push(page->artPakUrl);
    return urls;
}

void Stickers::initImpl()
{
    constexpr int kPauseAfterFlight = 3000;
    _mainView = createMiniGameView("com.orvanta.minigame.stickerAlbum.StickerAlbumAwardMiniGamePopup");
    if (!_mainView)
        return;
    auto album = _data->stickerAlbum;
    // Without an album there is no pack, and showPackArt then leaves the art on its current frame.
    _pack = album ? album->getStickerPack(_data->stickerPackId) : nullptr;
    CustomizedView::create()
        ->processRaraClip("stickerPackArt", {this, &Stickers::showPackArt})
        ->numericLabel("quantityLabel", _data->quantity)
        ->processRaraClip(
            "stickerAlbumView", {this, [album](Ref<RaraClip> clip) { make<StickerAlbumView>(album)->init(clip); }})
        ->apply(_mainView);
    // Whether the view has "flyingPacks" decides the course of the game: a flight task exists just
    // in that case, and later methods test it. The callback dresses the copies with the art of
    // this pack.
    if (auto packs = _mainView->fishRaraClip("flyingPacks")) {
        Function<void(Ref<RaraClip>)> dress{
            this, [this](Ref<RaraClip> copy) { showPackArt(copy->fishRaraClip("packArt")); }};
        _flyingPacks = make<FlyingClipTask>(packs, _data->quantity, dress);
        _flyingPacks->preCompleteDelay = kPauseAfterFlight;
    }
}

void Stickers::showPackArt(Ref<RaraClip> art) const
{
    if (art && _pack)
        art->gotoAndStopIfExists("#Art_" + _pack->groupName);
}

void Stickers::startGameImpl()
{
    // The flag records that the glass is up, so that letPacksFly or destroy, whichever comes
    // first, takes it down once.
    if ((_hasGlass = bool(_flyingPacks)))
        ModulesGuiUtils::addGlass();
    if (_mainView->stage())
        onAddedToStage();
    else
        _mainView->addEventListener("addedToStage", {this, &Stickers::onAddedToStage});
}

void Stickers::onAddedToStage()
{
    // Without this, putting the view on the stage again would replay the introduction and start
    // the game a second time.
    _mainView->removeEventListener("addedToStage", {this, &Stickers::onAddedToStage});
    play(_mainView, "#Introduction", {this, &Stickers::onIntroductionComplete});
}

// Chooses one of three endings. Flying packs come first, then packs that the album view opens at
// once if there is a response, and else the buttons. A view with neither button leaves by itself,
// as no click could end it.
void Stickers::onIntroductionComplete()
{
    if (_flyingPacks)
        return letPacksFly();
    if (auto album = _mainView->fishRaraClip("stickerAlbumView"); album && _data->openPacksResponse) {
        auto end = [this] {
            grant();
            dispatchComplete();
        };
        return StickerAlbumView::showOpenResponse(
            GuiUtils::getViewManager(album).as<StickerAlbumView>(), _data->openPacksResponse, {this, end});
    }

    auto collect = _mainView->fishSmartButton("collectButton"), open = _mainView->fishSmartButton("openAlbumButton");
    if (collect)
        collect->clicked()->addOnce({this, &Stickers::leave, false});
    if (open)
        open->clicked()->addOnce({this, &Stickers::leave, true});
    if (!collect && !open)
        leave(false);
}

void Stickers::letPacksFly()
{
    constexpr double kPauseBeforeClosing = 5000;
    _hasGlass = false;
    ModulesGuiUtils::removeGlass();
    // The hint must be set before dispatchComplete, so that the popup stays open while the packs
    // are in the air. closeHost then closes it after the pause.
    _data->runtimeHints->put(CLOSE_POPUP_ON_COMPLETE, false);
    auto onArrived = [this] {
        grant();
        TimeoutHelper::invokeLater({this, &Stickers::closeHost}, kPauseBeforeClosing);
    };
    _flyingPacks->getCompleteSignal()->addOnce({this, onArrived});
    dispatchComplete();
    // Whoever heard that may have ended the game.
    if (_flyingPacks)
        _flyingPacks->execute();
}

// Both buttons lead here, and the first click wins. A second one during "#Outroduction" would
// otherwise change _opensAlbum and end the game twice.
void Stickers::leave(bool opensAlbum)
{
    if (std::exchange(_isLeaving, true))
        return;
    _opensAlbum = opensAlbum;
    play(_mainView, "#Outroduction", {this, &Stickers::onOutroductionComplete});
}

void Stickers::onOutroductionComplete()
{
    if (notifyAspectSafely<"StickerAlbumMiniGameTask.onOutroductionComplete.before">(this))
        return;
    // Such a view updates the model itself by dispatching "update_model", so the change can
    // coincide with a moment in its animation. Otherwise the album is updated right away.
    if (_mainView->getClientProperty("update_model_by_event", false).toBoolean())
        _mainView->addEventListener("update_model", {this, &Stickers::updateModel});
    else
        grant();
    // The album is fetched from the model by its id, after the grant above, so the popup shows the
    // album that the model now holds.
    if (_opensAlbum && _data->stickerAlbum)
        if (auto album = StickerAlbumPm::instance->getStickerAlbum(_data->stickerAlbum->id))
            StickerAlbumView::showInPopup(album);
    dispatchComplete();
}

void Stickers::grantImpl() { updateModel(); }

// Hands the whole album from the data to the model instead of adding single stickers. It is
// separate from grantImpl because the "update_model" listener calls it directly.
void Stickers::updateModel()
{
    if (_data->stickerAlbum)
        StickerAlbumPm::instance->updateAlbum(_data->stickerAlbum);
}

void Stickers::destroy()
{
    if (std::exchange(_hasGlass, false))
        ModulesGuiUtils::removeGlass();
    // It has completed before its packs arrive, so its host grants nothing.
    if (auto flight = std::exchange(_flyingPacks, nullptr)) {
        flight->cancel();
        // updateModel uses the instance without a check, so the grant is skipped once the album
        // model is gone.
        if (StickerAlbumPm::instance)
            grant();
    }
}
