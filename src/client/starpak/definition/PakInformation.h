#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// How the bytes of a package file are packed.
class PakCompressionType : public Enum {
    CLASS()
public:
    static Constant<PakCompressionType> None, Zip;

    PROPERTY int code() const { return ordinal(); }
    static Ref<PakCompressionType> fromCode(int code) { return constantAt<PakCompressionType>(code); }
};

// What a package file says of itself.
class PakInformation : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text name;
    Text publishId;
    bool compressed = false;
    // Null for an unknown one.
    Ref<PakCompressionType> targetCompression = PakCompressionType::None;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// Where in a compressed package file the packed bytes are.
class RaraPakCompressionData : public Object {
    CLASS()
public:
    RaraPakCompressionData(int offset, int length, Ref<PakCompressionType> type)
        : offset(offset), compressedByteArrayLength(length), pakCompressionType(type)
    {
    }

    const int offset;
    const int compressedByteArrayLength;
    const Ref<PakCompressionType> pakCompressionType;

    Text toString() const override
    {
        return Text("RaraPakCompressionData{_offset=") + offset + ",_pakCompressionType=" + pakCompressionType + "}";
    }
};
