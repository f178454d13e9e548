/*
 * Fetches the texture before the base class is constructed, so a missing one throws an error that
 * names bitmap and package.
 */
#include "starpak/ui/BitmapImage.h"

#include "starpak/definition/RaraPak.h"

static Ref<Texture> textureOf(const Ref<RaraPak>& pak, int bitmapId)
{
    auto texture = pak->getTexture(bitmapId);
    if (!texture)
        throw Error(Text("Null texture ") + bitmapId + " in pak: " + pak->name());
    return texture;
}

BitmapImage::BitmapImage(Ref<RaraPak> pak, int bitmapId) : Image(textureOf(pak, bitmapId)) {}
