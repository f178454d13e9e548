#pragma once

#include "ui/application/loaders/IUrlBytesLoader.h"
#include "ui/application/loaders/MobileCacheLoadTask.h"

// Loads the bytes of any file on the server, or of its copy in the cache.
class UrlBytesLoadTask_MobileCache : public MobileCacheLoadTask, public virtual IUrlBytesLoader {
    CLASS()
public:
    explicit UrlBytesLoadTask_MobileCache(Text id) : MobileCacheLoadTask(id) {}
    void setUrl(Text url) override { _url = url; }
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    void onDownloaded() override;
};
