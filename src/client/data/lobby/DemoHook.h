#pragma once

#include "data/app/CommandRequestMessage.h"

// Lets a tester choose the symbols of the next spin. The spin request sends it to the server.
class DemoHook : public CommandRequestMessage {
    CLASS()
public:
    // Creates a hook from the symbols that a tester wants to see. Each line contains one row of the reels. The lines
    // are given as separate arguments or as one list. A line that begins with "=" starts the symbols for another spin.
    explicit DemoHook(Text name = nullptr, Rest lines = {});

    // The hook for the next spin request. Reading it with getCurrentHook also clears it.
    static inline Ref<DemoHook> currentHook;
    static Ref<DemoHook> getCurrentHook() { return std::exchange(currentHook, nullptr); }

    SENT Text name;
    SENT Ref<List<Text>> snapshots = make<List<Text>>();
    // Additional data that the testers' tools can store here for their own use.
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
