#pragma once

#include "data/app/CommandRequestMessage.h"

// Lets a tester choose the symbols of the next spin. The spin request sends it to the server.
class DemoHook : public CommandRequestMessage {
    CLASS()
public:
    // Each line contains one row of the reels. They are given as separate arguments or as one list. A line that begins
    // with "=" starts another set of reels.
    explicit DemoHook(Text name = nullptr, Rest lines = {});

    // The hook for the next spin request. Reading it with getCurrentHook also clears it.
    static inline Ref<DemoHook> currentHook;
    static Ref<DemoHook> getCurrentHook() { return std::exchange(currentHook, nullptr); }

    SENT Text name;
    SENT Ref<List<Text>> snapshots = make<List<Text>>();
    // The tools for testers can store anything here.
    Value extra = nullptr;

    PROPERTY Text label() const { return name; }

    // Sets a function that the testers' tools call instead of starting a spin.
    Ref<DemoHook> setCallback(Function<void()> callback);
    PROPERTY Function<void()> callback() const { return _callback; }
    PROPERTY bool hasCallback() const { return bool(_callback); }
    void doInvoke();

private:
    Function<void()> _callback;
};
