/*
 * The player digs in TOTAL_TURNS of the holes and is paid what was found. The result is in the
 * data from the start: onHoleClicked() takes the prize of the current turn, plays its animations
 * and adds it to _runningTotal for the display. After the last turn the win animation leads to
 * onWinCompleted(), and then a click or a timer leads to onCollectButtonClicked(), which pays
 * _data->winAmount() and completes the game. setMiniGameData() has to run before getPakUrls() and
 * initImpl(), because it sets the data and the background that they use.
 */
#include "ui/minigame/buddy/SnagMiniGameTask.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/SimplePopupMenu2.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/buddy/Buddy.h"
#include "data/minigame/MiniGameData.h"
#include "data/snag/SnagMiniGameData.h"
#include "data/user/User.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/PlayerFriendsPm.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/common/InputDialog.h"
#include "ui/mirtaz/MirtazHelpers.h"

SnagHoleView::SnagHoleView(Ref<RaraClip> clip, int index)
    : viewClip(clip), holeButton(clip->fishSmartButton("holeButton")), index(index)
{
}

Ref<RaraClipsImageCache> SnagMiniGameTask::ImageCache() { return MirtazImageCaches::named("SnagMiniGame", 10); }

void SnagMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<SnagMiniGameData>(data);
    auto target = _data->target;
    // This only reports the missing chapter. The buddy whose background is used comes from
    // chapterBuddyOf() below, and if that is null, the background url stays as it was.
    if (target && !Buddy::getBuddy(target->leadingBuddy))
        NativeStageMessage::showNotification(Text("player ") + target->id + " on chapter " + target->leadingBuddy
            + ". Chapter is missing!! fallback to my chapter ");
    if (auto buddy = chapterBuddyOf(target ? target->leadingBuddy : nullptr)) {
        _backgroundPakUrl = buddy->getSnagBackgroundPakUrl();
        _backgroundBuddy = buddy->programName;
    }
}

Ref<MiniGameData> SnagMiniGameTask::gameData() { return _data; }

Ref<List<Text>> SnagMiniGameTask::getPakUrls()
{
    auto urls = _data->pakUrls();
    if (_backgroundPakUrl)
        urls->push(_backgroundPakUrl);
    return urls;
}

// ---- The view ----

void SnagMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("Snag_MiniGame");
    if (!_mainView)
        return;
    _collectButton = _mainView->fishSmartButton("collectButton");
    _bragButton = _mainView->fishSmartButton("bragButton");
    ContainerUtils::setVisible(_mainView, "multiplierHolder", _data->multiplier > 1);
    for (Text suffix : {"", "2"}) {
        ContainerUtils::updateSmartTextField(
            _mainView, "attackedPlayerNameLabel" + suffix, Text(_data->target->firstName.orEmpty()).toUpper());
        if (auto holder = _mainView->fishRaraClip("attackedPlayerImageHolder" + suffix))
            ImageCache()->setOrLoad(holder, _data->target->profileImageUrl);
    }
    ContainerUtils::updateSmartTextFieldNumber(_mainView, "maxPrizeLabel", _data->maxPrize);
    ContainerUtils::updateSmartTextFieldNumber(_mainView, "multiplierLabel", _data->multiplier);
    _total = make<TickupHelper>(_mainView->fishSmartTextField("totalPrizeLabel"));
    _total2 = TickupHelper::fish(_mainView, "totalPrizeLabel2");
    initHoles();
    initBackground();

    if ((_addFriendButton = _mainView->fishSmartButton("addFriendButton"))) {
        updateAddFriendButton();
        _addFriendButton->clicked()->add(this, &SnagMiniGameTask::onAddFriendClicked);
    }
    RaraClipSharedSignal::getSignal("snag_tickup_prize_multiplier")
        ->add(this, &SnagMiniGameTask::onTickupPrizeMultiplier);
    ModulesGuiUtils::fishDevButton(_mainView, "hookMenuButton", {this, &SnagMiniGameTask::showHookMenu});
    notifyAspect<"SnagRaidMiniGameTask">(this);
}

void SnagMiniGameTask::initHoles()
{
    for (auto clip : _mainView->fishClipsByIndex("hole")) {
        auto hole = make<SnagHoleView>(clip, _holes->size());
        hole->holeButton->clicked()->add(this, &SnagMiniGameTask::onHoleClicked, hole);
        _holes->push(hole);
    }
    // Each turn uses up a hole, and the win comes only after the last turn. With fewer holes than
    // turns, the player would run out of holes and the game could never end.
    if (_holes->size() < TOTAL_TURNS)
        throw Error(Text("Snag_MiniGame has ") + _holes->size() + " holes for " + TOTAL_TURNS + " turns");
    enableHoles(false);
}

void SnagMiniGameTask::initBackground()
{
    auto locations = showSnagBackground(_backgroundPakUrl);
    if (locations.size() < TOTAL_TURNS)
        NativeStageMessage::showNotification("Snag is Missing Hole Locations in Buddy: " + _backgroundBuddy);
    // Stops at the shorter of the two lists. With 5 locations and 7 holes, the first 5 holes are
    // moved and the last 2 stay where the art has put them.
    for (int i = 0; i < std::min(int(locations.size()), _holes->size()); ++i) {
        auto location = locations[size_t(i)];
        auto hole = _holes[i]->viewClip;
        // A location is relative to its own parent, and the hole has a different one, so the point
        // is converted between the two.
        GuiUtils::setLocation(
            hole, GuiUtils::convertPoint(location->parent(), hole->parent(), GuiUtils::location(location)));
    }
}

void SnagMiniGameTask::enableHoles(bool enabled)
{
    // A hole that has been dug stays disabled, even when the others are enabled for the next turn.
    for (auto hole : _holes)
        hole->holeButton->setEnabled(enabled && !hole->clicked);
}

void SnagMiniGameTask::startGameImpl()
{
    play(_mainView, "#Introduction", {this, &SnagMiniGameTask::enableHoles, true});
}

// ---- Digging ----

void SnagMiniGameTask::onHoleClicked(Ref<SnagHoleView> hole)
{
    hole->clicked = true;
    auto prizes = _data->pickPrizes;
    // The prize depends on the turn, not on the hole: the first click gets prizes[0] wherever the
    // player digs. A missing list, or one shorter than the number of turns, gives 0.
    double prize = prizes && _turn < prizes->size() ? prizes[_turn] : 0;
    _runningTotal += prize;
    ContainerUtils::updateSmartTextFieldNumber(_mainView, "holePrizeLabel", prize);
    GuiUtils::moveToFront(hole->viewClip);
    // _turn is increased only here, after it has served as the index of the prize. From now on it
    // counts the turns that have been used.
    int turnsLeft = TOTAL_TURNS - ++_turn;
    enableHoles(false);

    auto steps = createSteps();
    // The label names the step from the old count to the new one: with 2 turns left it is
    // "#Items_3_To_2".
    steps->appendClipPlay(
        _mainView->fishRaraClip("shovelsView"), Text("#Items_") + (turnsLeft + 1) + "_To_" + turnsLeft);
    steps->appendClipPlay(hole->viewClip, revealLabel(prize));
    steps->appendClipPlay(_mainView, prize > 0 ? "#ShowHolePrize" : "#ShowHoleWithoutPrize");
    // The sequence waits until the tick-up dispatches `done`, so the win doesn't start while the
    // total is still counting. The holes are enabled before that, so the player can dig on during
    // the tick-up if turns are left.
    steps->appendAsyncMethod({this, [this, turnsLeft](Ref<Signal<>> done) {
                                  if (_total2)
                                      _total2->setValue(_data->prizeWithoutMultiplier);
                                  enableHoles(turnsLeft > 0);
                                  _total->tickup(_runningTotal, tickupSeconds("totalPrizeLabelTickupDuration"),
                                      {this, [done] { done->dispatch(); }});
                              }});
    if (turnsLeft == 0) {
        steps->appendClipPlay(_mainView, winLabel());
        steps->appendMethod({this, &SnagMiniGameTask::onWinCompleted});
    }
    steps->execute();
}

Text SnagMiniGameTask::revealLabel(double prize) const
{
    if (!(prize > 0))
        return "#Reveal_WithoutPrize";
    // Compares the prize with the average of all turns. With 300 coins in 3 prizes, 150 gives 150
    // / 300 * 3 = 1.5 and is high, while 100 gives exactly 1 and is low. pickPrizes isn't null
    // here, because onHoleClicked() passes 0 without it.
    return prize / _data->prizeWithoutMultiplier * _data->pickPrizes->size() > 1 ? "#Reveal_High" : "#Reveal_Low";
}

Text SnagMiniGameTask::winLabel() const
{
    if (_data->multiplier > 1)
        return _data->perfectSnag() ? "#Win_Perfect" : "#Win";
    // A perfect result has its own label only if the multiplier is exactly 1. With a multiplier of
    // 0, even a perfect one gets "#Win_WithoutMultiplier".
    return _data->perfectSnag() && _data->multiplier == 1 ? "#Win_Perfect_WithoutMultiplier" : "#Win_WithoutMultiplier";
}

double SnagMiniGameTask::tickupSeconds(Text property) const
{
    return _mainView->getClientProperty(property, 1).toNumber();
}

void SnagMiniGameTask::onTickupPrizeMultiplier()
{
    _total->tickup(_data->winAmount(), tickupSeconds("totalPrizeLabelTickupDuration"));
    if (_total2)
        _total2->tickup(_data->winAmount(), tickupSeconds("totalPrizeLabelTickupDuration2"));
}

// ---- The end ----

void SnagMiniGameTask::onWinCompleted()
{
    if (notifyAspect<"PiggyBankRaidMiniGameTask.onWinCompleted">(this))
        return;
    if (_bragButton)
        _bragButton->clicked()->add(this, &SnagMiniGameTask::onBragClicked);
    if (!_collectButton)
        return onCollectButtonClicked();
    _collectButton->clicked()->addOnce(this, &SnagMiniGameTask::onCollectButtonClicked);
    // The game collects by itself only if the art sets a positive delay; the default -1 leaves it
    // to the player. The click and the timer may both arrive, and _isCollected lets one of them
    // through.
    if (double delay = _mainView->getClientProperty("delayBeforeCollect", -1).toNumber(); delay > 0)
        TimeoutHelper::invokeLater({this, &SnagMiniGameTask::onCollectButtonClicked}, delay);
}

void SnagMiniGameTask::onCollectButtonClicked()
{
    // The hook is asked first. If it takes over, _isCollected stays unset, and a later call can
    // still collect.
    if (notifyAspect<"PiggyBankRaidMiniGameTask.onCollectButtonClicked">(this) || std::exchange(_isCollected, true))
        return;
    setEndButtonsResponsive(false);
    auto steps = createSteps();
    if (launchesCoins()) {
        grantUnseen();
        fly(coinsSourceOr("collectButton"), _data->winAmount());
        steps->appendClipPlay(_mainView, "#Outroduction");
        steps->appendTask(hideOrWait("delayBeforeClose", 1000));
    }
    steps->appendMethod({this, &SnagMiniGameTask::completeAfterChallenges, challengesOfRecord()});
    steps->execute();
}

void SnagMiniGameTask::grantImpl()
{
    if (launchesCoins() && _data->winAmount() > 0)
        addCoins(_data->winAmount());
}

void SnagMiniGameTask::destroy()
{
    _total = DestroyUtils::destroy(_total);
    _total2 = DestroyUtils::destroy(_total2);
    ImageCache()->destroy();
}

// ---- The other player ----

void SnagMiniGameTask::updateAddFriendButton()
{
    auto friends = PlayerFriendsPm::instance;
    auto status = friends->getFriendRelationStatus(_data->target->id);
    // A player without a relation gets an empty prefix, and the others get the name of their
    // status. The button is disabled only for someone who is a friend both in the game and on
    // Facebook; a friend in the game alone can still be added.
    _addFriendButton->setPrefix(status == UserRelationStatus::None ? Text() : status->name());
    _addFriendButton->setEnabled(
        status != UserRelationStatus::Friends || !friends->isFacebookFriend(_data->target->id));
}

void SnagMiniGameTask::onAddFriendClicked()
{
    _addFriendButton->setEnabled(false);
    PlayerFriendsPm::instance->addOrApproveFriend(_data->target->id, {this, &SnagMiniGameTask::updateAddFriendButton},
        {this, &SnagMiniGameTask::updateAddFriendButton});
}

void SnagMiniGameTask::onBragClicked()
{
    setEndButtonsResponsive(false);
    auto text = [this] {
        return localized("brag_text", "I just stole {coins} coins from {name}!")
            .replace("{name}", _data->target->firstName.orEmpty())
            .replace("{coins}", NumberFormatUtils::formatNumber(_data->prizeWithoutMultiplier));
    };
    // The timer may collect while the brag is open. In that case the buttons stay unresponsive
    // afterwards.
    brag(BRAG_SNAG, {this, text}, {this, [this] { setEndButtonsResponsive(!_isCollected); }});
}

void SnagMiniGameTask::setEndButtonsResponsive(bool responsive)
{
    for (auto button : {_collectButton, _bragButton})
        if (button)
            button->setResponsive(responsive);
}

// ---- For test players ----

void SnagMiniGameTask::showHookMenu()
{
    auto ask = [this] {
        InputDialog::showDialog(
            "Enter buddy name", ChangedBackgroundBuddyName, {this, &SnagMiniGameTask::changeBackground});
    };
    auto menu = make<SimplePopupMenu2>();
    menu->addItem("Change background", {this, ask});
    menu->showMenu(_mainView->fishRaraClip("hookMenuButton")->parent(), 0, 0);
}

void SnagMiniGameTask::changeBackground(Text buddyName)
{
    ChangedBackgroundBuddyName = buddyName = buddyName.trim();
    auto buddy = Buddy::getBuddy(buddyName);
    if (!buddy)
        return ConfirmDialog::showOkDialog("Unknown Buddy '" + buddyName + "'");
    Text url = buddy->getSnagBackgroundPakUrl();
    auto load = make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU);
    load->getCompleteSignal()->addOnce(this, [this, url, buddyName] {
        _backgroundPakUrl = url;
        _backgroundBuddy = buddyName;
        initBackground();
        // The pak was loaded for this view alone, so it is dropped when the view leaves the stage.
        // The url is captured by value, because _backgroundPakUrl may have changed again by then.
        EventListenerHelper::addOnce_(
            _mainView, "removedFromStage", {_mainView, [url] { ModulesGuiUtils::unregisterAndDeleteFromCache(url); }});
    });
    load->execute();
}
