/*
 * Collects the textures of an animation's frames from its package, keeping the list for later
 * calls, and draws a rectangle in a color that the caller chooses.
 */
#include "starpak/definition/images/ImageDefinitions.h"

#include "starpak/definition/RaraPak.h"

Ref<List<Ref<Texture>>> AnimatedBitmapDefinition::textures()
{
    if (_textures)
        return _textures;
    auto pak = _pak.get();
    auto textures = make<List<Ref<Texture>>>();
    for (int id : bitmapIds) {
        auto texture = pak->getTexture(id);
        // The list is only kept once it is complete, so after this error the next call looks up
        // all frames again.
        if (!texture)
            throw Error(Text("AnimatedBitmap ") + definitionId() + " > Frame #" + textures->size() + " > bitmapId=" + id
                + " has null texture. in PAK " + pak->name());
        textures->push(texture);
    }
    return _textures = textures;
}

void AnimatedBitmapDefinition::destroy()
{
    bitmapIds = nullptr;
    _textures = nullptr;
    _pak = {};
}

Ref<Canvas> RectangleDefinition::createCanvas(int fillColor) const
{
    auto canvas = make<Canvas>();
    canvas->drawRectangle(x, y, width, height, fillColor);
    return canvas;
}
