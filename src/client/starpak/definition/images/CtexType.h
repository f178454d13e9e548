#pragma once

#include "runtime/Enum.h"

// The formats of compressed textures. Each build of the application uses one of them.
class CtexType : public Enum {
    CLASS()
public:
    static Constant<CtexType> ETC1, ETC2;

    // The format that the application uses, or null if it doesn't use compressed textures.
    static inline Ref<CtexType> current;

    // Returns the format with this code. Returns null for -1, and throws an error for other unknown codes.
    static Ref<CtexType> fromCode(int code);
    // Returns the format for "etc1" or "etc2", and null for anything else.
    static Ref<CtexType> fromSuffix(Text suffix);

    PROPERTY int code() const { return ordinal(); }
    PROPERTY Text fileSuffix() const { return name().toLower(); }
    // Returns the path of the package with textures of this format, such as "lobby_etc2.starpak" for "lobby.starpak".
    // Returns null if the file is not a package.
    Text convertUrl(Text url) const;
};

// How the pictures of a texture atlas are stored.
class TextureAtlasImageFormat : public Enum {
    CLASS()
public:
    static Constant<TextureAtlasImageFormat> PNG, CTEX;

    static Ref<TextureAtlasImageFormat> fromCode(int code);

    PROPERTY int code() const { return ordinal(); }
    PROPERTY bool supportsAsyncGpuUpload() const { return this == CTEX.ref(); }
};
