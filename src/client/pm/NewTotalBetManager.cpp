/*
 * Keeps the bet as a position in a list of amounts, but saves it on the device as an amount. Login
 * and room signals pick the list, reConfig() installs it, and setTotalBetClosestToValue() finds
 * the place of the saved amount in it. From there, changeBetToPos() moves the position, notifies
 * the listeners and saves the bet. A second, transient position overrides the normal one while it
 * is set. Many methods first ask notifyAspect(), whose answer can replace their own work or
 * result.
 */
#include "pm/NewTotalBetManager.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/user/Economy.h"
#include "platform/log/Log.h"
#include "pm/LobbyPm.h"
#include "pm/UserPm.h"
#include "starpak/definition/starscript/SharedMap.h"

static constinit Log logger(NewTotalBetManager::record);

static constexpr const char* kLastTotalBet = "LastTotalBet";
static constexpr double kDayMs = 86'400'000;

void NewTotalBetManager::init()
{
    instance = this;
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, &NewTotalBetManager::onApplicationLoginResponseArrived);
}

// ---- Which ladder is in force ----

void NewTotalBetManager::onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response)
{
    if (notifyAspect<"NewTotalBetManager.onApplicationLoginResponseArrived">(this, response))
        return;
    GameSignals::instance->loadingRoom->add(this, &NewTotalBetManager::onLoadingRoom);
    GameSignals::instance->destroyRoom->add(this, &NewTotalBetManager::onDestroyRoom);
    totalBetDefinition = response->totalBetDefinition;
    defaultTotalBetList = response->defaultTotalBetList;
    vipTotalBetList = response->vipTotalBetList;
    firstLoginTotalBet = response->economy ? response->economy->firstLoginTotalBet : 0;
    // This must run before the check below: if the device has a saved bet, reConfig() clears
    // firstLoginToRoomEver, and only then may the bet follow the balance.
    reConfig(defaultTotalBetList, true);
    if (!firstLoginToRoomEver)
        changeTotalBetOnAppLogin();
}

void NewTotalBetManager::onLoadingRoom(Ref<RoomLoginResponse> response)
{
    if (notifyAspect<"NewTotalBetManager.onLoadingRoom">(this, response))
        return;
    if (auto slotResponse = as<SlotRoomLoginResponse>(response)) {
        chooseLadder(slotResponse);
        if (totalBetDefinition && totalBetDefinition->changeOnEveryRoomLogin && !firstLoginToRoomEver)
            changeTotalBetByFactorOfBalanceOnRoomLogin();
        firstLoginToRoomEver = false;
    }
    notifyAspect<"NewTotalBetManager.onLoadingRoom.after">(this, response);
}

// The first match wins: the script's list under Mirtaz, then the room's own list, then the VIP
// list, then the default one. Only the room's own list and the default one can be capped by the
// player's level.
void NewTotalBetManager::chooseLadder(Ref<SlotRoomLoginResponse> response)
{
    if (Brand::Mirtaz->isActive())
        reConfigByMirtaz();
    else if (response->totalBetList)
        reConfig(response->totalBetList, response->maxBetByLevel);
    else if (response->roomState && LobbyPm::instance->isVipRoom(response->roomState->roomId))
        reConfig(vipTotalBetList, false);
    else
        reConfig(defaultTotalBetList, response->maxBetByLevel);
}

void NewTotalBetManager::onDestroyRoom()
{
    if (!notifyAspect<"NewTotalBetManager.onDestroyRoom">(this))
        reConfig(defaultTotalBetList, true);
}

void NewTotalBetManager::reConfigByMirtaz()
{
    if (notifyAspect<"NewTotalBetManager.reConfigByMirtaz">(this))
        return;
    // The list comes from a script and can have any type.
    auto amounts = make<List<double>>();
    for (auto amount : valuesIn(SharedMap::getValue("Mirtaz.totalBetList")))
        amounts->push(amount.toNumber());
    reConfig(amounts, false);
}

void NewTotalBetManager::reConfig(Ref<List<double>> betList, bool isCappedByLevel)
{
    if (notifyAspect<"NewTotalBetManager.reConfig">(this, betList, isCappedByLevel))
        return;
    totalBetList = betList ? betList : make<List<double>>();
    maxBetByLevel = isCappedByLevel;
    // A transient position refers to the old list and could point to a different amount in the new
    // one.
    transientTotalBetPos = -1;

    double stored = HostCookieManager::getAppCookie()->read(kLastTotalBet, -1).toNumber();
    if (stored == -1 || std::isnan(stored)) {
        logger.info("First login ever. changing total bet to: {0}", firstLoginTotalBet);
        return setTotalBetClosestToValue(firstLoginTotalBet, false);
    }
    firstLoginToRoomEver = false;
    // The saved amount is looked up again because positions differ between ladders. If the new
    // ladder doesn't have it, the next lower rung is used and saved instead: 250 becomes 200 in
    // the ladder 100, 200, 500.
    setTotalBetClosestToValue(Brand::Mirtaz->isActive() && stored > 100 ? 1 : stored, false);
}

// ---- Its rungs ----

double NewTotalBetManager::totalBet()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.totalBet", double>(this))
        return *replaced;
    return getTotalBetForPosition(transientTotalBetPos != -1 ? transientTotalBetPos : totalBetPos);
}

Ref<Signal<double>> NewTotalBetManager::betChanged()
{
    return notifyAspect<"NewTotalBetManager.betChanged", Ref<Signal<double>>>(this).value_or(betChangedSignal);
}

bool NewTotalBetManager::isBetPossible()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.isBetPossible", bool>(this))
        return *replaced;
    return !totalBetList->isEmpty() && UserPm::instance->userBalanceModel() >= totalBet();
}

double NewTotalBetManager::getMinTotalBet()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.getMinTotalBet", double>(this))
        return *replaced;
    return getTotalBetForPosition(0);
}

double NewTotalBetManager::getMaxTotalBet()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.getMaxTotalBet", double>(this))
        return *replaced;
    return getTotalBetForPosition(getMaxTotalBetPosition());
}

// Counts the rungs before the first one above the level's limit, which requires ascending amounts.
// With 10, 50, 100 and a limit of 60, `allowed` is 2 and the result is 1. If no level is
// available, the whole ladder is allowed. The result is 0 even if the ladder is empty or every
// rung is too high, so callers must check for an empty ladder themselves.
int NewTotalBetManager::getMaxTotalBetPosition()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.getMaxTotalBetPosition", int>(this))
        return *replaced;
    int allowed = totalBetList->size();
    if (auto level = maxBetByLevel ? UserPm::instance->userXpLevel() : nullptr) {
        auto& amounts = totalBetList->items();
        auto tooHigh = std::ranges::find_if(amounts, [&](double amount) { return amount > level->maxTotalBet; });
        allowed = int(tooHigh - amounts.begin());
    }
    return std::max(allowed - 1, 0);
}

double NewTotalBetManager::getTotalBetForPosition(int position)
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.getTotalBetForPosition", double>(this, position))
        return *replaced;
    if (totalBetList->isEmpty())
        return 0;
    return totalBetList[position >= 0 && position < totalBetList->size() ? position : 0];
}

// Searches the whole ladder from its lowest rung and ignores the level's limit.
double NewTotalBetManager::getTotalBetEqualOrGreater(double bet, double defaultRet)
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.getTotalBetEqualOrGreater", double>(this, bet, defaultRet))
        return *replaced;
    for (double amount : totalBetList)
        if (amount >= bet)
            return amount;
    return defaultRet;
}

// ---- Moving ----

bool NewTotalBetManager::canBetLowerCoins()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.canBetLowerCoins", bool>(this))
        return *replaced;
    return totalBetPos > 0;
}

bool NewTotalBetManager::canBetHigherCoins()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.canBetHigherCoins", bool>(this))
        return *replaced;
    return totalBetPos < getMaxTotalBetPosition();
}

bool NewTotalBetManager::changeBetUp()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.changeBetUp", bool>(this))
        return *replaced;
    if (!canBetHigherCoins())
        return false;
    changeBetToPos(totalBetPos + 1);
    return true;
}

bool NewTotalBetManager::changeBetDown()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.changeBetDown", bool>(this))
        return *replaced;
    if (!canBetLowerCoins())
        return false;
    changeBetToPos(totalBetPos - 1);
    return true;
}

void NewTotalBetManager::changeToMinBet()
{
    if (!notifyAspect<"NewTotalBetManager.changeToMinBet">(this))
        changeBetToPos(0);
}

void NewTotalBetManager::changeToMaxBet()
{
    if (!notifyAspect<"NewTotalBetManager.changeToMaxBet">(this))
        changeBetToPos(getMaxTotalBetPosition());
}

// Steps down until the balance covers the bet. If no step reaches such a bet, the old position
// comes back, and the listeners are notified again because the steps have already announced lower
// bets.
void NewTotalBetManager::changeBetToFitUserBalance()
{
    if (notifyAspect<"NewTotalBetManager.changeBetToFitUserBalance">(this))
        return;
    int before = totalBetPos;
    // The number of steps is limited, because a script or listener can prevent the bet from changing.
    for (int steps = before; steps > 0 && !isBetPossible(); --steps)
        if (!changeBetDown())
            break;
    if (isBetPossible())
        return;
    totalBetPos = before;
    betChangedSignal->dispatch(totalBet());
}

void NewTotalBetManager::setTotalBet(double amount)
{
    if (!notifyAspect<"NewTotalBetManager.setTotalBet">(this, amount))
        setTotalBetClosestToValue(amount, false);
}

void NewTotalBetManager::setTransientTotalBet(double amount)
{
    if (!notifyAspect<"NewTotalBetManager.setTransientTotalBet">(this, amount))
        setTotalBetClosestToValue(amount, true);
}

void NewTotalBetManager::restoreTotalBet()
{
    if (notifyAspect<"NewTotalBetManager.restoreTotalBet">(this) || transientTotalBetPos == -1)
        return;
    // The order matters: totalBet() prefers the transient position, so that must be gone before
    // changeBetToPos() announces and saves the normal bet.
    transientTotalBetPos = -1;
    changeBetToPos(totalBetPos);
}

// Takes an exact match or else the next lower rung, even if the higher one is nearer. An amount
// below the ladder gives position 0. One above the allowed rungs gives the highest allowed rung,
// except for a transient bet, which may lie beyond the limit: with 10, 50, 100 and a limit of 50,
// the amount 100 gives position 1 normally and 2 as a transient bet. NaN fails every comparison,
// so it leaves the bet unchanged unless the ladder is empty.
void NewTotalBetManager::setTotalBetClosestToValue(double amount, bool transient)
{
    if (notifyAspect<"NewTotalBetManager.setTotalBetClosestToValue">(this, amount, transient))
        return;
    if (totalBetList->isEmpty())
        return changeBetToPos(0, transient);

    int highest = getMaxTotalBetPosition();
    double previous = -1;
    for (int position = 0; position <= highest; ++position) {
        double current = getTotalBetForPosition(position);
        if (current == amount)
            return changeBetToPos(position, transient);
        if (current > amount && previous > 0 && previous < amount)
            return changeBetToPos(position - 1, transient);
        previous = current;
    }
    if (amount > getMaxTotalBet())
        changeBetToPos(transient ? positionBeyondCap(amount) : highest, transient);
    else if (amount < getMinTotalBet())
        changeBetToPos(0, transient);
}

int NewTotalBetManager::positionBeyondCap(double amount) const
{
    if (int position = totalBetList->indexOf(amount); position >= 0)
        return position;
    logger.debug("can't find total bet position - return max position");
    return totalBetList->size() - 1;
}

// Notifies the listeners even if the position is the same as before, which restoreTotalBet()
// relies on. The amount is read again after the dispatch, so if a listener moves the bet, the
// newer amount is saved.
void NewTotalBetManager::changeBetToPos(int position, bool transient)
{
    if (notifyAspect<"NewTotalBetManager.changeBetToPos">(this, position, transient))
        return;
    (transient ? transientTotalBetPos : totalBetPos) = position;
    betChangedSignal->dispatch(totalBet());
    // If the room has no bets, the device keeps the player's previous bet.
    if (!transient && !totalBetList->isEmpty())
        HostCookieManager::getAppCookie()->write(kLastTotalBet, totalBet());
    logger.debug("Changed Bet to: {0}", totalBet());
}

// ---- Following the balance ----

double NewTotalBetManager::factorOfBalance() const
{
    // Without a definition the factor is 0, which both callers treat as switched off. Their check
    // of the factor also ensures that changeTotalBetOnAppLogin() doesn't read from a null
    // definition.
    return totalBetDefinition ? totalBetDefinition->factorOfBalance : 0;
}

bool NewTotalBetManager::shouldChangeTotalBetNow()
{
    if (auto replaced = notifyAspect<"NewTotalBetManager.shouldChangeTotalBetNow", bool>())
        return *replaced;
    double last = HostCookieManager::getAppCookie()->read(TOTAL_BET_CHANGED_AUTO, 0).toNumber();
    // The negated comparison makes NaN, from a saved value that isn't a number, count as never
    // raised.
    return !(last > 0) || last + kDayMs <= GameClock::availableNow();
}

// Outside Mirtaz, the balance can only raise the bet here. With a balance of 50,000 and a factor
// of 0.01, the target is 500: a bet of 200 moves to the highest allowed rung up to 500, and a bet
// of 800 stays.
void NewTotalBetManager::changeTotalBetOnAppLogin()
{
    if (notifyAspect<"NewTotalBetManager.changeTotalBetOnAppLogin">(this))
        return;
    if (Brand::Mirtaz->isActive()) {
        totalBetPos = 0;
        return;
    }
    if (factorOfBalance() <= 0 || !(totalBetDefinition->changeOnEveryAppLogin || shouldChangeTotalBetNow()))
        return;
    double target = UserPm::instance->userBalanceModel() * factorOfBalance();
    if (totalBet() >= target)
        return;
    setTotalBetClosestToValue(target, false);
    // The time is saved only after an adjustment, so a login that leaves the bet alone doesn't use
    // up the day's turn.
    HostCookieManager::getAppCookie()->write(TOTAL_BET_CHANGED_AUTO, GameClock::availableNow());
}

void NewTotalBetManager::changeTotalBetByFactorOfBalanceOnRoomLogin()
{
    if (notifyAspect<"NewTotalBetManager.changeTotalBetByFactorOfBalanceOnRoomLogin">(this))
        return;
    // Unlike the adjustment at application login, this one has no daily limit and can also lower
    // the bet.
    if (factorOfBalance() > 0)
        setTotalBetClosestToValue(UserPm::instance->userBalanceModel() * factorOfBalance(), false);
}
