/*
 * Reads named rectangles from XML and makes each a region of one shared texture, so disposing of
 * the atlas empties them all.
 */
#include "platform/display/TextureAtlas.h"

#include <pugixml.hpp>

TextureAtlas::TextureAtlas(Ref<Texture> texture, Text xml) : _texture(std::move(texture))
{
    // Without XML the atlas has no parts, and the texture may be null too.
    if (xml.isNull())
        return;
    pugi::xml_document document;
    auto result = document.load_buffer(xml.chars(), xml.view().size());
    if (!result)
        throw Error("XML of a texture atlas, byte " + Text::of(double(result.offset)) + ": " + result.description());
    for (auto part : document.document_element().children("SubTexture")) {
        // pugixml returns 0 for an attribute that is missing.
        auto number = [&](const char* name) { return part.attribute(name).as_double(); };
        Rectangle area{number("x"), number("y"), number("width"), number("height")};
        _parts->set(part.attribute("name").value(), Texture::region(_texture, area));
    }
}

Ref<Texture> TextureAtlas::getTexture(Text name) const { return _parts->get(name); }

Ref<List<Text>> TextureAtlas::getNames() const { return _parts->keys(); }

void TextureAtlas::dispose()
{
    if (_texture)
        _texture->dispose();
}
