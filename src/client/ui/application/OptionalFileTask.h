#pragma once

#include "common/tasks/AbstractTask.h"

class IUrlBytesLoader;

// Base class of launch tasks that load a file only if a script asks for it.
class OptionalFileTask : public AbstractTask {
    CLASS()
public:
    // Creates the task that loads the file. Set by the script that asks for the file.
    Function<Ref<IUrlBytesLoader>()> _loadBytesTaskFactory;

protected:
    // Downloads the file to which the template leads (see BrandHelper). Logs the message, followed by the path.
    void download(Text message, Text urlTemplate);
    // Called with the content of the file. If this function throws an error, the task fails; otherwise it completes.
    virtual void use(Ref<Bytes> file) = 0;

private:
    void onDownloaded();
    void onFailed(Text text);

    Ref<IUrlBytesLoader> _loader;
};
