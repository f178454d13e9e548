#pragma once

#include "tools/starpak/Description.h"
#include "tools/starpak/PackageWriter.h"

// Makes a package from the file package.txt in a folder, and from the files that are named there. README.md describes
// the format. Throws an Error that names the line with the mistake.
PackageWriter describePackage(const std::filesystem::path& folder);
