#pragma once

#include "runtime/Enum.h"

// The kinds of compressed textures. A build is made for one of them.
class CtexType : public Enum {
    CLASS()
public:
    static Constant<CtexType> ETC1, ETC2;

    // Of this run; null when there is none.
    static inline Ref<CtexType> current;

    // -1 is null.
    static Ref<CtexType> fromCode(int code);
    // "etc1" or "etc2"; null for anything else.
    static Ref<CtexType> fromSuffix(Text suffix);

    PROPERTY int code() const { return ordinal(); }
    PROPERTY Text fileSuffix() const { return name().toLower(); }
    // "lobby.starpak" becomes "lobby_etc2.starpak"; null for other files.
    Text convertUrl(Text url) const;
};

class TextureAtlasImageFormat : public Enum {
    CLASS()
public:
    static Constant<TextureAtlasImageFormat> PNG, CTEX;

    static Ref<TextureAtlasImageFormat> fromCode(int code);

    PROPERTY int code() const { return ordinal(); }
    PROPERTY bool supportsAsyncGpuUpload() const { return this == CTEX.ref(); }
};
