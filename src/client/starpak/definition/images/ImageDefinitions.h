#pragma once

#include "platform/display/Image.h"
#include "starpak/definition/ExportedDefinition.h"

class RaraPak;

// The pictures of a package. Their pixels are in the texture atlases, where they are found by the id of the bitmap or
// vector shape.

class BitmapDataDefinition : public ExportedDefinition {
    CLASS()
public:
    // The name of the picture in its texture atlas.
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

// An animation that shows one bitmap per frame.
class AnimatedBitmapDefinition : public ExportedDefinition {
    CLASS()
public:
    Ref<List<int>> bitmapIds = make<List<int>>();
    // The transformation of the bitmaps. It is stored in packages, but never used.
    Matrix bitmapMatrix;

    PROPERTY int numTextures() const { return bitmapIds->size(); }
    // The textures of all bitmaps. Throws an error if one of them isn't on the GPU.
    PROPERTY Ref<List<Ref<Texture>>> textures();
    // Removes the list of textures. textures() creates it again.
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

// One bitmap of an ImageSpriteDefinition.
class ImagePlacement : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    int bitmapId = 0;
    Matrix bitmapMatrix;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() {}
};

// Several bitmaps that are shown as one picture.
class ImageSpriteDefinition : public MediaDefinition {
    CLASS()
public:
    // The bitmaps in the order in which they are drawn.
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

// An exported item that shows a single bitmap.
class ImageClipDefinition : public ExportedDefinition {
    CLASS()
public:
    int bitmapDefinitionId = 0;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A bitmap with its own position, relative to where a clip places it.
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
