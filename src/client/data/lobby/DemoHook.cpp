/*
 * Splits a tester's lines into one text per spin.
 */
#include "data/lobby/DemoHook.h"

DemoHook::DemoHook(Text name, Rest lines) : name(std::move(name))
{
    Ref<ListBase> all = lines->size() == 1 ? lines->first().as<ListBase>() : nullptr;
    if (!all)
        all = lines;

    Text snapshot = "";
    for (int i = 0; i < all->size(); ++i) {
        Text line = all->valueAt(i).toText().trim();
        // "A", "=", "B" gives the snapshots "A\n" and "B\n"; the separator itself is dropped.
        if (line.startsWith("="))
            snapshots->push(std::exchange(snapshot, ""));
        else
            snapshot += line + "\n";
    }
    // No separator follows the last spin, so its lines are added here.
    snapshots->push(snapshot);
}

Ref<DemoHook> DemoHook::setCallback(Function<void()> callback)
{
    _callback = std::move(callback);
    return this;
}

void DemoHook::doInvoke()
{
    if (_callback)
        _callback();
}
