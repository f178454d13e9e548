#pragma once

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "tools/starpak/PackageDescription.h"

#include <filesystem>

// The package that is described in a folder, with its pictures on the GPU.
inline Ref<RaraPak> packageIn(const std::filesystem::path& folder, Text name)
{
    auto pak = RaraPak::readPak(describePackage(folder).write(), PakReadLevel::Full);
    pak->setName(name);
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    for (auto atlas : pak->texturesAtlasDefinitions())
        for (auto part : atlas->textureAtlasDatas) {
            part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(Bitmap::decode(part->byteArray())), part->xml);
            part->uploadedToGpu()->dispatch(part);
        }
    return pak;
}

// One of sample/packages.
inline Ref<RaraPak> samplePackage(const std::string& name)
{
    auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    return packageIn(build.parent_path() / "sample/packages" / name, name + ".starpak");
}
