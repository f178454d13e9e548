#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

// How the content of a package file is compressed.
class PakCompressionType : public Enum {
    CLASS()
public:
    static Constant<PakCompressionType> None, Zip;

    PROPERTY int code() const { return ordinal(); }
    static Ref<PakCompressionType> fromCode(int code) { return constantAt<PakCompressionType>(code); }
};

// General information about a package, which is stored in its file.
class PakInformation : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text name;
    Text publishId;
    bool compressed = false;
    // How the package is compressed. Null if the compression is unknown.
    Ref<PakCompressionType> targetCompression = PakCompressionType::None;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// The position of the compressed bytes in a package file.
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
