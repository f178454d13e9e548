#include "ui/application/OptionalFileTask.h"

#include "platform/log/Log.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/loaders/IUrlBytesLoader.h"

static constinit Log logger(OptionalFileTask::record);

void OptionalFileTask::download(Text message, Text urlTemplate)
{
    Text url = BrandHelper::replaceVelocityStringsInUrl(urlTemplate);
    if (!_loadBytesTaskFactory) {
        dispatchError("Can't load " + url + ", because no script has set _loadBytesTaskFactory");
        return;
    }
    logger.info("{0}{1}", message, url);
    _loader = _loadBytesTaskFactory();
    _loader->setUrl(url);
    _loader->getCompleteSignal()->addOnce(this, &OptionalFileTask::onDownloaded);
    _loader->getErrorSignal()->addOnce(this, &OptionalFileTask::onFailed);
    _loader->execute();
}

void OptionalFileTask::onDownloaded()
{
    try {
        use(std::exchange(_loader, nullptr)->byteArray());
    } catch (const std::exception& error) {
        dispatchError(Error::from(error).message());
        return;
    }
    dispatchComplete();
}

void OptionalFileTask::onFailed(Text text)
{
    _loader = nullptr;
    dispatchError(text);
}
