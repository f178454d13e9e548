#pragma once

#include "data/app/CommandRequestMessage.h"

// With it a tester has the server play prepared reels. It rides on one spin request.
class DemoHook : public CommandRequestMessage {
    CLASS()
public:
    // A line for each row of the reels, one by one or as one list. A line that begins with "=" begins the next grid.
    explicit DemoHook(Text name = nullptr, Rest lines = {});

    // For the next spin request, which takes it: afterwards there is none.
    static inline Ref<DemoHook> currentHook;
    static Ref<DemoHook> getCurrentHook() { return std::exchange(currentHook, nullptr); }

    SENT Text name;
    SENT Ref<List<Text>> snapshots = make<List<Text>>();
    // Free for the testers' tools.
    Value extra = nullptr;

    PROPERTY Text label() const { return name; }

    // What the tools do in place of a spin.
    Ref<DemoHook> setCallback(Function<void()> callback);
    PROPERTY Function<void()> callback() const { return _callback; }
    PROPERTY bool hasCallback() const { return bool(_callback); }
    void doInvoke();

private:
    Function<void()> _callback;
};
