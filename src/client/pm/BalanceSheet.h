#pragma once

#include "rpc/CallTimes.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

// Calculates the player's balance from what the server's answers report, pay and charge, in whatever order they arrive.
// It remembers the last reported balance, and the payments and stakes that this balance doesn't include.
//
// A reported balance includes every call that had ended when it was requested, and no call that was sent after its
// answer had arrived. If two calls were under way at the same time, nobody knows whether the balance of one includes
// the other. Then the balance is uncertain: coins that have been added stay, others wait, and the server must be asked.
class BalanceSheet {
public:
    // Notes that a call has paid coins, which the balance in its own answer doesn't include. Returns whether to add
    // them to the player's balance now. If not, the balance includes them already, or will do so after the server has
    // been asked for it.
    bool pay(double coins, CallTimes call, std::string endpoint = "");
    // Notes that the player stakes coins. The next call to this endpoint will tell the server. Until that call reports
    // a balance, the stake is deducted from every balance that others report.
    void stake(double coins, std::string endpoint);
    // Takes back the latest stakes for the endpoint, but no more than `atMost` coins. Returns the coins that the player
    // gets back. A negative stake lowers an earlier one; to take it back, pass a negative number.
    double takeBack(const std::string& endpoint, double atMost = std::numeric_limits<double>::infinity());
    // Takes back all stakes for the endpoint about which no call has told the server yet. Returns the coins that the
    // player gets back.
    double takeBackUnsent(const std::string& endpoint);

    // Takes over the balance that a call has reported, which includes what this call paid and charged. Returns the
    // player's balance now, or nothing if a newer balance is known.
    std::optional<double> report(double balance, CallTimes call);
    // Takes over the balance from a call that only asked for it. Returns the player's balance now, or nothing if other
    // calls have made the answer useless.
    std::optional<double> answer(double balance, CallTimes call);
    // Forgets what was paid and charged before the login. Called when the player has signed in, perhaps as somebody
    // else.
    void restart(CallTimes login);

    void onSent(CallTimes call, const std::string& endpoint);
    // Notes that the call has ended. Without a usable answer, nobody knows what it has paid or charged, so the balance
    // is uncertain until the server has been asked for it.
    void onEnded(CallTimes call, bool isAnswered);
    // Marks the balance as uncertain until the server has been asked for it. Called when the server has changed the
    // balance by an unknown amount.
    void doubt() { _doubtful = CallTimes::next(); }

    // Returns whether to ask the server for the balance now: the balance is uncertain, and no call is under way that
    // would make the server's answer uncertain, too.
    bool mustAsk() const;

private:
    struct Change {
        double coins;
        CallTimes call;
        std::string endpoint;
    };

    double withChanges(double balance) const;

    // The call that reported the last balance, and whether it only asked for the balance, without changing it.
    CallTimes _report;
    bool _wasAskedFor = false;
    // Payments and stakes that the last reported balance doesn't include. If nobody knows whether the balance includes
    // a payment, it is listed with 0 coins.
    std::vector<Change> _changes;
    // Since when the balance has been uncertain, or 0 if it is certain. A balance that was requested later makes it
    // certain again.
    int _doubtful = 0;
};
