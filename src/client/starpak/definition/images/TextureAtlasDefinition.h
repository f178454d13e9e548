#pragma once

#include "common/graphics/IBytesLoadedBitmapData.h"
#include "platform/display/TextureAtlas.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/images/CtexType.h"

class BinaryDataDefinition;
class RaraPak;
class TextureAtlasDefinition;

// A pixel that the art tool has noted to check a decoded picture by. Nothing reads it.
class PixelColor : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    int x = 0, y = 0, color = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// One large image of an atlas, and the names of its parts.
class TextureAtlasData :
    public Object,
    public virtual IRaraPakSerializationObject,
    public virtual IBytesLoadedBitmapData {
    CLASS()
public:
    // Disposing waits until the GPU may be used.
    static inline bool GpuAware = true;
    static inline bool ValidatePixelColors = false;

    // What the atlas is made of on the GPU: names and areas of the parts.
    Text xml = "";
    int binaryDefinitionId = 0;
    Ref<List<Ref<PixelColor>>> pixelColors = make<List<Ref<PixelColor>>>();
    // From the XML, in its order.
    Ref<List<Text>> textureNames = make<List<Text>>();
    bool containsTextureName(Text name) const { return textureNames->contains(name); }

    int index = 0;
    Text name;
    Text fullName;
    Ref<BinaryDataDefinition> binaryDefinition;
    PROPERTY Ref<TextureAtlasDefinition> textureAtlasDefinition() const { return _definition.get(); }

    // Set while it is on the GPU, by whoever brought it there; then that tells `uploadedToGpu`.
    Ref<TextureAtlas> textureAtlas;
    bool isInGPU() const { return bool(textureAtlas); }
    PROPERTY Ref<Signal<Ref<TextureAtlasData>>> uploadedToGpu() const { return _uploadedToGpu; }
    // While the textures are still there.
    PROPERTY Ref<Signal<Ref<TextureAtlasData>>> disposingFromGpu() const { return _disposingFromGpu; }
    void disposeFromGPU();
    void disposeFromRAM();
    // What it takes on the GPU, in bytes; 0 when that is not known any more.
    double memorySize() const;

    // The picture file, or the compressed texture.
    PROPERTY Ref<Bytes> byteArray() override;
    PROPERTY Ref<Bytes> ctexByteArray() { return byteArray(); }
    bool validate(Ref<Bitmap>) override { return true; }
    PROPERTY Ref<Bitmap> bitmapData() const { return _bitmapData; }
    PROPERTY void setBitmapData(Ref<Bitmap> bitmap) override { _bitmapData = std::move(bitmap); }
    void clearByteArray() override;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy();

private:
    friend class TextureAtlasDefinition;

    Weak<TextureAtlasDefinition> _definition;
    Ref<Bitmap> _bitmapData;
    Ref<Signal<Ref<TextureAtlasData>>> _uploadedToGpu = make<Signal<Ref<TextureAtlasData>>>();
    Ref<Signal<Ref<TextureAtlasData>>> _disposingFromGpu = make<Signal<Ref<TextureAtlasData>>>();
};

// Pictures that come to the GPU together.
class TextureAtlasDefinition : public MediaDefinition {
    CLASS()
public:
    Text name = "";
    // What was asked for when the package was built, and what came of it.
    Ref<TextureAtlasImageFormat> expectedImageFormat = TextureAtlasImageFormat::PNG;
    Ref<TextureAtlasImageFormat> imageFormat = TextureAtlasImageFormat::PNG;
    Text imageQuality = "";
    // Brought to the GPU only when asked for.
    bool lazy = false;
    Ref<List<int>> ctexSupportedPlatforms = make<List<int>>();
    Ref<List<Ref<TextureAtlasData>>> textureAtlasDatas = make<List<Ref<TextureAtlasData>>>();
    Ref<CtexType> ctexType;

    // Numbers, names and binds the parts.
    void initByPak(Ref<RaraPak> pak);
    PROPERTY Ref<RaraPak> raraPak() const { return _pak.get(); }
    PROPERTY int count() const { return textureAtlasDatas->size(); }

    // From the first part's upload on.
    bool isUploadedInGpu() const;
    bool containsTexture(Text textureName) const;
    // By name; null while it is not on the GPU.
    PROPERTY Ref<Map<Text, Ref<Texture>>> textures() const;
    void disposeFromGPU();
    void disposeFromRAM();
    // In bytes; 0 while it is not on the GPU.
    double computeAtlasSize() const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    Weak<RaraPak> _pak;
};
