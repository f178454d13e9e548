#pragma once

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"
#include "tools/starpak/PackageDescription.h"

#include <filesystem>

// A package of sample/packages, with its pictures on the GPU.
inline Ref<RaraPak> samplePackage(const std::string& name)
{
    auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    auto description = describePackage(build.parent_path() / "sample/packages" / name);
    auto pak = RaraPak::readPak(description.write(), PakReadLevel::Full);
    pak->setName(name + ".starpak");
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    for (auto atlas : pak->texturesAtlasDefinitions())
        for (auto part : atlas->textureAtlasDatas) {
            part->textureAtlas = make<TextureAtlas>(Texture::fromBitmap(Bitmap::decode(part->byteArray())), part->xml);
            part->uploadedToGpu()->dispatch(part);
        }
    return pak;
}
