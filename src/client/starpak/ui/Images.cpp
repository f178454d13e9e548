/*
 * Builds the display objects for the bitmaps of a package: the images look up their textures by
 * bitmap id, while AtlasDividedImage and ImageSprite also apply the matrices stored in their
 * definitions.
 */
#include "starpak/ui/Images.h"

#include "starpak/definition/RaraPak.h"

PakImage::PakImage(Ref<RaraPak> pak, int bitmapId) : Image(pak->getTexture(bitmapId)), _pak(pak), _bitmapId(bitmapId) {}

Ref<TextureAtlasData> PakImage::getTextureAtlasData() const { return _pak->getTextureAtlasData(_bitmapId); }

Image2::Image2(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition)
    : PakImage(pak, definition->definitionId()), _definition(definition)
{
}

Image3::Image3(Ref<RaraPak> pak, Ref<ImageClipDefinition> definition)
    : PakImage(pak, definition->bitmapDefinitionId), _definition(definition)
{
}

AtlasDividedImage::AtlasDividedImage(Ref<RaraPak> pak, Ref<AtlasDividedImageDefinition> definition)
    : PakImage(pak, definition->bitmapId), _definition(definition)
{
    // The base constructor knows nothing of bitmapMatrix, so the identity matrix is set here. It
    // brings the bitmap to its own position even before a clip sets a matrix.
    setTransformationMatrix({});
}

void AtlasDividedImage::setTransformationMatrix(Matrix matrix)
{
    Image::setTransformationMatrix(_definition->bitmapMatrix.then(matrix));
}

void ImageSprite::constructImageSprite(Ref<RaraPak> pak, Ref<ImageSpriteDefinition> definition)
{
    _definition = definition;
    // Children are added in the order of the placements, so later bitmaps lie above earlier ones.
    for (auto placement : definition->imagePlacements) {
        auto image = make<Image4>(pak, placement->bitmapId);
        image->setTransformationMatrix(placement->bitmapMatrix);
        addChild(image);
    }
}

Ref<Texture> ImageSprite::getFirstTexture() const
{
    auto placements = _definition->imagePlacements;
    return placements->isEmpty() ? nullptr : _definition->pak()->getTexture(placements->first()->bitmapId);
}
