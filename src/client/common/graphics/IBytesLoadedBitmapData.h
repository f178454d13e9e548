#pragma once

#include "platform/display/Texture.h"

// A picture that arrives as the bytes of a file, and is then decoded.
class IBytesLoadedBitmapData : public Interface {
    INTERFACE()
    virtual Ref<Bytes> byteArray() = 0;
    // Whether the bitmap made from them is right; if not, it is decoded again.
    virtual bool validate(Ref<Bitmap> bitmap) = 0;
    virtual void setBitmapData(Ref<Bitmap> bitmap) = 0;
    virtual void clearByteArray() = 0;
};
