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
    // Without those of the modules; as the cache knows them.
    static Ref<List<Text>> getAllBundledFiles();
    // The name under which the cache knows the file.
    static Text getRelativePath(Ref<File> file);
};
