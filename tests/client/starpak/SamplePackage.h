/*
 * Builds definitions and timeline steps in memory, writes them with a PackageWriter and reads the
 * bytes back, so that tests work on a package that has gone through the real format. Clips are
 * strung together from the small steps made here. readWhole() parses and initializes the package
 * but leaves its pictures undecoded; uploadPictures() is a separate step for tests that draw.
 */
#pragma once

#include "starpak/definition/RaraPak.h"
#include "tools/starpak/PackageWriter.h"

// Functions that create small packages for tests.

template <class T> Ref<T> exported(Text linkageName)
{
    auto definition = make<T>();
    definition->setLinkageName(linkageName);
    return definition;
}

inline Ref<RaraClipPlaceObject> placeObject(int depth, int objectId)
{
    auto step = make<RaraClipPlaceObject>();
    step->depth = depth;
    step->objectDefinitionId = objectId;
    return step;
}

inline Ref<RaraClipRemoveObject> removeObject(int depth)
{
    auto step = make<RaraClipRemoveObject>();
    step->depth = depth;
    return step;
}

inline Ref<RaraClipLabelName> frameLabel(Text label)
{
    auto step = make<RaraClipLabelName>();
    step->label = label;
    return step;
}

inline Ref<RaraClipFrameCommand> frameCommand(Ref<OrvixCommand> command)
{
    auto step = make<RaraClipFrameCommand>();
    step->command = command;
    return step;
}

inline Ref<RaraClipShowFrame> showFrame() { return make<RaraClipShowFrame>(); }

using ClipSteps = std::vector<Ref<IRaraPakSerializationObject>>;

inline Ref<ClipRecord> clipOf(ClipSteps timeline, Text linkageName = nullptr)
{
    auto clip = exported<ClipRecord>(linkageName);
    clip->timeline = std::move(timeline);
    return clip;
}

// Relative resource paths start from the folder in the name, so tests of such paths pass a name of
// their own.
inline Ref<RaraPak> readWhole(const PackageWriter& writer, Text name = "gpu/core/fish.starpak")
{
    auto pak = RaraPak::readPak(writer.write(), PakReadLevel::Full);
    pak->setName(name);
    pak->init();
    return pak;
}

// Uploads the pictures of the package to the GPU.
inline void uploadPictures(const Ref<RaraPak>& pak)
{
    for (auto atlas : pak->texturesAtlasDefinitions())
        for (auto part : atlas->textureAtlasDatas) {
            part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(Bitmap::decode(part->byteArray())), part->xml);
            // The atlas is in place before the signal goes out, so that listeners can already use
            // it.
            part->uploadedToGpu()->dispatch(part);
        }
}

// Creates an atlas with a texture for each name.
inline Ref<TextureAtlasDefinition> atlasOf(Text name, std::initializer_list<Text> textures, int bytesId)
{
    auto atlas = make<TextureAtlasDefinition>();
    atlas->name = name;
    auto part = make<TextureAtlasData>();
    part->xml = "<TextureAtlas>";
    // The textures share the same 8 by 8 pixels and differ only by name. An empty list gives an
    // atlas without textures.
    for (auto& texture : textures)
        part->xml += "<SubTexture name=\"" + texture + "\" x=\"0\" y=\"0\" width=\"8\" height=\"8\"/>";
    part->xml += "</TextureAtlas>";
    part->binaryDefinitionId = bytesId;
    atlas->textureAtlasDatas->push(part);
    return atlas;
}
