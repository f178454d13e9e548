#pragma once

#include "v00/ui/cards/CardGameProperties.h"

class BlackjackRoomSignals;

class BlackjackGameProperties : public CardGameProperties {
    CLASS()
public:
    // Returns a setting from the art of the open blackjack table. Returns `defaultValue` if no table is open.
    static Value getValue(Text key, Value defaultValue) { return valueIn(_configuration, key, defaultValue); }

    ON_INIT void init();
    ON_DESTROY void destroy() { _configuration = nullptr; }

    INJECT Ref<BlackjackRoomSignals> signals;

private:
    void load() { _configuration = read("com.orvanta.blackjack.GameProperties"); }

    static inline Ref<MapBase> _configuration;
};
