/*
 * Lists the modules that come with the application and points each one to a copy in the directory
 * that Mobile names. The name and version are taken from the file name. A file with an unsuitable
 * name or a failed copy is logged and left out, so the others can still be used.
 */
#include "ui/application/ApplicationBundledModules.h"

#include "data/app/ModuleLibrary.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/Mobile.h"

static constinit Log logger(ApplicationBundledModules::record);

Ref<List<Ref<ModuleData>>> ApplicationBundledModules::getBundledModules()
{
    auto modules = make<List<Ref<ModuleData>>>();
    auto folder = File::application()->resolve("assets/bundled/modules");
    if (!folder->exists()) {
        logger.error("Module directory app:/assets/bundled/modules does not exists");
        return modules;
    }
    for (auto file : folder->list()) {
        Text name = file->name();
        logger.info("Found Bundled Module: {0}", name);
        // The last underscore and the last dot count: "big_win_1.2.pak" has them at 7 and 11,
        // which gives the name "big_win" and the version "1.2".
        int underscore = name.lastIndexOf("_"), dot = name.lastIndexOf(".");
        if (underscore < 0 || dot < underscore) {
            logger.error("Invalid file name: {0}", name);
            continue;
        }
        try {
            auto module = make<ModuleData>();
            module->name = name.substring(0, underscore);
            module->version = name.substring(underscore + 1, dot);
            // This may throw, so the module joins the list only afterwards.
            module->pakUrl = copyToCacheIfNeeded(file);
            modules->push(module);
        } catch (const Error& error) {
            logger.error("The bundled module {0} is not used: {1}", name, error.message());
        }
    }
    return modules;
}

Text ApplicationBundledModules::copyToCacheIfNeeded(Ref<File> source)
{
    auto target = Mobile::getBundledModulesDirectory()->resolve(source->name());
    // Only the file name is compared, not the content, so a changed module needs a new name or
    // version to be copied.
    if (!target->exists()) {
        logger.info("Copying bundled module {0} to: {1}", source->name(), target->nativePath());
        // An existing copy is never replaced, so an incomplete one must not have the final name.
        auto unfinished = target->aside(0);
        source->copyTo(unfinished, true);
        unfinished->moveTo(target);
    }
    return target->nativePath();
}
