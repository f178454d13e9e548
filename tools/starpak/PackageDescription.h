#pragma once

#include "tools/starpak/Description.h"
#include "tools/starpak/PackageWriter.h"

// Makes a package of a folder: of its file package.txt and those that are named in there. README.md tells how it is
// written. An Error names the line that is wrong.
PackageWriter describePackage(const std::filesystem::path& folder);
