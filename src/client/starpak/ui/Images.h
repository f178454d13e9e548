#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "starpak/definition/images/ImageDefinitions.h"

class TextureAtlasData;

// Shows a bitmap of a package in a clip.
class PakImage : public Image {
    CLASS()
public:
    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    // Returns the large image that contains the bitmap.
    Ref<TextureAtlasData> getTextureAtlasData() const;

protected:
    PakImage(Ref<RaraPak> pak, int bitmapId);

private:
    Ref<RaraPak> _pak;
    int _bitmapId;
};

// Shows a bitmap that a clip places directly.
class Image2 : public PakImage {
    CLASS()
public:
    Image2(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition);
    PROPERTY Ref<IRaraPakMediaDefinition> definition() const { return _definition; }

private:
    Ref<IRaraPakMediaDefinition> _definition;
};

// Shows the bitmap of an ImageClipDefinition.
class Image3 : public PakImage {
    CLASS()
public:
    Image3(Ref<RaraPak> pak, Ref<ImageClipDefinition> definition);
    PROPERTY Ref<ImageClipDefinition> definition() const { return _definition; }

private:
    Ref<ImageClipDefinition> _definition;
};

// One of the bitmaps of an ImageSprite.
class Image4 : public PakImage {
    CLASS()
public:
    Image4(Ref<RaraPak> pak, int bitmapId) : PakImage(pak, bitmapId), bitmapId(bitmapId) {}
    const int bitmapId;
};

// Shows a bitmap that has its own position, relative to where a clip places it.
class AtlasDividedImage : public PakImage {
    CLASS()
public:
    AtlasDividedImage(Ref<RaraPak> pak, Ref<AtlasDividedImageDefinition> definition);
    PROPERTY Ref<AtlasDividedImageDefinition> definition() const { return _definition; }
    PROPERTY void setTransformationMatrix(Matrix matrix) override;

private:
    Ref<AtlasDividedImageDefinition> _definition;
};

// Shows several bitmaps as one picture.
class ImageSprite : public Container {
    CLASS()
public:
    void constructImageSprite(Ref<RaraPak> pak, Ref<ImageSpriteDefinition> definition);
    PROPERTY Ref<ImageSpriteDefinition> definition() const { return _definition; }
    // Returns the texture of the first bitmap, or null if there is none.
    Ref<Texture> getFirstTexture() const;

private:
    Ref<ImageSpriteDefinition> _definition;
};

// A mask that covers the places where the opacity of its texture is at least the threshold.
class TextureMask : public Image {
    CLASS()
public:
    explicit TextureMask(Ref<Texture> texture, double threshold = 0.5) : Image(texture) { setMaskThreshold(threshold); }
};
