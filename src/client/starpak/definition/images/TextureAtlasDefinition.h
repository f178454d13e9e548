#pragma once

#include "common/graphics/IBytesLoadedBitmapData.h"
#include "platform/display/TextureAtlas.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/images/CtexType.h"

class BinaryDataDefinition;
class DisplayObject;
class RaraPak;
class TextureAtlasDefinition;

// A pixel that the art tool has stored, so that the decoded picture can be checked. It is never used.
class PixelColor : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    int x = 0, y = 0, color = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// One large image of a texture atlas, with the names of the pictures in it.
class TextureAtlasData :
    public Object,
    public virtual IRaraPakSerializationObject,
    public virtual IBytesLoadedBitmapData {
    CLASS()
public:
    // Whether textures are only released while the application may use the GPU, which it may not in the background.
    static inline bool GpuAware = true;
    static inline bool ValidatePixelColors = false;

    // The names and areas of the pictures, from which the TextureAtlas is created.
    Text xml = "";
    int binaryDefinitionId = 0;
    Ref<List<Ref<PixelColor>>> pixelColors = make<List<Ref<PixelColor>>>();
    // The names of the pictures, in the order in which `xml` lists them.
    Ref<List<Text>> textureNames = make<List<Text>>();
    bool containsTextureName(Text name) const { return textureNames->contains(name); }

    int index = 0;
    Text name;
    Text fullName;
    Ref<BinaryDataDefinition> binaryDefinition;
    PROPERTY Ref<TextureAtlasDefinition> textureAtlasDefinition() const { return _definition.get(); }

    // The textures that were created from the image. Null while the image isn't on the GPU. The code that uploads the
    // image sets this, and then dispatches `uploadedToGpu`.
    Ref<TextureAtlas> textureAtlas;
    bool isInGPU() const { return bool(textureAtlas); }
    PROPERTY Ref<Signal<Ref<TextureAtlasData>>> uploadedToGpu() const { return _uploadedToGpu; }
    // Dispatched before the textures are released.
    PROPERTY Ref<Signal<Ref<TextureAtlasData>>> disposingFromGpu() const { return _disposingFromGpu; }
    void disposeFromGPU();
    void disposeFromRAM();
    // Returns how many bytes the image takes on the GPU, or 0 if that isn't known any more.
    double memorySize() const;

    // The bytes of the picture file or compressed texture.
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

// Pictures that are uploaded to the GPU together.
class TextureAtlasDefinition : public MediaDefinition {
    CLASS()
public:
    Text name = "";
    // The format that was requested when the package was built, and the format that the pictures really have.
    Ref<TextureAtlasImageFormat> expectedImageFormat = TextureAtlasImageFormat::PNG;
    Ref<TextureAtlasImageFormat> imageFormat = TextureAtlasImageFormat::PNG;
    Text imageQuality = "";
    // Whether the atlas is only uploaded when it is asked for.
    bool lazy = false;
    Ref<List<int>> ctexSupportedPlatforms = make<List<int>>();
    Ref<List<Ref<TextureAtlasData>>> textureAtlasDatas = make<List<Ref<TextureAtlasData>>>();
    Ref<CtexType> ctexType;
    // The clips that need the atlas at the moment, of those that upload and release it themselves. See ManagedAtlas.
    std::vector<Weak<DisplayObject>> managingClips;

    // Gives each image of the atlas its number and its name, and finds its bytes in the package.
    void initByPak(Ref<RaraPak> pak);
    PROPERTY Ref<RaraPak> raraPak() const { return _pak.get(); }
    PROPERTY int count() const { return textureAtlasDatas->size(); }

    // Returns true as soon as the first image is on the GPU.
    bool isUploadedInGpu() const;
    bool containsTexture(Text textureName) const;
    // The textures by name, or null while the atlas isn't on the GPU.
    PROPERTY Ref<Map<Text, Ref<Texture>>> textures() const;
    void disposeFromGPU();
    void disposeFromRAM();
    // Returns how many bytes the atlas takes on the GPU, or 0 while it isn't there.
    double computeAtlasSize() const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    Weak<RaraPak> _pak;
};
