#pragma once

#include "runtime/Runtime.h"

class RouletteRoomSignals;

// The animations of the spinning wheel in the room's art, which are shown in turn.
class RouletteSpinAnimationLinkages : public Object {
    CLASS()
public:
    // The linkage name of an animation is this prefix followed by its index.
    static constexpr const char* ANIMATION_LINKAGE = "$$Roulette_Spin_";
    // The current room's instance, or null outside a roulette room.
    static inline Ref<RouletteSpinAnimationLinkages> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // Returns the index of the wheel's next animation. Skips those that the room's art doesn't have.
    int getNextLinkageIndex();
    // Lets testers choose one animation for all spins.
    void promptFixateHook();

private:
    void findAnimations();
    void fixate(Text index);

    INJECT Ref<RouletteRoomSignals> _signals;
    std::vector<int> _indices;
    int _fixedIndex = -1;
    size_t _next = 0;
};
