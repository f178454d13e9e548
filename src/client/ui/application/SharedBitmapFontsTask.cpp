/*
 * Initializes the shared text fields, either with the parsed content of a downloaded font list or
 * with null when the download is skipped.
 */
#include "ui/application/SharedBitmapFontsTask.h"

#include "common/utils/AspectHooks.h"
#include "platform/data/StandardJson.h"
#include "platform/log/Log.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"

static constinit Log logger(SharedBitmapFontsTask::record);

void SharedBitmapFontsTask::executeImpl(Ref<ExecutionContext>)
{
    // If no hook answers, value_or(true) skips the download, so a hook has to return false to
    // request the file.
    bool skip = notifyAspect<"SharedBitmapFontsTask.run", bool>(this).value_or(true);
    if (!skip) {
        download("Downloading Shared Bitmap Fonts File", "gpu/${brand_or_core}/fonts/bitmap-fonts.json");
        return;
    }
    SharedOrvixTextFields::init(nullptr);
    dispatchComplete();
}

void SharedBitmapFontsTask::use(Ref<Bytes> file)
{
    logger.info("Shared Bitmap Fonts File has {0} bytes", file->size());
    SharedOrvixTextFields::init(StandardJson::parse(file->text()).to<Ref<MapBase>>());
    logger.info("Shared Bitmap Fonts parsed successfully");
}
