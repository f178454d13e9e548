#include "ui/application/SharedBitmapFontsTask.h"

#include "common/utils/AspectHooks.h"
#include "platform/data/StandardJson.h"
#include "platform/log/Log.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/loaders/IUrlBytesLoader.h"

static constinit Log logger(SharedBitmapFontsTask::record);

void SharedBitmapFontsTask::executeImpl(Ref<ExecutionContext>)
{
    bool skip = notifyAspect<"SharedBitmapFontsTask.run">(this) ? replacedResult<bool>() : true;
    if (!skip) {
        download();
        return;
    }
    SharedOrvixTextFields::init(nullptr);
    dispatchComplete();
}

void SharedBitmapFontsTask::download()
{
    Text url = BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/fonts/bitmap-fonts.json");
    if (!_loadBytesTaskFactory) {
        dispatchError("Nobody has set what loads " + url);
        return;
    }
    logger.info("Downloading Shared Bitmap Fonts File" + url);
    _loader = _loadBytesTaskFactory();
    _loader->setUrl(url);
    _loader->getCompleteSignal()->addOnce({this, &SharedBitmapFontsTask::onDownloaded});
    _loader->getErrorSignal()->addOnce({this, &SharedBitmapFontsTask::dispatchError});
    _loader->execute();
}

void SharedBitmapFontsTask::onDownloaded()
{
    auto bytes = _loader->byteArray();
    logger.info(Text("Shared Bitmap Fonts File has ") + bytes->size() + " bytes");
    try {
        SharedOrvixTextFields::init(StandardJson::parse(bytes->text()).to<Ref<MapBase>>());
    } catch (const std::exception& error) {
        dispatchError("The list of shared bitmap fonts can't be read: " + Error::from(error).message());
        return;
    }
    logger.info("Shared Bitmap Fonts parsed successfully");
    dispatchComplete();
}
