#pragma once

#include "v00/ui/table/TableSounds.h"

class BaccaratRoomSignals;

class BaccaratSounds : public TableSounds {
    CLASS()
public:
    // The current room's instance, or null outside a baccarat room.
    static inline Ref<BaccaratSounds> instance;

    BaccaratSounds() : TableSounds("Baccarat_") {}
    void init() override { instance = this; }
    void destroy() override
    {
        instance = nullptr;
        TableSounds::destroy();
    }

    INJECT Ref<BaccaratRoomSignals> signals;
};
