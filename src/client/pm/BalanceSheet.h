#pragma once

#include "rpc/CallTimes.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

// Decides what the player's balance is after the server has reported it, paid or charged, in whatever order the answers
// arrive. It remembers the last balance that counts, and what has been paid or charged that this balance lacks.
//
// A reported balance includes whatever had ended when it was requested, and nothing that was sent after its answer.
// When two calls cross, it may or may not. Then coins that have been added stay, others wait, and a balance must be
// asked for.
class BalanceSheet {
public:
    // A call has paid these coins, beside the balance that its own answer reports. Returns whether to add them to the
    // balance now: if not, the balance has them already, or will have them when the doubt is over.
    bool pay(double coins, CallTimes call, std::string endpoint = "");
    // The player stakes coins, which the server hears of with the next call to this endpoint. They are taken from every
    // balance until then.
    void stake(double coins, std::string endpoint);
    // Takes back the latest stakes for the endpoint, up to so many coins. Returns by how much the balance grows.
    double takeBack(const std::string& endpoint, double atMost = std::numeric_limits<double>::infinity());
    // The same for all stakes that the server has not heard of yet.
    double takeBackUnsent(const std::string& endpoint);

    // A call has reported the balance after what it paid and charged itself. Returns the player's balance now; nothing
    // when a newer balance is known.
    std::optional<double> report(double balance, CallTimes call);
    // The same for a call that only asked for the balance.
    std::optional<double> answer(double balance, CallTimes call);
    // Another player may have signed in: forgets what was paid and charged before.
    void restart(CallTimes login);

    void onSent(CallTimes call, const std::string& endpoint);
    // What a call without a usable answer has paid or charged is unknown.
    void onEnded(CallTimes call, bool isAnswered);
    // The server has changed the balance by an amount that nobody knows.
    void doubt() { _doubtful = CallTimes::next(); }

    // Whether only the server can tell the balance, and no call is under way that will.
    bool mustAsk() const;

private:
    struct Change {
        double coins;
        CallTimes call;
        std::string endpoint;
    };

    double withChanges(double balance) const;

    // The call that reported the last balance that counts.
    CallTimes _report;
    bool _wasAskedFor = false;
    // Those that the reported balance lacks, and with 0 coins those that it may have.
    std::vector<Change> _changes;
    // Unless 0, the balance is only certain when it was requested after this moment.
    int _doubtful = 0;
};
