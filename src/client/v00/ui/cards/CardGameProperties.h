#pragma once

#include "runtime/Runtime.h"

// What a table's art says about the game: the "json_configuration" of a clip that is never shown.
class CardGameProperties : public Object {
    CLASS()
protected:
    // Null for a clip without one.
    static Ref<MapBase> read(Text linkageName);
    static Value valueIn(Ref<MapBase> configuration, Text key, Value defaultValue);
};
