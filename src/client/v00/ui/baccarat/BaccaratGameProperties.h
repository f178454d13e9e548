#pragma once

#include "v00/ui/cards/CardGameProperties.h"

class BaccaratRoomSignals;

class BaccaratGameProperties : public CardGameProperties {
    CLASS()
public:
    // Returns a setting from the art of the open baccarat table. Returns `defaultValue` if no table is open.
    static Value getValue(Text key, Value defaultValue) { return valueIn(_configuration, key, defaultValue); }

    ON_INIT void init();
    ON_DESTROY void destroy() { _configuration = nullptr; }

    INJECT Ref<BaccaratRoomSignals> signals;

private:
    void load() { _configuration = read("com.orvanta.baccarat.GameProperties"); }

    static inline Ref<MapBase> _configuration;
};
