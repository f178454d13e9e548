#pragma once

#include "runtime/Runtime.h"

class RaraClip;

class IRouletteResultHistoryEntryFactory : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> create(int winningNumber) = 0;
};

// A number in its colour, for a wheel on which 37 is the double zero.
class AmericanRouletteSymbolFactory : public Object, public virtual IRouletteResultHistoryEntryFactory {
    CLASS()
public:
    Ref<RaraClip> create(int winningNumber) override;
};

// Makes the clip that stands for a winning number: a script's, or else that of the room's factory.
class RouletteResultHistoryEntryFactory : public Object {
    CLASS()
public:
    // Null outside a roulette room.
    static inline Ref<RouletteResultHistoryEntryFactory> instance;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    void setFactoryFunction(Ref<IRouletteResultHistoryEntryFactory> factory) { _factory = std::move(factory); }
    Ref<RaraClip> create(int winningNumber);

private:
    Ref<IRouletteResultHistoryEntryFactory> _factory;
};
