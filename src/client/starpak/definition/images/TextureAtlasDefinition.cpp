/*
 * Manages the images of a texture atlas from the package file until they are released. Reading
 * fills the picture names from the XML, and initByPak() then links each image to its atlas and its
 * bytes. An image counts as being on the GPU exactly while its textureAtlas is set, and the
 * queries of the whole atlas rest on that. Releasing goes from the GPU to the RAM, because the
 * memory totals are computed from data that is still in RAM.
 */
#include "starpak/definition/images/TextureAtlasDefinition.h"

#include "gpu/GpuAccessState.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RecordLayouts.h"

#include <pugixml.hpp>

static constinit Log logger(TextureAtlasDefinition::record);

void TextureAtlasData::readFromStream(Ref<RaraPakInputStream> stream)
{
    // This must come first, because it fills the XML that is parsed below.
    readLayout(stream, *this);
    pugi::xml_document document;
    auto result = document.load_buffer(xml.chars(), xml.view().size());
    if (!result)
        throw Error(
            Text("The atlas's XML can't be read: ") + result.description() + " at byte " + double(result.offset));
    for (auto part : document.document_element().children("SubTexture"))
        textureNames->push(part.attribute("name").value());
}

// The image must be on the GPU, which both callers check with isInGPU().
void TextureAtlasData::disposeFromGPU()
{
    // Listeners run while textureAtlas is still set, so they can still reach the textures.
    _disposingFromGpu->dispatch(this);
    // The callback is bound to the atlas itself and not to this object, so the field can be
    // cleared below even if the release has to wait.
    if (GpuAware)
        GpuAccessState::invokeWhenAllowed({textureAtlas, &TextureAtlas::dispose});
    else
        textureAtlas->dispose();
    textureAtlas = nullptr;
    // The bitmap decides which total is reduced. It must be the same one that was counted at the
    // upload, so the bitmap and the bytes may only be dropped after this.
    if (_bitmapData)
        GpuMemoryEstimationManager::incPngMemBytes(-memorySize());
    else
        GpuMemoryEstimationManager::incCtexMemBytes(-memorySize());
}

void TextureAtlasData::disposeFromRAM()
{
    if (isInGPU())
        disposeFromGPU();
    if (_bitmapData)
        _bitmapData->dispose();
    _bitmapData = nullptr;
    clearByteArray();
}

double TextureAtlasData::memorySize() const
{
    // Four bytes per pixel: a bitmap of 1024 x 512 takes 2,097,152 bytes. The factor is a double,
    // so the product can't overflow an int.
    if (_bitmapData)
        return 4.0 * _bitmapData->width() * _bitmapData->height();
    auto bytes = binaryDefinition ? binaryDefinition->bytes() : nullptr;
    return bytes ? bytes->size() : 0;
}

Ref<Bytes> TextureAtlasData::byteArray() { return binaryDefinition ? binaryDefinition->bytes() : nullptr; }

void TextureAtlasData::clearByteArray()
{
    if (binaryDefinition)
        binaryDefinition->clearBytes();
}

// Only drops the listeners and references. It neither disposes of the textures nor changes the
// memory totals, which is the work of disposeFromRAM().
void TextureAtlasData::destroy()
{
    _uploadedToGpu->removeAll();
    _disposingFromGpu->removeAll();
    textureAtlas = nullptr;
    binaryDefinition = nullptr;
    _bitmapData = nullptr;
}

void TextureAtlasDefinition::initByPak(Ref<RaraPak> pak)
{
    _pak = pak;
    for (auto part : textureAtlasDatas) {
        part->index = textureAtlasDatas->indexOf(part);
        // In a package "main", the first image of the atlas "lobby" is named "lobby-0", and its
        // full name is "main/lobby-0".
        part->name = name + "-" + part->index;
        part->fullName = pak->name() + "/" + part->name;
        part->_definition = Ref(this);
        part->binaryDefinition = as<BinaryDataDefinition>(pak->getDefinition(part->binaryDefinitionId));
    }
}

bool TextureAtlasDefinition::isUploadedInGpu() const
{
    auto& parts = textureAtlasDatas->items();
    return std::any_of(parts.begin(), parts.end(), [](auto& part) { return part->isInGPU(); });
}

bool TextureAtlasDefinition::containsTexture(Text textureName) const
{
    auto& parts = textureAtlasDatas->items();
    // Images that aren't on the GPU are skipped, so a name that the XML lists isn't found before
    // its image is uploaded.
    return std::any_of(parts.begin(), parts.end(),
        [&](auto& part) { return part->isInGPU() && part->textureAtlas->getTexture(textureName); });
}

Ref<Map<Text, Ref<Texture>>> TextureAtlasDefinition::textures() const
{
    if (!isUploadedInGpu())
        return nullptr;
    // Each call builds a new map, so callers that look up many names should keep the result.
    auto textures = make<Map<Text, Ref<Texture>>>();
    for (auto part : textureAtlasDatas)
        if (part->isInGPU())
            for (Text name : part->textureAtlas->getNames())
                textures->set(name, part->textureAtlas->getTexture(name));
    return textures;
}

void TextureAtlasDefinition::disposeFromGPU()
{
    for (auto part : textureAtlasDatas)
        if (part->isInGPU()) {
            logger.debug("Disposing Texture from GPU: {0}", part->fullName);
            part->disposeFromGPU();
        }
}

void TextureAtlasDefinition::disposeFromRAM()
{
    disposeFromGPU();
    for (auto part : textureAtlasDatas) {
        logger.debug("Disposing Texture from RAM: {0}", part->fullName);
        part->disposeFromRAM();
    }
}

double TextureAtlasDefinition::computeAtlasSize() const
{
    double size = 0;
    if (isUploadedInGpu())
        for (auto part : textureAtlasDatas)
            size += part->memorySize();
    return size;
}

void TextureAtlasDefinition::destroy()
{
    for (auto part : textureAtlasDatas)
        part->destroy();
    textureAtlasDatas->clear();
    _pak = {};
}
