#pragma once

#include "tests/client/starpak/SamplePackage.h"
#include "tools/starpak/PackageDescription.h"

#include <filesystem>

// Creates a package from the description in a folder, and uploads its pictures to the GPU.
inline Ref<RaraPak> packageIn(const std::filesystem::path& folder, Text name)
{
    auto pak = RaraPak::readPak(describePackage(folder).write(), PakReadLevel::Full);
    pak->setName(name);
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    uploadPictures(pak);
    return pak;
}

// Creates a package from a folder in sample/packages.
inline Ref<RaraPak> samplePackage(const std::string& name)
{
    auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    return packageIn(build.parent_path() / "sample/packages" / name, name + ".starpak");
}
