#pragma once

#include "platform/display/Image.h"
#include "starpak/definition/ExportedDefinition.h"

class RaraPak;

// The pictures of a package. None of them holds pixels: those are in its texture atlases, and found by the id of a
// bitmap or of a vector shape that was drawn into one.

class BitmapDataDefinition : public ExportedDefinition {
    CLASS()
public:
    // The name of its part in an atlas.
    PROPERTY Text textureName() const { return "image-" + Text::of(definitionId()); }

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

class VectorShapeBitmapDefinition : public MediaDefinition {
    CLASS()
public:
    PROPERTY Text textureName() const { return "vector-shape-bitmap-" + Text::of(definitionId()); }

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A film of bitmaps, one a frame.
class AnimatedBitmapDefinition : public ExportedDefinition {
    CLASS()
public:
    Ref<List<int>> bitmapIds = make<List<int>>();
    // Stored, but not applied.
    Matrix bitmapMatrix;

    PROPERTY int numTextures() const { return bitmapIds->size(); }
    // Those of all frames. An error while one of them is not on the GPU.
    PROPERTY Ref<List<Ref<Texture>>> textures();
    // The next one to ask looks them up anew.
    void clearTextures() { _textures = nullptr; }

    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }
    PROPERTY void setPak(Ref<RaraPak> pak) { _pak = pak; }

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    Weak<RaraPak> _pak;
    Ref<List<Ref<Texture>>> _textures;
};

// One bitmap of a sprite.
class ImagePlacement : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    int bitmapId = 0;
    Matrix bitmapMatrix;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() {}
};

// Several bitmaps that make one picture.
class ImageSpriteDefinition : public MediaDefinition {
    CLASS()
public:
    // In drawing order.
    Ref<List<Ref<ImagePlacement>>> imagePlacements = make<List<Ref<ImagePlacement>>>();

    void initModel(Ref<RaraPak> pak) { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override { imagePlacements = nullptr; }

private:
    Weak<RaraPak> _pak;
};

class ImageClipDefinition : public ExportedDefinition {
    CLASS()
public:
    int bitmapDefinitionId = 0;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// An image with a matrix of its own, below the one that its place gives it.
class AtlasDividedImageDefinition : public ExportedDefinition {
    CLASS()
public:
    int bitmapId = 0;
    Matrix bitmapMatrix;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

class RectangleDefinition : public MediaDefinition {
    CLASS()
public:
    double x = 0, y = 0, width = 0, height = 0;

    Ref<Canvas> createCanvas(int fillColor) const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    friend struct RecordLayouts;
    int _color = 0;
};
