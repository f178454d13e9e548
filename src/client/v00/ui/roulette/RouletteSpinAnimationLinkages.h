#pragma once

#include "runtime/Runtime.h"

class RouletteRoomSignals;

// The art has several spins of the wheel, which are shown in turn.
class RouletteSpinAnimationLinkages : public Object {
    CLASS()
public:
    // With the index behind it.
    static constexpr const char* ANIMATION_LINKAGE = "$$Roulette_Spin_";
    // Null outside a roulette room.
    static inline Ref<RouletteSpinAnimationLinkages> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // Of one that exists, if any does.
    int getNextLinkageIndex();
    // Lets a tester choose one for all spins.
    void promptFixateHook();

private:
    void findAnimations();
    void fixate(Text index);

    INJECT Ref<RouletteRoomSignals> _signals;
    std::vector<int> _indices;
    int _fixedIndex = -1;
    size_t _next = 0;
};
