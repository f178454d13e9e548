/*
 * Two tasks that run one after the other. The first reads a package file into a `FontsPackage`,
 * and the second registers that package's fonts with `GpuFonts`. The second task starts the first
 * and waits for its complete or error signal. In both cases it then destroys the loader and passes
 * the outcome on to its own listeners.
 */
#include "ui/application/VectorFontLoadTask.h"

#include "VectorFonts/FontsPackage.h"
#include "common/utils/CollectionUtils.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "starpak/definition/text/GpuFonts.h"

static constinit Log logger(VectorFontLoadTask::record);

// ---- The package ----

void VectorFontMobileLoaderHelper::executeImpl(Ref<ExecutionContext>)
{
    try {
        // Only a path that begins with "C:\" or "/" counts as absolute. Anything else is looked up
        // in the application's folder of native paks.
        auto file = _path.startsWith("C:\\") || _path.startsWith("/")
            ? make<File>(_path)
            : File::application()->resolve("assets/bundled/native-paks")->resolve(_path);
        logger.info("Reading and Loading Vector Font File {0}", file->nativePath());
        _loader = make<FontsPackage>(file->read());
    } catch (const std::exception& error) {
        dispatchError(Error::from(error).message());
        return;
    }
    dispatchComplete();
}

void VectorFontMobileLoaderHelper::destroy()
{
    _loader = nullptr;
    AbstractTask::destroy();
}

// ---- The fonts ----

void VectorFontLoadTask::executeImpl(Ref<ExecutionContext>)
{
    // The built-in names are registered before the loader runs, so they are there even if the
    // package fails to load.
    for (auto* builtIn : {"Manrope Bold", "DejaVu Sans Bold"})
        GpuFonts::putFont(builtIn, nullptr, 0);
    _loader->getCompleteSignal()->addOnce(this, &VectorFontLoadTask::onLoaded);
    _loader->getErrorSignal()->addOnce(this, &VectorFontLoadTask::onLoadFailed);
    _loader->execute();
}

void VectorFontLoadTask::onLoadFailed(Text text)
{
    logger.error("Error loading Vector Fonts {0}", text);
    std::exchange(_loader, nullptr)->destroy();
    dispatchError(text);
}

void VectorFontLoadTask::onLoaded()
{
    auto package = _loader->loader();
    for (Ref<Record> record : package->fontLinkageNames())
        registerFont(*package, *record);
    // The member is null before destroy() runs. The local `package` holds its own reference until
    // this method ends.
    std::exchange(_loader, nullptr)->destroy();
    dispatchComplete();
}

void VectorFontLoadTask::registerFont(FontsPackage& package, Record& record)
{
    Text fqdn = record.get("fqdn").toText().trim();
    try {
        auto& font = package.registerFont(fqdn);
        // A record without aliases passes null, and one without an offset passes 0. An exception
        // here costs only this font, because the loop in onLoaded() goes on.
        GpuFonts::putFont(font.name, CollectionUtils::toStringVector(record.get("aliases", nullptr)),
            record.get("magicOffset", 0).toNumber());
        logger.info("Vector Font Registered - FQDN={0}   Font Name='{1}',      Style='{2}',     Type='{3}'", fqdn,
            font.name, font.style, font.type);
    } catch (const std::exception& error) {
        logger.error("Could not load font  {0} {1}", fqdn, Error::from(error).stackText());
    }
}
