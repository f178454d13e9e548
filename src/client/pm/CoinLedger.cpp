/*
 * Static functions find the current player's ledger, let the BalanceSheet decide what a payment or
 * report means for the balance, store the result through setBalance() and update the display now
 * or later. The signals for sent and ended calls tell the sheet what is under way. When the sheet
 * is in doubt, the ledger asks the server, with one question at a time. Between stake() and
 * showOutcome(), coins that reports add are counted in _hiddenCoins and kept out of the displayed
 * balance.
 */
#include "pm/CoinLedger.h"

#include "GameSignals.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

static constinit Log logger(CoinLedger::record);

static constexpr const char* kQuestion = "userFacade.getUserBalance";
static constexpr int kRetryMs = 20'000, kPopupCheckMs = 1000;
static constexpr size_t kChangesKept = 50;

ByCall::ByCall(const Ref<OrvixRPC>& call) : call(call->callTimes()), name(call->fullEndpoint().str()) {}

// Returns the function and its place for the log, such as "onClaimed (GiftPopup.cpp:71)".
static std::string nameOf(const std::source_location& place)
{
    // The name may come as a whole signature. "void GiftPopup::onClaimed(Ref<GiftResponse>)" is
    // cut at the first parenthesis and then after the last space or colon, which leaves
    // "onClaimed". If there is neither, find_last_of() returns npos, and npos + 1 is 0, so nothing
    // is removed.
    std::string_view function = place.function_name(), file = place.file_name();
    function = function.substr(0, function.find('('));
    function.remove_prefix(function.find_last_of(" :") + 1);
    file.remove_prefix(file.find_last_of('/') + 1);
    return std::string(function) + " (" + std::string(file) + ":" + std::to_string(place.line()) + ")";
}

void CoinLedger::start(Function<void(Ref<Object>)> dispatchMessage)
{
    _dispatchMessage = std::move(dispatchMessage);
    GameSignals::instance->callSent->add(this, &CoinLedger::onCallSent);
    GameSignals::instance->callEnded->add(this, &CoinLedger::onCallEnded);
}

Ref<CoinLedger> CoinLedger::ofPlayer()
{
    // Null until the player's data exists. The static functions then do nothing, and
    // balanceAfter() returns its argument.
    return UserPm::instance && UserPm::instance->user ? UserPm::instance->ledger() : nullptr;
}

void CoinLedger::restart(CallTimes login)
{
    _sheet.restart(login);
    // Whatever was postponed or hidden belongs to the time before the login and must not lower the
    // new balance on display.
    _isShowPostponed = false;
    hideOutcome(false);
}

// ---- Changes ----

void CoinLedger::setBalance(double balance, const std::string& reason)
{
    auto player = UserPm::instance;
    double before = player->user->balance;
    if (balance == before)
        return;
    player->user->balance = balance;
    Text line = Text("Coins ") + (balance > before ? "+" : "") + (balance - before) + ": " + before + " -> " + balance
        + ", shown " + player->userBalanceVisual() + ", " + reason;
    logger.info("{0}", line);
    _trace.push_back(line.str());
    if (_trace.size() > kChangesKept)
        _trace.pop_front();
}

Text CoinLedger::trace()
{
    std::string lines;
    if (auto ledger = ofPlayer())
        for (auto& line : ledger->_trace)
            lines += line + "\n";
    return lines;
}

static void show(CoinLedger::Show when)
{
    if (when == CoinLedger::Show::AtOnce)
        UserPm::instance->updateVisualBalanceFromModel();
}

void CoinLedger::credit(double coins, ByCall paidBy, Show when, const Place& place)
{
    auto ledger = ofPlayer();
    if (!ledger || coins == 0)
        return;
    if (ledger->_sheet.pay(coins, paidBy.call, paidBy.name))
        ledger->setBalance(UserPm::instance->userBalanceModel() + coins, nameOf(place) + ", " + paidBy.name);
    else
        logger.info(
            "The balance already includes the {0} coins of {1}, {2}, or will do so", coins, nameOf(place), paidBy.name);
    ledger->askIfNeeded();
    show(when);
}

double CoinLedger::balanceAfter(double balance, ByCall reportedBy)
{
    auto ledger = ofPlayer();
    if (!ledger)
        return balance;
    double before = UserPm::instance->userBalanceModel();
    // The sheet returns nothing if the report is outdated. The balance then stays as it is, and
    // the difference hidden below is 0.
    double now = ledger->_sheet.report(balance, reportedBy.call).value_or(before);
    // For example, the model holds 900 after a stake and the server reports 1150 while the reels
    // turn. Then 250 coins are hidden, and visibleBalance() still gives 1150 - 250 = 900.
    ledger->hide(now - before);
    ledger->askIfNeeded();
    return now;
}

void CoinLedger::takeBalance(double balance, ByCall reportedBy, Show when, const Place& place)
{
    auto ledger = ofPlayer();
    if (!ledger)
        return;
    // balanceAfter() has to see the old balance in the model, because it hides the difference from
    // it. So it runs before setBalance().
    ledger->setBalance(balanceAfter(balance, reportedBy), nameOf(place) + ", " + reportedBy.name);
    show(when);
}

void CoinLedger::stake(double coins, const char* endpoint, const Place& place)
{
    auto ledger = ofPlayer();
    if (!ledger)
        return;
    auto player = UserPm::instance;
    ledger->_sheet.stake(coins, endpoint);
    // Ends the hiding of the previous game first, so that the display can catch up with its win.
    // Hiding starts again at the end of this function, with a count of 0.
    ledger->hideOutcome(false);
    if (coins != 0) {
        ledger->setBalance(player->userBalanceModel() - coins, nameOf(place));
        // The player should see that the stake was paid, even if the balance is not certain yet.
        if (ledger->isWaitingForAnswer())
            player->updateOnlyVisualBalance(player->userBalanceVisual() - coins, 0.5);
        else
            player->updateVisualBalanceFromModel();
    }
    ledger->hideOutcome(true);
}

void CoinLedger::takeBackStake(const char* endpoint, double atMost, const Place& place)
{
    auto ledger = ofPlayer();
    if (!ledger)
        return;
    ledger->giveBack(ledger->_sheet.takeBack(endpoint, atMost), nameOf(place));
    // This is necessary even if the stake was 0, because no result follows that would show the new balance.
    ledger->showWhenNoPopupIsOpen();
}

void CoinLedger::takeBackUnsentStakes(const char* endpoint, const Place& place)
{
    if (auto ledger = ofPlayer())
        ledger->giveBack(ledger->_sheet.takeBackUnsent(endpoint), nameOf(place));
}

void CoinLedger::giveBack(double coins, const std::string& reason)
{
    // The coins may be negative, which lowers the balance again.
    if (coins == 0)
        return;
    setBalance(UserPm::instance->userBalanceModel() + coins, reason);
    UserPm::instance->updateVisualBalanceFromModel();
}

// ---- The displayed balance ----

void CoinLedger::showOutcome()
{
    if (auto ledger = ofPlayer())
        ledger->hideOutcome(false);
}

void CoinLedger::hideOutcome(bool isHidden)
{
    _isOutcomeHidden = isHidden;
    _hiddenCoins = 0;
}

void CoinLedger::hide(double coins)
{
    if (_isOutcomeHidden)
        _hiddenCoins += coins;
}

std::optional<double> CoinLedger::visibleBalance()
{
    // Remembers that no balance could be given, so that showIfPostponed() updates the display
    // later.
    _isShowPostponed = isWaitingForAnswer();
    if (_isShowPostponed)
        return std::nullopt;
    return UserPm::instance->userBalanceModel() - _hiddenCoins;
}

void CoinLedger::showIfPostponed()
{
    if (_isShowPostponed && UserPm::instance)
        UserPm::instance->updateVisualBalanceFromModel();
}

// ---- Questions ----

void CoinLedger::askServer()
{
    if (auto ledger = ofPlayer()) {
        ledger->_sheet.doubt();
        ledger->askIfNeeded();
    }
}

void CoinLedger::askIfNeeded()
{
    // This is called after many events, so it must tolerate being called too often. It waits while
    // a question is open or a retry is scheduled, and it can't ask before start() or without a
    // player.
    if (_question != 0 || _retryTimer || !_sheet.mustAsk() || !_dispatchMessage || !ofPlayer())
        return;
    auto question = make<GetUserBalanceRequest>();
    // If this fails, the server is asked again later.
    question->onFailure = [] {};
    // _question is not set here but in onCallSent(), when the call has its number.
    _dispatchMessage(question);
}

void CoinLedger::askAgain()
{
    // Must be reset first, or askIfNeeded() would take the retry for still pending and return.
    _retryTimer = 0;
    askIfNeeded();
}

void CoinLedger::onAnswer(double balance, CallTimes call)
{
    auto ledger = ofPlayer();
    auto now = ledger ? ledger->_sheet.answer(balance, call) : std::nullopt;
    // There is no balance if a newer call has made the response useless. The server is asked again if necessary.
    if (!now)
        return;
    // The display and the old balance are compared before the dispatch, because its listeners may
    // change both.
    auto player = UserPm::instance;
    bool mayShow = !ledger->_isOutcomeHidden;
    // If the displayed balance lags behind, a presentation is about to update it.
    bool isInStep = player->userBalanceVisual() == player->userBalanceModel();
    // While an outcome is hidden, the coins that this answer adds stay out of the display too.
    ledger->hide(*now - player->userBalanceModel());
    GameSignals::instance->updateUserBalanceRequest->dispatch(
        make<UpdatedUserBalanceMessage>(*now, mayShow && ledger->_isShowPostponed));
    if (mayShow && isInStep)
        ledger->showWhenNoPopupIsOpen();
}

// Waits for popups to close, because they could be showing a prize that the server's balance already includes.
void CoinLedger::showWhenNoPopupIsOpen()
{
    // Replaces a check that is still pending, so that repeated requests don't run several timers
    // side by side.
    TimeoutHelper::clearTimeoutById(_popupTimer);
    if (BaseMessagePopup::hasOpenModalWindow())
        _popupTimer = TimeoutHelper::invokeLater({this, &CoinLedger::showWhenNoPopupIsOpen}, kPopupCheckMs);
    else if (UserPm::instance)
        UserPm::instance->updateVisualBalanceFromModel();
}

void CoinLedger::onCallSent(Ref<OrvixRPC> call)
{
    auto endpoint = call->fullEndpoint().str();
    if (endpoint == kQuestion)
        _question = call->callTimes().sent;
    _sheet.onSent(call->callTimes(), endpoint);
}

void CoinLedger::onCallEnded(Ref<OrvixRPC> call)
{
    bool isAnswered = call->isAnswered();
    if (call->fullEndpoint() == kQuestion) {
        // An older question that ends late has a different number and must not clear the newer
        // one.
        if (_question == call->callTimes().sent)
            _question = 0;
        // Without an answer, the next question waits 20 seconds. _retryTimer holds back
        // askIfNeeded() until then.
        if (!isAnswered && !_retryTimer)
            _retryTimer = TimeoutHelper::invokeLater({this, &CoinLedger::askAgain}, kRetryMs);
    } else {
        // Questions are left out here, because their answers reach the sheet through onAnswer().
        _sheet.onEnded(call->callTimes(), isAnswered);
    }
    askIfNeeded();
    // Comes after askIfNeeded(): if a new question is already under way, visibleBalance()
    // postpones the display once more.
    showIfPostponed();
}
