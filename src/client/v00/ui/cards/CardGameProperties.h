#pragma once

#include "runtime/Runtime.h"

// Reads settings of the game from the table's art: the property "json_configuration" of a clip that is never shown.
class CardGameProperties : public Object {
    CLASS()
protected:
    // Returns the settings from the clip's property "json_configuration", or null if it has no such property.
    static Ref<MapBase> read(Text linkageName);
    static Value valueIn(Ref<MapBase> configuration, Text key, Value defaultValue);
};
