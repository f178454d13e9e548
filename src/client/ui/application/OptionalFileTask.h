#pragma once

#include "common/tasks/AbstractTask.h"

class IUrlBytesLoader;

// The base of launch tasks for a file that the program goes without, unless a script asks for it.
class OptionalFileTask : public AbstractTask {
    CLASS()
public:
    // Makes what loads the file. The script that asks for it sets this.
    Function<Ref<IUrlBytesLoader>()> _loadBytesTaskFactory;

protected:
    // Logs the message in front of the path that the template leads to.
    void download(Text message, Text urlTemplate);
    // The task completes afterwards. An error fails it.
    virtual void use(Ref<Bytes> file) = 0;

private:
    void onDownloaded();
    void onFailed(Text text);

    Ref<IUrlBytesLoader> _loader;
};
