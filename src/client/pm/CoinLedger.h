#pragma once

#include "pm/BalanceSheet.h"
#include "runtime/Runtime.h"

#include <deque>
#include <source_location>

class OrvixRPC;

// What tells which call has paid: the call itself, its request once it was sent, or any record of its answer.
struct PaidBy {
    template <class T>
    PaidBy(const Ref<T>& witness) : call(witness->callTimes()), name(witness->classOf().simpleName().str())
    {
    }
    PaidBy(const Ref<OrvixRPC>& call);
    // The answer that is being processed.
    PaidBy() : call(CallTimes::current()) {}

    CallTimes call;
    std::string name;
};

// Every change of the player's coins goes through here. Whoever credits a prize says how much the server has paid,
// which call has paid it, and when the player should see it. The ledger decides whether the balance includes these
// coins already.
//
//     void onClaimed(Ref<GiftResponse> response) { CoinLedger::credit(response->coins, response); }
//
// If calls have crossed or an answer was lost, only the server knows the balance, and the ledger asks for it. The rules
// are in BalanceSheet; this class connects them with the player's model, the calls and the displayed balance.
class CoinLedger : public Object {
    CLASS()
public:
    enum class Show {
        AtOnce,
        // A presentation does it, through UserPm::updateVisualBalanceFromModel().
        Later
    };
    using Place = std::source_location;

    // The server has paid these coins, beside the balance that the same answer may report.
    UNLISTED static void credit(
        double coins, PaidBy paidBy, Show show = Show::AtOnce, const Place& place = Place::current());
    // The server has reported this balance. An older one than the ledger knows changes nothing.
    UNLISTED static void takeBalance(
        double balance, PaidBy reportedBy, Show show = Show::AtOnce, const Place& place = Place::current());
    // Only returns the player's balance after such a report.
    UNLISTED static double balanceAfter(double balance, PaidBy reportedBy);

    // The player stakes coins, which may be 0, and the next call to this endpoint ("roomFacade.performSpin") will tell
    // the server. From now on until showOutcome(), the displayed balance hides what the server reports.
    UNLISTED static void stake(double coins, const char* endpoint, const Place& place = Place::current());
    // Returns the latest stakes to the player, up to so many coins, because the server has refused them.
    UNLISTED static void takeBackStake(const char* endpoint, double atMost = std::numeric_limits<double>::infinity(),
        const Place& place = Place::current());
    // Returns all stakes that no call has told the server yet, because their game is over.
    UNLISTED static void takeBackUnsentStakes(const char* endpoint, const Place& place = Place::current());
    // Call this when the player sees the result of the stake: the reels have stopped, or the cards lie open. It doesn't
    // update the displayed balance; whoever shows the win does that afterwards.
    static void showOutcome();

    // The server has changed the balance by an amount that the client doesn't know. Its balance is taken as soon as
    // nothing is under way.
    static void askServer();

    // The last changes of the balance, each with its reason.
    static Text trace();

    // ---- For the player's model ----
    // From now on it follows the calls. The dispatcher reaches the command that asks the server.
    void start(Function<void(Ref<Object>)> dispatchMessage);
    UNLISTED void restart(CallTimes login);
    UNLISTED void setBalance(double balance, const std::string& reason);
    // What the player may see of the balance now; nothing while the server is asked for it. It is shown then.
    UNLISTED std::optional<double> visibleBalance();
    // The server's answer to the ledger's question, with what is to be done about it.
    UNLISTED static void onAnswer(double balance, CallTimes call);

private:
    static Ref<CoinLedger> ofPlayer();
    void onCallSent(Ref<OrvixRPC> call);
    void onCallEnded(Ref<OrvixRPC> call);
    bool isWaitingForAnswer() const { return _question != 0 && _sheet.mustAsk(); }
    void askIfNeeded();
    void askAgain();
    void showIfPostponed();
    void showWhenNoPopupIsOpen();
    void giveBack(double coins, const std::string& reason);
    void hideOutcome(bool isHidden);
    void hide(double coins);

    Function<void(Ref<Object>)> _dispatchMessage;
    UNSEEN BalanceSheet _sheet;
    std::deque<std::string> _trace;
    // The number of the call that is asking for the balance now, or 0.
    int _question = 0;
    unsigned _retryTimer = 0, _popupTimer = 0;
    // True while the reels turn or the cards are face down. The displayed balance hides the coins that the server has
    // reported since.
    bool _isOutcomeHidden = false;
    double _hiddenCoins = 0;
    // A presentation wanted to show the balance while the server was asked for it.
    bool _isShowPostponed = false;
};
