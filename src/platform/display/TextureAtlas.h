#pragma once

#include "platform/display/Texture.h"

// Textures that are parts of a larger one, by name. An XML text describes the parts:
//
//     <TextureAtlas><SubTexture name="image-12" x="0" y="0" width="64" height="32"/></TextureAtlas>
class TextureAtlas : public Object {
    CLASS()
public:
    TextureAtlas(Ref<Texture> texture = nullptr, Text xml = nullptr);
    // Returns the texture with this name, or null if there is none.
    Ref<Texture> getTexture(Text name) const;
    // Returns the names of all textures, in the order of the XML text.
    Ref<List<Text>> getNames() const;
    PROPERTY Ref<Texture> texture() const { return _texture; }
    void dispose();

private:
    Ref<Texture> _texture;
    Ref<Map<Text, Ref<Texture>>> _parts = make<Map<Text, Ref<Texture>>>();
};
