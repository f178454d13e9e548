#pragma once

#include "platform/display/Texture.h"

// Textures by name, from one texture and the XML that tells of its parts:
//
//     <TextureAtlas><SubTexture name="image-12" x="0" y="0" width="64" height="32"/></TextureAtlas>
class TextureAtlas : public Object {
    CLASS()
public:
    TextureAtlas(Ref<Texture> texture = nullptr, Text xml = nullptr);
    // Null when it has none of that name.
    Ref<Texture> getTexture(Text name) const;
    // In the order of the XML.
    Ref<List<Text>> getNames() const;
    PROPERTY Ref<Texture> texture() const { return _texture; }
    void dispose();

private:
    Ref<Texture> _texture;
    Ref<Map<Text, Ref<Texture>>> _parts = make<Map<Text, Ref<Texture>>>();
};
