/*
 * Keeps the listeners of a signal either in `_only` or in `_entries`, never in both. The second
 * listener moves the first into a list, and the signal then stays with lists until the last
 * listener is gone. Adding writes behind the counted entries, removing swaps in a new list, so a
 * running dispatch can go on reading the one it began with.
 */
#include "runtime/Signal.h"

SignalBase::~SignalBase() = default;

void SignalBase::Entries::visitReferences(ReferenceVisitor& visitor)
{
    for (int i = 0; i < count; ++i)
        visitor.visit(items[size_t(i)].listener);
}

void SignalBase::removeAll()
{
    _only = {};
    _entries = nullptr;
}

int SignalBase::find(const FunctionBase& listener) const
{
    for (int i = 0; _entries && i < _entries->count; ++i)
        if (_entries->items[size_t(i)].listener == listener)
            return i;
    return -1;
}

void SignalBase::put(const FunctionBase& listener, bool once)
{
    if (!listener)
        raiseNullFunction();
    // A listener that is already there keeps its old `once` setting.
    if (_only == listener || find(listener) >= 0)
        return;
    holdsCallbacks();
    if (!_only && !_entries) {
        _only = listener;
        _onlyOnce = once;
        return;
    }
    if (_only) {
        _entries = make<Entries>(3);
        append(std::exchange(_only, {}), _onlyOnce);
    } else if (_entries->count == _entries->room) {
        // The room grows from 3 to 7 to 15, so that most additions copy nothing.
        replaceEntries(_entries->count * 2 + 1, -1);
    }
    append(listener, once);
}

void SignalBase::append(const FunctionBase& listener, bool once)
{
    _entries->items[size_t(_entries->count++)] = {listener, once ? std::make_shared<bool>(true) : nullptr};
}

void SignalBase::take(const FunctionBase& listener)
{
    if (_only == listener)
        _only = {};
    else if (int at = find(listener); at >= 0 && _entries->count == 1)
        _entries = nullptr;
    else if (at >= 0)
        replaceEntries(_entries->count, at);
}

void SignalBase::replaceEntries(int room, int without)
{
    auto entries = make<Entries>(room);
    for (int i = 0; i < _entries->count; ++i)
        if (i != without)
            entries->items[size_t(entries->count++)] = _entries->items[size_t(i)];
    _entries = entries;
}

int SignalBase::listenerCountOf(const EndingOwners& owners) const
{
    int count = _only && owners.contains(_only.callbackOwner());
    for (int i = 0; _entries && i < _entries->count; ++i)
        count += owners.contains(_entries->items[size_t(i)].listener.callbackOwner());
    return count;
}

void SignalBase::dropCallbacksOf(const EndingOwners& owners)
{
    if (_only && owners.contains(_only.callbackOwner()))
        _only = {};
    // take() puts new lists into `_entries` during the loop. Holding the old one keeps its
    // positions, and the listener passed by reference, valid.
    auto before = _entries;
    for (int i = 0; before && i < before->count; ++i)
        if (auto& listener = before->items[size_t(i)].listener; owners.contains(listener.callbackOwner()))
            take(listener);
}

bool SignalBase::takeOnce(Entry& entry)
{
    // Clear the shared flag before the listener is called, so that a nested dispatch finds false
    // and skips it. The entry must have a flag.
    if (!std::exchange(*entry.once, false))
        return false;
    take(entry.listener);
    return true;
}
