#pragma once

#include "starpak/ui/RaraClip.h"

// What an artist's dotted path leads to from a clip: "this", "coin.icon", "PakMap()".
class ObjectPaths : public Object {
    CLASS()
public:
    static Ref<ObjectPaths> fetchObjectByPath(Ref<RaraClip> clip, Text path);
    static Ref<ObjectPaths> fetchObjectByPathArray(Ref<RaraClip> clip, Ref<List<Text>> members);
    // The value at the path of a "${path}"; any other value as it is.
    static Value computeVelocityIfPossible(Ref<RaraClip> clip, Value value);

    // What all members but the last one lead to.
    PROPERTY_AS(object) Value reached() const;
    PROPERTY Ref<RaraClip> raraClip() const;
    PROPERTY Text lastPathMember() const;
    Value fetchLastMember();
};
