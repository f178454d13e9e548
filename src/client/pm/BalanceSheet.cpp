#include "pm/BalanceSheet.h"

#include <algorithm>

bool BalanceSheet::pay(double coins, CallTimes call, std::string endpoint)
{
    if (call.isBefore(_report))
        return false;
    bool isUncertain = call.crosses(_report);
    _changes.push_back({isUncertain ? 0 : coins, call, std::move(endpoint)});
    if (isUncertain)
        doubt();
    return !isUncertain;
}

void BalanceSheet::stake(double coins, std::string endpoint) { _changes.push_back({-coins, {}, std::move(endpoint)}); }

double BalanceSheet::takeBack(const std::string& endpoint, double atMost)
{
    double coins = 0;
    for (auto change = _changes.rbegin(); change != _changes.rend(); ++change)
        if (change->endpoint == endpoint) {
            double left = atMost - coins;
            double part = std::clamp(-change->coins, std::min(left, 0.), std::max(left, 0.));
            change->coins += part;
            coins += part;
        }
    return coins;
}

double BalanceSheet::takeBackUnsent(const std::string& endpoint)
{
    double coins = 0;
    std::erase_if(_changes, [&](auto& change) {
        if (change.call.isSent() || change.endpoint != endpoint)
            return false;
        coins -= change.coins;
        return true;
    });
    return coins;
}

double BalanceSheet::withChanges(double balance) const
{
    for (auto& change : _changes)
        balance += change.coins;
    return balance;
}

std::optional<double> BalanceSheet::report(double balance, CallTimes call)
{
    // A single response can contain the results of several spins, each with its own balance.
    if (call.isSameCall(_report))
        return withChanges(balance);
    if (call.isBefore(_report))
        return std::nullopt;
    if (call.sent > _doubtful)
        _doubtful = 0;

    // Which balance is the newer one? That of a call which was sent after a mere question is right in any case, because
    // the question has changed nothing. Otherwise the later call's balance counts until the server has been asked.
    bool isLater = call.sent > _report.sent;
    if (call.crosses(_report) && !(_wasAskedFor && isLater)) {
        doubt();
        if (!_wasAskedFor && !isLater)
            return std::nullopt;
    }

    std::erase_if(_changes, [&](auto& change) { return change.call.isSameCall(call) || change.call.isBefore(call); });
    if (std::ranges::any_of(_changes, [&](auto& change) { return change.call.crosses(call); }))
        doubt();
    _report = call;
    _wasAskedFor = false;
    return withChanges(balance);
}

std::optional<double> BalanceSheet::answer(double balance, CallTimes call)
{
    bool isCrossed = (!_wasAskedFor && call.crosses(_report))
        || std::ranges::any_of(_changes, [&](auto& change) { return change.call.crosses(call); });
    if (isCrossed || call.sent <= _report.sent)
        return std::nullopt;
    auto now = report(balance, call);
    _wasAskedFor = true;
    return now;
}

void BalanceSheet::restart(CallTimes login)
{
    // The login's balance may have or lack what a call that has crossed it pays or charges. What such a call reports
    // may be the previous player's.
    std::erase_if(_changes, [&](auto& change) { return !change.call.crosses(login); });
    for (auto& change : _changes)
        change.coins = 0;
    bool isCrossed = !_changes.empty() || login.crosses(_report) || login.sent < _doubtful;
    _report = login;
    _wasAskedFor = false;
    _doubtful = 0;
    if (isCrossed)
        doubt();
}

void BalanceSheet::onSent(CallTimes call, const std::string& endpoint)
{
    for (auto& change : _changes)
        if (!change.call.isSent() && change.endpoint == endpoint)
            change.call = call;
}

void BalanceSheet::onEnded(CallTimes call, bool isAnswered)
{
    for (auto& change : _changes)
        if (change.call.isSent() && change.call.isSameCall(call))
            change.call = call;
    if (!isAnswered)
        doubt();
}

bool BalanceSheet::mustAsk() const
{
    return _doubtful
        && std::ranges::none_of(_changes, [](auto& change) { return change.call.isSent() && !change.call.isEnded(); });
}
