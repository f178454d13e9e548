#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// Small functions that help to read and show packages.
class RaraPakUtils : public Object {
    CLASS()
public:
    // How many pictures of a package are decoded at the same time.
    static inline int CONCURRENT_BITMAP_LOAD = 1;

    // Returns the name of the blend mode with this code, as packages store it. Returns "auto" if the code is unknown.
    static Text toGpuBlendMode(int code);
    // Turns the only picture of a mask into a texture mask, if the artwork asks for it. Such a mask doesn't cover
    // anything where the picture is transparent.
    static void replaceVectorShape(Ref<RaraClip> clip);
    // Returns the name in the library of a package to which `pakName` refers by this path. A path that begins with "./"
    // is resolved from the folder of `pakName`.
    static Text joinPaths(Text pakName, Text externalPakName);
    static Text getBitmapPngFilePath(int characterId) { return Text("image-") + characterId + ".png"; }
};
