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
// the other. Then the sheet is in doubt: coins that have been added stay, others wait, and the server must be asked.
class BalanceSheet {
public:
    // A call has paid these coins, beside the balance that its own answer reports. Returns whether to add them to the
    // balance now: if not, the balance has them already, or will have them when the doubt is over.
    bool pay(double coins, CallTimes call, std::string endpoint = "");
    // The player stakes coins, and the next call to this endpoint will tell the server. Until that call reports a
    // balance, the stake is deducted from every balance that others report.
    void stake(double coins, std::string endpoint);
    // Takes back the latest stakes for the endpoint, up to so many coins. Returns by how much the balance grows.
    double takeBack(const std::string& endpoint, double atMost = std::numeric_limits<double>::infinity());
    // Does the same for all stakes for the endpoint about which no call has told the server yet.
    double takeBackUnsent(const std::string& endpoint);

    // A call has reported the balance after what it paid and charged itself. Returns the player's balance now; nothing
    // when a newer balance is known.
    std::optional<double> report(double balance, CallTimes call);
    // The same for a call that only asked for the balance.
    std::optional<double> answer(double balance, CallTimes call);
    // The player has signed in, perhaps as somebody else. Forgets what was paid and charged before.
    void restart(CallTimes login);

    void onSent(CallTimes call, const std::string& endpoint);
    // If the call had no usable answer, nobody knows what it has paid or charged: the sheet is in doubt.
    void onEnded(CallTimes call, bool isAnswered);
    // The server has changed the balance by an unknown amount.
    void doubt() { _doubtful = CallTimes::next(); }

    // Whether the sheet is in doubt, and no call is under way that would make the server's answer doubtful again.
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
    // Payments and stakes that the last reported balance doesn't include. One that it may include counts 0 coins.
    std::vector<Change> _changes;
    // The time at which the doubt began, or 0. Only a balance that was requested later ends the doubt.
    int _doubtful = 0;
};
