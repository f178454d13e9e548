/*
 * Finds the asset files under the installed root folder and turns their URLs into cache paths,
 * which are relative to that root.
 */
#include "ui/application/cache/ApplicationBundledAssets.h"

#include "platform/files/File.h"

constexpr auto kRoot = "assets/bundled/assets";

Ref<File> ApplicationBundledAssets::getBundleRootDirectory() { return File::application()->resolve(kRoot); }

bool ApplicationBundledAssets::isBundledFile(Ref<File> file) { return file->url().startsWith(BUNDLE_URL_PREFIX); }

Text ApplicationBundledAssets::getRelativePath(Ref<File> file)
{
    // Cuts 27 characters, so "app:/assets/bundled/assets/gpu/a.starpak" becomes "gpu/a.starpak".
    // The file must be below the root, as the prefix isn't compared.
    return file->url().view().substr((Text(BUNDLE_URL_PREFIX) + kRoot + "/").view().size());
}

static void collect(const File& folder, List<Text>& paths)
{
    // Folders named "modules" are skipped at every depth.
    for (auto file : folder.list())
        if (!file->isDirectory())
            paths.push(ApplicationBundledAssets::getRelativePath(file));
        else if (file->name() != "modules")
            collect(*file, paths);
}

Ref<List<Text>> ApplicationBundledAssets::getAllBundledFiles()
{
    auto paths = make<List<Text>>();
    collect(*getBundleRootDirectory(), *paths);
    return paths;
}
