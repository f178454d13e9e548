#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// Texts and records that a package stores only once. Other records refer to them by their index.
class PakConstantPool : public Object {
    CLASS()
public:
    const Ref<List<Text>> strings = make<List<Text>>();
    const Ref<List<Ref<IRaraPakSerializationObject>>> objects = make<List<Ref<IRaraPakSerializationObject>>>();

    // Reads the pool from the package. Its records may refer to its texts, but not to each other.
    void readConstantPool(Ref<RaraPakInputStream> stream);
    Text getStringById(int index) const { return (*strings)[index]; }
    Ref<IRaraPakSerializationObject> getObjectById(int index) const { return (*objects)[index]; }
};
