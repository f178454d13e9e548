#pragma once

#include "runtime/Runtime.h"

class RaraClip;

class IRouletteResultHistoryEntryFactory : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> create(int winningNumber) = 0;
};

// Shows numbers in their colours, for a wheel with a double zero, which is number 37.
class AmericanRouletteSymbolFactory : public Object, public virtual IRouletteResultHistoryEntryFactory {
    CLASS()
public:
    Ref<RaraClip> create(int winningNumber) override;
};

// Creates the clip that shows a winning number in the history. A script can provide its own clip through the hook
// "RouletteResultHistoryEntryFactory.create".
class RouletteResultHistoryEntryFactory : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a roulette room.
    static inline Ref<RouletteResultHistoryEntryFactory> instance;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setFactoryFunction(Ref<IRouletteResultHistoryEntryFactory> factory) { _factory = std::move(factory); }
    Ref<RaraClip> create(int winningNumber);

private:
    Ref<IRouletteResultHistoryEntryFactory> _factory;
};
