#pragma once

#include "platform/display/Texture.h"

// A picture that is loaded as the bytes of a file and decoded later.
class IBytesLoadedBitmapData : public Interface {
    INTERFACE()
    virtual Ref<Bytes> byteArray() = 0;
    // Checks the decoded picture. Returns false if it was decoded wrongly; then the bytes are decoded again.
    virtual bool validate(Ref<Bitmap> bitmap) = 0;
    virtual void setBitmapData(Ref<Bitmap> bitmap) = 0;
    virtual void clearByteArray() = 0;
};
