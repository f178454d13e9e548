/*
 * Keeps the player's score, level and two balances in step with the server. Answers that carry a
 * score and balance pass through takeScoreAndBalance() or updateBasicUser() into updateUserData(),
 * which sets the score, hands the balance to the ledger, finds the level again and, if asked,
 * signals the displays. The visual balance is a separate number that follows through
 * updateVisualBalanceFromModel(). The application login must come first, because it supplies the
 * user object that the other updates write to.
 */
#include "pm/UserPm.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/roulette/RouletteResponses.h"
#include "data/slot/SpinResponse.h"
#include "data/user/Economy.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/LobbyPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/user/UserMessages.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/application/IApplicationPm.h"
#include "ui/application/facebook/FacebookConnectButton.h"
#include "ui/user/UserBalanceView.h"

static constinit Log logger(UserPm::record);

void UserPm::init()
{
    instance = this;
    ledger()->start(dispatchMessage);
    GameSignals::instance->updateUserBalanceRequest->add(this, &UserPm::onUpdateUserBalanceRequest);
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_UserPm", {this, &UserPm::onApplicationLoginResponseMessage});
    ViewInitRequestCommand::register_("UserBalanceView", &UserBalanceView::onInitRequest);
    ViewInitRequestCommand::register_("FacebookConnectButton", &FacebookConnectButton::initByRaraClip);
}

void UserPm::destroyByContext()
{
    instance = nullptr;
    endCallbacks(ledger().get());
}

// Returns false if there is no shared instance or no user yet, so it can be called before the
// login.
bool isSignedIn(double userId)
{
    return UserPm::instance && UserPm::instance->user && UserPm::instance->user->id == userId;
}

// ---- What the server tells ----

void UserPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto response = message->response();
    // This check comes before any assignment, so a login without a user leaves the present player
    // as it was.
    if (!response->user)
        throw Error("The response to the application login contains no user");

    HostCookieManager::getAppCookie()->write("USER_ID", response->user->id);
    _economy = response->economy;
    UserXpLevel::levelUpBonusMultiplier = response->levelUpBonusMultiplier;
    user = response->user;
    logger.info("@! This Login Response User Id is: {0} <--- UserId", user->id);
    ledger()->restart(response->callTimes());
    // The user is both source and target here. The call is still needed, because it sets the
    // ledger's balance, finds the level and updates the displays.
    updateBasicUser(user);
    // This must follow updateBasicUser(), which finds the level. Before that, levelNumber() would
    // still give the level from before this login.
    celebratedLevelNumber = levelNumber();
    if (message->userIdChanged())
        userIdChangedSignal->dispatch();
    notifyAspect<"UserPm.onApplicationLoginResponseMessage">(response);
}

void UserPm::onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response)
{
    if (response->roomState)
        takeScoreAndBalance(response->roomState->user, true);
}

void UserPm::onRoomLoginResponseMessage2(Ref<RouletteRoomLoginResponse> response)
{
    takeScoreAndBalance(response->user, true);
}

void UserPm::onSpinResult(Ref<SpinResponse> spinResponse)
{
    // Unlike a room login, a spin changes only the model. The displays follow later, when somebody
    // asks for it.
    if (spinResponse->roomState)
        takeScoreAndBalance(spinResponse->roomState->user, false);
}

void UserPm::onUpdateBasicUser(Ref<UpdateBasicUserMessage> message) { takeScoreAndBalance(message->user, false); }

void UserPm::onUpdateUserBalanceRequest(Ref<UpdatedUserBalanceMessage> message)
{
    // The model changes in any case. `immediate` only decides whether the display follows now.
    ledger()->setBalance(message->newUserBalance, "UpdatedUserBalanceMessage");
    if (message->immediate)
        updateVisualBalanceFromModel();
}

void UserPm::takeScoreAndBalance(Ref<BasicUser> from, bool show)
{
    if (from)
        updateUserData(from->score, CoinLedger::balanceAfter(from->balance, from), show, show);
}

void UserPm::updateBasicUser(Ref<BasicUser> basicUser)
{
    double balance = CoinLedger::balanceAfter(basicUser->balance, basicUser);
    ledger()->setBalance(balance, "updateBasicUser");
    user->updateFromBasicUser(basicUser);
    updateUserData(basicUser->score, balance, true, true);
}

bool UserPm::updateUserData(
    double score, double balance, bool updateVisualUserBalance, bool shouldUpdateVisualUserScore)
{
    // If a hook returns a value here, it replaces the whole update, and the value becomes the
    // result.
    if (auto replaced = notifyAspect<"UserPm.updateUserData", bool>(
            score, balance, updateVisualUserBalance, shouldUpdateVisualUserScore))
        return *replaced;

    // A score of -1 is replaced by the user's own: with 500 stored, it becomes 500. The parameter
    // is overwritten too, so that the hook at the end gets the real number. findLevels() reads
    // `_userScore`, so this must come before it.
    _userScore = user->score = score = score == -1 ? user->score : score;
    ledger()->setBalance(balance = balance == -1 ? user->balance : balance, "updateUserData");
    // After the first login, the level goes from null to an object if there is a table of levels,
    // and that counts as a change.
    auto levelBefore = _userXpLevel;
    findLevels();
    bool levelChanged = _userXpLevel != levelBefore;
    if (updateVisualUserBalance)
        updateVisualBalanceFromModel();
    if (shouldUpdateVisualUserScore)
        updateVisualUserScore();

    return notifyAspect<"UserPm.updateUserData", bool>(
        score, balance, updateVisualUserBalance, shouldUpdateVisualUserScore)
        .value_or(levelChanged);
}

// ---- Coins ----

Ref<CoinLedger> UserPm::ledger()
{
    // The ledger is created on first use, so callers get one even before init() has run.
    if (!_ledger)
        _ledger = make<CoinLedger>();
    return _ledger;
}

double UserPm::addToUserBalance(double delta, bool updateVisualBalance)
{
    // This reads the user directly, so it may only be called after the login.
    ledger()->setBalance(user->balance + delta, "addToUserBalance");
    if (updateVisualBalance)
        updateVisualBalanceFromModel();
    return userBalanceModel();
}

void UserPm::updateUserBalance(double newBalance, bool updateVisualBalance)
{
    ledger()->setBalance(newBalance, "updateUserBalance");
    if (updateVisualBalance)
        updateVisualBalanceFromModel();
}

void UserPm::updateModelUserBalance(double newBalance) { ledger()->setBalance(newBalance, "updateModelUserBalance"); }

void UserPm::updateVisualBalanceFromModel(double tickupSeconds)
{
    if (!user)
        return;
    // The ledger may give no visible balance. The display then keeps its last amount.
    if (auto balance = ledger()->visibleBalance(); balance && _userBalanceVisual != *balance)
        updateOnlyVisualBalance(*balance, tickupSeconds);
}

void UserPm::updateOnlyVisualBalance(double visualAmount, double tickupSeconds)
{
    // The amount is stored before the dispatch, so a listener that reads userBalanceVisual() gets
    // the new one.
    _userBalanceVisual = visualAmount;
    userBalanceUpdatedSignal->dispatchInTurns(visualAmount, tickupSeconds);
}

void UserPm::updateUserBalanceFromServer() { CoinLedger::askServer(); }

void UserPm::onBackToLobby()
{
    CoinLedger::showOutcome();
    updateVisualBalanceFromModel();
    // The call above dispatches nothing if the amount is unchanged, so it is sent again here in
    // any case.
    userBalanceUpdatedSignal->dispatchInTurns(_userBalanceVisual, 0.5);
    // A new level only appears when it is celebrated.
    updateVisualUserScore(celebratedLevelNumber < levelNumber(), true);
    if (VipLevelPm::instance)
        VipLevelPm::instance->dispatchVipLevelChanged();
}

// ---- Score and level ----

void UserPm::setEconomy(Ref<Economy> economy)
{
    _economy = std::move(economy);
    // The same score can belong to another level in the new table. No signal is dispatched here,
    // so the displays don't follow by themselves.
    findLevels();
}

void UserPm::findLevels()
{
    // Both levels are stored results for `_userScore` and `_economy`, so this must run after
    // either of them changes.
    _userXpLevel = getCurrentLevel();
    _userXpPreviousLevel = _economy ? _economy->findPreviousLevel(_userScore) : nullptr;
}

int UserPm::levelNumber() const { return _userXpLevel ? _userXpLevel->levelNumber : 0; }

Ref<UserXpLevel> UserPm::getXpLevelForScore(double score) { return _economy ? _economy->findLevel(score) : nullptr; }

double UserPm::currentLevelPercentageComplete()
{
    if (!_economy || !_userXpLevel)
        return 0;
    auto previous = _economy->findPreviousLevel(_userScore);
    // Progress counts from the score that completed the previous level, or from 0 on the first
    // level. If that score is 1000, the current level needs 3000 and the player has 1500, the
    // result is 500 * 100 / 2000 = 25.
    double base = previous ? previous->scoreNeededToComplete : 0;
    double top = _userXpLevel->scoreNeededToComplete;
    // Multiplying first avoids a rounding error: 29 of 100 would otherwise appear as 28.9%.
    return top > base ? (_userScore - base) * 100 / (top - base) : 100;
}

bool UserPm::canEnterMinLevelNumber(int minLevelNumber) const
{
    // `testMode` alone isn't enough: the application must also report developer mode or a test
    // player.
    if (testMode && appPm && appPm->devModeOrTestPlayer())
        return true;
    // Without a list of levels, the player is treated like one on the first level.
    return (_userXpLevel ? levelNumber() : 1) >= minLevelNumber;
}

Ref<Room> UserPm::getRoomOpenOnCurrentLevel()
{
    return _userXpLevel && lobbyPm ? lobbyPm->getRoomOpenOnLevel(levelNumber()) : nullptr;
}

void UserPm::updateVisualUserScore(bool levelAdvancedOnSpin, bool forceStayInLevel)
{
    userScoreUpdatedSignal->dispatch(_userScore, levelAdvancedOnSpin, forceStayInLevel);
}

// ---- What money buys ----

double UserPm::getCoinsForDollars(double dollars, Ref<PaymentType> paymentType, bool roundUp)
{
    if (auto replaced = notifyAspect<"UserPm.getCoinsForDollars", double>(this, paymentType, roundUp))
        return *replaced;
    return factorizeCoinsByPlayerSeniority(getCoinsForDollarsWithoutSeniority(dollars), roundUp);
}

double coinsForDollars(double dollars, Ref<PaymentType> paymentType, bool roundUp)
{
    // Needs the shared instance, unlike isSignedIn(), which returns false without one.
    return UserPm::instance->getCoinsForDollars(dollars, paymentType, roundUp);
}

double UserPm::getCoinsForDollarsWithoutSeniority(double dollars)
{
    if (auto replaced = notifyAspect<"UserPm.getPlayerSeniorityFactor", double>(dollars))
        return *replaced;
    // This brand takes its rate from the shared map and needs no economy. For the others, a
    // missing economy means 0 coins.
    if (Brand::Mirtaz->isActive())
        return dollars * SharedMap::getValue("Mirtaz.coinsForOneDollar").toNumber();
    return _economy ? dollars * _economy->coinsForOneDollar : 0;
}

double UserPm::factorizeCoinsByPlayerSeniority(double coins, bool roundUp)
{
    if (auto replaced = notifyAspect<"UserPm.factorizeCoinsByPlayerSeniority", double>(this, coins, roundUp))
        return *replaced;
    coins *= getPlayerSeniorityFactor();
    // Rounding comes last, because multiplying a rounded amount could make it uneven again.
    return roundUp ? NumberUtils::ceilNumberByMaxFactor(coins, 0.05, 2) : coins;
}

double UserPm::getPlayerSeniorityFactor()
{
    if (auto replaced = notifyAspect<"UserPm.getPlayerSeniorityFactor", double>())
        return *replaced;
    if (Brand::Mirtaz->isActive())
        return SharedMap::getValue("Mirtaz.seniorityCoinFactor").toNumber();
    auto level = getCurrentLevel();
    auto vipLevel = VipLevelPm::instance ? VipLevelPm::instance->getUserCurrentVipLevel() : nullptr;
    // The two factors multiply, and a missing level or VIP level counts as 1. With 1.5 for the
    // level and 1.2 for the VIP level, the player gets 1.8 times the coins.
    return (level ? level->purchasedCoinsFactor : 1) * (vipLevel ? vipLevel->purchaseCoinsFactor : 1);
}
