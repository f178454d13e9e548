/*
 * Plays the announcements of the rewards and pays them. The tasks with a view of their own build a
 * sequence of clips and clicks whose last step completes the task. Where a task has a grantImpl(),
 * it holds what the reward changes and is reached through grant(), so that a flow without a popup,
 * or one cut short, pays by the same code. The daily bonus and the fire jackpot are shown by other
 * objects, which can pay the reward themselves. MultiplierWinAnimationTask counts up the win of
 * the time jackpot.
 */
#include "ui/minigame/rewards/RewardMiniGameTasks.h"

#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "common/CommonSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/gui/tomahawk/CurrencyLauncher.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/currencies/Currency.h"
#include "data/dailyBonus/DailyBonusLogin.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "data/minigame/RewardMiniGameData.h"
#include "data/minigame/TimeProgressiveJackpot.h"
#include "data/prizeQuest/PrizeQuest.h"
#include "data/promotion/RewardPayloads.h"
#include "modules/ModuleClasses.h"
#include "platform/tween/Tween.h"
#include "pm/InboxPm.h"
#include "pm/LobbyPm.h"
#include "pm/PrizeQuestPm.h"
#include "pm/UserPm.h"
#include "pm/currencies/CurrencyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/dailyBonus/DailyBonusPopup.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/fireJackpot/FireJackpotRewardTaskFactory.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "ui/prizeQuest/PrizeQuestView.h"
#include "ui/rooms/RaraPaksGC.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/ITopBarView.h"

// ---- A currency ----

void CurrencyAwardMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<CurrencyAwardMiniGameData>(data); }
Ref<MiniGameData> CurrencyAwardMiniGameTask::gameData() { return _data; }

void CurrencyAwardMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.currency.CurrencyAwardMiniGame");
}

void CurrencyAwardMiniGameTask::startGameImpl()
{
    gotoArtByProgramName();
    CustomizedView::create()->winAmount(_data->awardedAmount)->apply(_mainView);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::launchCurrency});
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    // The balance is raised after the launch and the wait, so that the currency has had time to
    // fly.
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::grant});
    steps->appendMethod({this, &CurrencyAwardMiniGameTask::dispatchComplete});
    steps->execute();
}

void CurrencyAwardMiniGameTask::launchCurrency()
{
    auto currency = _data->currency;
    if (!currency)
        return;
    auto source = _mainView->fishRaraClip("launcherSource");
    // The award is a double but the launchers take an int, so 3000000000 becomes 2147483647. This
    // affects the flight only: grantImpl() adds actualAwardedAmount without this limit.
    int amount = toInt32(std::min(_data->awardedAmount, double(std::numeric_limits<int>::max())));
    // Energy, gems and coins have launchers of their own. Any other currency needs a source clip
    // to fly at all, and its number of units is capped by the clip's "max_units": an award of 250
    // with the default of 10 launches 10.
    if (currency->isEnergy())
        EnergyLauncherHelper::moveToBottom(source, amount);
    else if (currency->isGems())
        GemsLauncherHelper::moveToMainView(source, amount);
    else if (currency->isCoins())
        CoinsLauncherHelper::moveCoinsToTopBar(source);
    else if (source)
        CurrencyLauncher::launchCurrency(
            source, currency->programName, std::min(amount, source->getClientProperty("max_units", 10).toInt()));
}

void CurrencyAwardMiniGameTask::grantImpl()
{
    // The currency belongs to another answer than the award.
    AnswerInProgress paidBy(_data->callTimes());
    // paidBy stays in scope until the method returns, so the balance changes while it is alive.
    if (_data->currency)
        CurrencyPm::instance->incrementBalanceByProgramName(_data->currency->programName, _data->actualAwardedAmount);
}

// ---- The daily bonus ----

void DailyBonusMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<DailyBonusMiniGameData>(data); }
Ref<MiniGameData> DailyBonusMiniGameTask::gameData() { return _data; }

void DailyBonusMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // Without one the popup would claim a bonus.
    if (!_data->dailyBonus)
        return dispatchComplete();
    // The task ends with the popup, whose complete signal is passed on. A bonus that has been
    // granted already is marked as paid, so that the popup doesn't pay it again.
    auto popup = make<DailyBonusPopup>(_data->dailyBonus);
    popup->getCompleteSignal()->addOnce({this, &DailyBonusMiniGameTask::dispatchComplete});
    if (isGranted())
        popup->markPaid();
    // Set before the popup is shown. From here on a grant() adds no coins in grantImpl(), since
    // the popup pays.
    _hasPopup = true;
    popup->show();
}

// Without a popup, which pays the bonus itself.
void DailyBonusMiniGameTask::grantImpl()
{
    if (!_hasPopup && _data->dailyBonus)
        addCoins(_data->dailyBonus->totalAmount);
}

// ---- A fire jackpot's reward ----

static void credit(FireJackpotRewardMiniGameData& data, bool isShown)
{
    // One reward can come through here more than once: the popup calls this in collect() and again
    // in dispatchComplete(). Paying only once therefore depends on rewardData->credit() itself.
    if (!data.rewardData || !UserPm::instance)
        return;
    data.rewardData->credit();
    // While coins fly, isShown is false and the visible balance is left alone, although the model
    // already has the reward.
    if (isShown)
        UserPm::instance->updateVisualBalanceFromModel();
}

void FireJackpotRewardMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<FireJackpotRewardMiniGameData>(data);
}

Ref<MiniGameData> FireJackpotRewardMiniGameTask::gameData() { return _data; }
void FireJackpotRewardMiniGameTask::grantImpl() { credit(*_data, true); }

void FireJackpotRewardMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    steps->appendTask(createRewardTask());
    // Both listeners are added before execute(), so that a sequence that ends at once is not
    // missed.
    steps->getCompleteSignal()->addOnce({this, &FireJackpotRewardMiniGameTask::completeQuietly});
    CommonSignals::roomDestroying->addOnce({this, &FireJackpotRewardMiniGameTask::onRoomLeft});
    steps->execute();
}

// The show of a room stops with it, and would never end.
void FireJackpotRewardMiniGameTask::onRoomLeft()
{
    // The reward is paid right away, but completion is put off with a delay of 0, so that it
    // doesn't run in the middle of the dispatch of roomDestroying.
    grant();
    TimeoutHelper::invokeLater({this, &FireJackpotRewardMiniGameTask::completeQuietly}, 0);
}

Ref<ITask> FireJackpotRewardMiniGameTask::createRewardTask()
{
    // There may be no factory, or it may return no task. In both cases the popup shows the reward,
    // followed by the factory's reset task if it provides one.
    auto room = FireJackpotRewardTaskFactory::instance;
    if (auto show = room ? room->createTask(_data) : nullptr)
        return show;
    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<FireJackpotRewardMiniGameWinPopup>(_data));
    if (auto reset = room ? room->createResetTask(_data) : nullptr)
        tasks->appendTask(reset);
    return tasks;
}

void FireJackpotRewardMiniGameWinPopup::showImpl()
{
    // Without a pak or a reward there is nothing to show or collect, so the popup closes at once.
    // A reward that only lacks its art is still credited in dispatchComplete().
    if (isBlank(_data->pakUrl) || !_data->rewardData)
        return closePopup();
    initOnRaraPakInGpu(_data->pakUrl, {this, &FireJackpotRewardMiniGameWinPopup::init});
}

void FireJackpotRewardMiniGameWinPopup::init()
{
    popup = RaraPakLibrary::getLibrary(_data->pakUrl)
                ->createRaraClipInstance("com.orvanta.minigame.FireJackpotRewardWinPopup");
    // The reward's programName selects the frame of the art: "gold" goes to "#gold".
    CustomizedView::create()
        ->raraClipGoto("rewardArt", "#" + _data->rewardData->programName)
        ->winAmount(_data->winAmount())
        ->apply(popup);
    ContainerUtils::fishSmartButton(popup, "collectButton", {this, &FireJackpotRewardMiniGameWinPopup::collect});
}

void FireJackpotRewardMiniGameWinPopup::collect()
{
    // Credits the model before the coins start, and leaves the visible balance alone.
    // _areCoinsFlying makes dispatchComplete() do the same when the popup closes 750 milliseconds
    // later.
    credit(*_data, false);
    _areCoinsFlying = true;
    auto source = popup->fishRaraClip("collectButton");
    TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, 750);
    CoinsLauncherHelper::moveCoinsToTopBar(source);
}

void FireJackpotRewardMiniGameWinPopup::dispatchComplete()
{
    // Pays a popup that was closed without a click. No coins fly then, so the visible balance is
    // updated at once. The credit comes before the base class reports completion, so that
    // listeners find the reward paid.
    credit(*_data, !_areCoinsFlying);
    BaseMessagePopup::dispatchComplete();
}

// ---- Free spins ----

void FreeSpinsMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<FreeSpinsMiniGameData>(data); }
Ref<MiniGameData> FreeSpinsMiniGameTask::gameData() { return _data; }

void FreeSpinsMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("$com.orvanta.minigame.FreeSpinsPopup");
    if (!_mainView)
        return;
    CustomizedView::create()
        ->label("freeSpinsQuantityLabel", Text::of(_data->quantity()))
        ->processRaraClip("imageHolder", {this, &FreeSpinsMiniGameTask::showRoomLogo})
        ->apply(_mainView);
}

void FreeSpinsMiniGameTask::showRoomLogo(Ref<RaraClip> holder)
{
    // A room that the lobby doesn't find leaves the holder as the art made it, and _logoTask stays
    // null.
    auto room = LobbyPm::instance->getRoomById(_data->roomId());
    if (!room)
        return;
    auto type = RoomSymbolType::fromName(holder->getClientProperty("roomSymbolType", "Square").toText());
    _logoTask = room->getRoomSymbolMediaLoaderTask(holder, type);
    // Registers the logo's pak under this task before loading starts. destroy() removes the entry
    // with the same name and owner, so the two calls have to be changed together.
    RaraPaksGC::add(_logoTask->pakName(), this);
    _logoTask->execute();
}

void FreeSpinsMiniGameTask::startGameImpl()
{
    silenceGameSoundsIfAsked(GameSoundMixerSource::FreeSpinsMiniGame);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Play");
    steps->appendTask(clickOn("playButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // Closes the inbox popup before the jump, so that it doesn't stay open when the room changes.
    steps->appendMethod(GameSignals::instance->closeInboxPopup->dispatcher());
    steps->appendMethod({this, &FreeSpinsMiniGameTask::jumpToRoom});
    steps->execute();
}

void FreeSpinsMiniGameTask::jumpToRoom()
{
    // The lambda holds a copy of the room's id and not the task, so the login doesn't need the
    // task to be alive after dispatchComplete().
    turn([roomId = _data->roomId()] { SharedRoomManager::loginToRoom(roomId); });
    dispatchComplete();
}

void FreeSpinsMiniGameTask::destroy()
{
    // Emptying the field first means that a second destroy() finds nothing to undo. The pak's name
    // is read while the loader still exists, so the removal comes before cancel() and destroy().
    if (auto logo = std::exchange(_logoTask, nullptr)) {
        RaraPaksGC::remove(logo->pakName(), this);
        logo->cancel();
        logo->destroy();
    }
}

// ---- A gift in the inbox ----

void InboxDeliveryMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<InboxDeliveryMiniGameData>(data); }
Ref<MiniGameData> InboxDeliveryMiniGameTask::gameData() { return _data; }

void InboxDeliveryMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("$com.orvanta.minigame.InboxDeliveryPopup");
    notifyAspect<"InboxDeliveryMiniGameTask">(named("task", Ref(this), "mainView", _mainView, "gameData", _data));
}

void InboxDeliveryMiniGameTask::startGameImpl()
{
    // The gift is granted before the first clip plays, so it doesn't depend on the player's
    // clicks. The later steps only present it.
    updateInbox();
    silenceGameSoundsIfAsked(GameSoundMixerSource::InboxDeliveryMiniGame);
    showMultiplier();
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#PreIntroduction");
    steps->appendTask(clickOn("playIntroductionButton"));
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendMethod({this, &InboxDeliveryMiniGameTask::showBet});
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &InboxDeliveryMiniGameTask::finish});
    steps->execute();
}

void InboxDeliveryMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    // finish() and destroy() read the null view as a flow without a popup: the delay is then 1000,
    // and destroy() doesn't touch the notification.
    _mainView = nullptr;
    updateInbox();
    finish();
}

void InboxDeliveryMiniGameTask::updateInbox()
{
    // Has to come before grant(), whose refresh may fetch the message that this task announces.
    InboxPm::instance->setNewMessagesNotificationEnabled(false);
    grant();
}

void InboxDeliveryMiniGameTask::grantImpl()
{
    // A missing top bar or pak only skips the new indicator. The inbox is refreshed in any case.
    if (auto topBar = TopBarViewHelper::getInstance(); topBar && !_data->indicatorPakUrl.isNull())
        topBar->setNewMessageIndicatorPakName(_data->indicatorPakUrl);
    InboxPm::instance->refreshNow();
}

void InboxDeliveryMiniGameTask::showMultiplier()
{
    auto clip = _mainView->fishRaraClip("multiplierClip");
    if (!clip)
        return;
    // A multiplier of 10 asks for "#Multiplier_10", with "#Multiplier_Other" for values without a
    // frame. The label shows the number itself in both cases.
    clip->gotoAndStopIfExists(Text("#Multiplier_") + _data->multiplier, "#Multiplier_Other");
    ContainerUtils::updateSmartTextField(clip, "multiplierLabel", Text::of(_data->multiplier));
}

void InboxDeliveryMiniGameTask::showBet()
{
    ContainerUtils::updateSmartTextField(
        _mainView, "autoGiftBetLabel", NumberFormatUtils::formatNumber(_data->autoGiftBet));
}

void InboxDeliveryMiniGameTask::finish()
{
    // The view can set its own delay in milliseconds through "enableNotificationsTimeoutMillis".
    double delay = _mainView ? _mainView->getClientProperty("enableNotificationsTimeoutMillis", 1000).toNumber() : 1000;
    TimeoutHelper::invokeLater({InboxPm::instance, &InboxPm::setNewMessagesNotificationEnabled}, delay, {true});
    completeQuietly();
}

// Without art there was nothing to watch, and the timer alone ends the quiet.
void InboxDeliveryMiniGameTask::destroy()
{
    // Turns the notification on without waiting for the timer, and also when the task is destroyed
    // before finish() has run.
    if (_mainView && InboxPm::instance)
        InboxPm::instance->setNewMessagesNotificationEnabled(true);
}

// ---- Moves in a prize quest ----

void PrizeQuestMovesMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<PrizeQuestMovesMiniGameData>(data);
}

Ref<MiniGameData> PrizeQuestMovesMiniGameTask::gameData() { return _data; }

void PrizeQuestMovesMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.minigame.prizeQuest.PrizeQuestMovesMiniGamePopup");
    if (!_mainView)
        return;
    auto parts = CustomizedView::create()->numericLabel("quantityLabel", _data->quantity);
    // Without a quest the board's clip isn't processed, and the view shows just the quantity.
    if (auto quest = _data->prizeQuest)
        parts->processRaraClip(
            "prizeQuestView", {this, [quest](Ref<RaraClip> board) { make<PrizeQuestView>(quest)->init(board); }});
    parts->apply(_mainView);
}

void PrizeQuestMovesMiniGameTask::startGameImpl()
{
    // The buttons stay off during the introduction, so that a click can't come before
    // waitForChoice() listens for it.
    allowChoice(false);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendAsyncMethod({this, &PrizeQuestMovesMiniGameTask::waitForChoice});
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &PrizeQuestMovesMiniGameTask::finish});
    steps->execute();
}

void PrizeQuestMovesMiniGameTask::allowChoice(bool allowed)
{
    for (auto* name : {"collectButton", "openQuestButton"})
        if (auto button = _mainView->fishSmartButton(name))
            button->setResponsive(allowed);
}

void PrizeQuestMovesMiniGameTask::waitForChoice(Ref<Signal<>> done)
{
    auto collect = _mainView->fishSmartButton("collectButton"), open = _mainView->fishSmartButton("openQuestButton");
    // With no button to click, the step ends here, as the sequence would otherwise never go on.
    if (!collect && !open)
        return done->dispatch();
    allowChoice(true);
    auto choose = [=, this](Ref<SmartButton> chosen) {
        // The other button still has its listener. Turning both off keeps a second click from
        // dispatching done again or changing the choice.
        allowChoice(false);
        _opensQuest = chosen == open;
        done->dispatch();
    };
    for (auto& button : {collect, open})
        if (button)
            button->clickedWithButton()->addOnce({this, choose});
}

void PrizeQuestMovesMiniGameTask::grantImpl()
{
    if (_data->prizeQuest)
        PrizeQuestPm::instance->updateQuest(_data->prizeQuest);
}

void PrizeQuestMovesMiniGameTask::finish()
{
    // grant() comes first because it puts the new quest into PrizeQuestPm, from which the popup's
    // quest is then fetched by id.
    turn([this] {
        grant();
        if (_opensQuest && _data->prizeQuest)
            PrizeQuestView::showInPopup(PrizeQuestPm::instance->getPrizeQuest(_data->prizeQuest->id));
    });
    dispatchComplete();
}

// ---- A jackpot that grows with the clock ----

void TimeProgressiveJackpotMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<TimeProgressiveJackpotMiniGameData>(data);
}

Ref<MiniGameData> TimeProgressiveJackpotMiniGameTask::gameData() { return _data; }
void TimeProgressiveJackpotMiniGameTask::grantImpl() { addCoins(_data->winAmount()); }

void TimeProgressiveJackpotMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.timeProgressiveJackpot.JackpotWinView");
}

void TimeProgressiveJackpotMiniGameTask::startGameImpl()
{
    gotoArtByProgramName();
    auto steps = createSteps();
    // winAmount() is the full win, with the multiplier already in it: the animation divides it for
    // the first count, and grantImpl() adds it as it is.
    steps->appendTask(make<MultiplierWinAnimationTask>(_mainView, "#Introduction",
        TickupHelper::fish(_mainView, "winAmountTickupLabel"), _data->winAmount(), _data->multiplier));
    steps->appendTask(clickOn("collectButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::pay});
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    // The jackpot gets its new state after the payment and before "#FullHide", so it is up to date
    // by the time the view has gone.
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::updateJackpot});
    steps->appendClipPlay(_mainView, "#FullHide");
    steps->appendMethod({this, &TimeProgressiveJackpotMiniGameTask::dispatchComplete});
    steps->execute();
}

void TimeProgressiveJackpotMiniGameTask::pay()
{
    // Coins fly by default. A view that sets "fly_coins_to_top_bar" to false has the win granted
    // without a flight.
    if (_mainView->getClientProperty("fly_coins_to_top_bar", true).toBoolean())
        payWithFlight("coinsSource");
    else
        grantUnseen();
}

void TimeProgressiveJackpotMiniGameTask::updateJackpot()
{
    // The module is called by name, so this code needs no header of it. A win that carries no
    // jackpot leaves the shown one as it is.
    if (_data->jackpot)
        ModuleClasses::callInstance("TimeProgressiveJackpotPm", "updateJackpot", {_data->jackpot});
}

void TimeProgressiveJackpotMiniGameTask::executeWithoutPopupImpl(Ref<ITask>)
{
    grant();
    completeQuietly();
}

// A multiplier of 0 or less becomes 1, which keeps the division in executeImpl() valid and skips
// the second count.
MultiplierWinAnimationTask::MultiplierWinAnimationTask(
    Ref<RaraClip> view, Text label, Ref<TickupHelper> tickup, double winAmount, int multiplier)
    : _view(view), _label(label), _tickup(tickup), _winAmount(winAmount), _multiplier(std::max(multiplier, 1))
{
}

void MultiplierWinAnimationTask::executeImpl(Ref<ExecutionContext>)
{
    _steps = make<TaskSequence>(nullptr, getCompleteSignal());
    // The clip and the first count run side by side. A win of 5000 with a multiplier of 5 stops at
    // 1000, and the last step goes on to 5000. With a multiplier of 1 this first count already
    // reaches the full win.
    _steps->appendParallel(make<ClipPlayTask>(_view, _label), countTo(_winAmount / _multiplier));
    if (_multiplier > 1) {
        ContainerUtils::updateSmartTextField(_view, "multiplierLabel", Text("x") + _multiplier);
        _steps->appendClipPlay(_view->fishRaraClip("multiplierClip"), "#Show");
        _steps->appendParallel(countTo(_winAmount));
    }
    _steps->execute();
}

// Makes a step that lasts until the counter reports that it has reached the amount. Each count
// takes "tickupDuration", 2 by default, so a multiplier adds a second count of the same length.
Ref<ITask> MultiplierWinAnimationTask::countTo(double amount)
{
    double seconds = _view->getClientProperty("tickupDuration", 2).toNumber();
    auto count = [=, this](Ref<Signal<>> done) {
        // Without a counter, done has to be dispatched here, or the sequence would stop at this
        // step.
        if (_tickup)
            _tickup->tickup(amount, seconds, {done, &Signal<>::dispatch});
        else
            done->dispatch();
    };
    return MethodTask::createAsync({this, count}, arrayOf());
}

void MultiplierWinAnimationTask::cancel()
{
    // _steps is null until executeImpl() has run, so an earlier cancel() has only the counter to
    // clear. The counter is cleared as well so that it doesn't go on counting for a cancelled
    // task.
    if (_steps)
        _steps->cancel();
    if (_tickup)
        _tickup->clear();
}
