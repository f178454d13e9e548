#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "starpak/definition/images/ImageDefinitions.h"

class TextureAtlasData;

// A bitmap of a package as clips show it.
class PakImage : public Image {
    CLASS()
public:
    PROPERTY Ref<RaraPak> pak() const { return _pak; }
    // The large image that it is a part of.
    Ref<TextureAtlasData> getTextureAtlasData() const;

protected:
    PakImage(Ref<RaraPak> pak, int bitmapId);

private:
    Ref<RaraPak> _pak;
    int _bitmapId;
};

// Each kind of picture that a clip can hold has its own.
class Image2 : public PakImage {
    CLASS()
public:
    Image2(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition);
    PROPERTY Ref<IRaraPakMediaDefinition> definition() const { return _definition; }

private:
    Ref<IRaraPakMediaDefinition> _definition;
};

class Image3 : public PakImage {
    CLASS()
public:
    Image3(Ref<RaraPak> pak, Ref<ImageClipDefinition> definition);
    PROPERTY Ref<ImageClipDefinition> definition() const { return _definition; }

private:
    Ref<ImageClipDefinition> _definition;
};

// A part of an ImageSprite.
class Image4 : public PakImage {
    CLASS()
public:
    Image4(Ref<RaraPak> pak, int bitmapId) : PakImage(pak, bitmapId), bitmapId(bitmapId) {}
    const int bitmapId;
};

// Has a place of its own within the one that it is given.
class AtlasDividedImage : public PakImage {
    CLASS()
public:
    AtlasDividedImage(Ref<RaraPak> pak, Ref<AtlasDividedImageDefinition> definition);
    PROPERTY Ref<AtlasDividedImageDefinition> definition() const { return _definition; }
    PROPERTY void setTransformationMatrix(Matrix matrix) override;

private:
    Ref<AtlasDividedImageDefinition> _definition;
};

// Several bitmaps that make one picture.
class ImageSprite : public Container {
    CLASS()
public:
    void constructImageSprite(Ref<RaraPak> pak, Ref<ImageSpriteDefinition> definition);
    PROPERTY Ref<ImageSpriteDefinition> definition() const { return _definition; }
    // Null when it has none.
    Ref<Texture> getFirstTexture() const;

private:
    Ref<ImageSpriteDefinition> _definition;
};

// As a mask it covers where its texture is at least that opaque.
class TextureMask : public Image {
    CLASS()
public:
    explicit TextureMask(Ref<Texture> texture, double threshold = 0.5) : Image(texture) { setMaskThreshold(threshold); }
};
