#pragma once

#include "runtime/Runtime.h"

class File;

// The asset files that are installed with the application.
class ApplicationBundledAssets : public Object {
    CLASS()
public:
    static constexpr const char* BUNDLE_URL_PREFIX = "app:/";

    static Ref<File> getBundleRootDirectory();
    static bool isBundledFile(Ref<File> file);
    // Returns the cache paths of all installed files except those of the modules.
    static Ref<List<Text>> getAllBundledFiles();
    // Returns the cache path of an installed file.
    static Text getRelativePath(Ref<File> file);
};
