#pragma once

#include "runtime/Runtime.h"

class RaraClip;

class RaraPakUtils : public Object {
    CLASS()
public:
    // How many pictures of one package are decoded at a time.
    static inline int CONCURRENT_BITMAP_LOAD = 1;

    // The blend mode that a placed object's code stands for; "auto" for unknown ones.
    static Text toGpuBlendMode(int code);
    // For a mask that asks for it: where its only picture is transparent, it covers nothing.
    static void replaceVectorShape(Ref<RaraClip> clip);
    // A path that begins with "./" is one in the folder of the package; others stay as they are.
    static Text joinPaths(Text pakName, Text externalPakName);
    static Text getBitmapPngFilePath(int characterId) { return Text("image-") + characterId + ".png"; }
};
