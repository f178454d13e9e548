#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// Texts and records that others of a package refer to by their place in here.
class PakConstantPool : public Object {
    CLASS()
public:
    const Ref<List<Text>> strings = make<List<Text>>();
    const Ref<List<Ref<IRaraPakSerializationObject>>> objects = make<List<Ref<IRaraPakSerializationObject>>>();

    // The records may use the texts, but not each other.
    void readConstantPool(Ref<RaraPakInputStream> stream);
    Text getStringById(int index) const { return (*strings)[index]; }
    Ref<IRaraPakSerializationObject> getObjectById(int index) const { return (*objects)[index]; }
};
