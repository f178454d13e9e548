#pragma once

#include "pm/BalanceSheet.h"
#include "runtime/Runtime.h"

#include <deque>
#include <source_location>

class OrvixRPC;

// Identifies the remote call that has paid coins or reported the balance. It can be created from the call itself, from
// its request after that was sent, or from any record of the server's answer.
struct ByCall {
    template <class T>
    ByCall(const Ref<T>& witness) : call(witness->callTimes()), name(witness->classOf().simpleName().str())
    {
    }
    ByCall(const Ref<OrvixRPC>& call);
    // Identifies the remote call whose answer is being processed.
    ByCall() : call(CallTimes::current()) {}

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
        // The displayed balance stays the same for now. The code that presents the prize updates it with
        // UserPm::updateVisualBalanceFromModel().
        Later
    };
    using Place = std::source_location;

    // Credits coins that the server has paid. If the same answer also reports a balance, the coins are added to it.
    UNLISTED static void credit(
        double coins, ByCall paidBy, Show show = Show::AtOnce, const Place& place = Place::current());
    // Takes over a balance that the server has reported, unless the ledger knows a newer one.
    UNLISTED static void takeBalance(
        double balance, ByCall reportedBy, Show show = Show::AtOnce, const Place& place = Place::current());
    // Returns the player's balance after the server has reported `balance`. The two differ if the ledger knows
    // something newer. The caller must store the result in the player's model.
    UNLISTED static double balanceAfter(double balance, ByCall reportedBy);

    // Deducts the coins that the player stakes, which may be 0. The next call to the endpoint, such as
    // "roomFacade.performSpin", tells the server. Until showOutcome() is called, the displayed balance doesn't show
    // what the server reports.
    UNLISTED static void stake(double coins, const char* endpoint, const Place& place = Place::current());
    // Gives the latest stakes for this endpoint back to the player, but no more than `atMost` coins, because the server
    // has refused them. A negative number deducts coins again that the player got back by lowering a stake too late.
    UNLISTED static void takeBackStake(const char* endpoint, double atMost = std::numeric_limits<double>::infinity(),
        const Place& place = Place::current());
    // Gives back to the player all stakes that the server hasn't been told about, because their game is over.
    UNLISTED static void takeBackUnsentStakes(const char* endpoint, const Place& place = Place::current());
    // Lets the displayed balance follow the server's reports again, which it hasn't done since stake(). Call this when
    // the player sees the result of the game: the reels have stopped, or the cards lie open. The display isn't updated
    // yet; the code that shows the win does that afterwards.
    static void showOutcome();

    // Asks the server for the balance, as soon as no other call is under way. Call this when the server has changed the
    // balance by an unknown amount.
    static void askServer();

    // Returns the last changes of the balance, each with its reason.
    static Text trace();

    // ---- For UserPm ----
    // Starts to observe all remote calls. The function `dispatchMessage` is used to ask the server for the balance.
    void start(Function<void(Ref<Object>)> dispatchMessage);
    UNLISTED void restart(CallTimes login);
    UNLISTED void setBalance(double balance, const std::string& reason);
    // Returns the balance that the player may see now. Returns nothing while the server is being asked for it. The
    // display is then updated after the answer.
    UNLISTED std::optional<double> visibleBalance();
    // Handles the server's answer when the ledger has asked for the balance.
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
    // The number of the call that is asking the server for the balance now, or 0.
    int _question = 0;
    unsigned _retryTimer = 0, _popupTimer = 0;
    // Whether the player must not see the outcome of a game yet, because the reels turn or the cards are face down. The
    // displayed balance then hides the coins that the server has reported since.
    bool _isOutcomeHidden = false;
    double _hiddenCoins = 0;
    // Whether the displayed balance must be updated when the server has answered, because that wasn't possible before.
    bool _isShowPostponed = false;
};
