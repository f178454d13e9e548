#pragma once

#include "common/tasks/AbstractTask.h"

class IUrlBytesLoader;

// Tells packages where the bitmap fonts are that they share. There are none, unless a script asks for their list to be
// loaded.
class SharedBitmapFontsTask : public AbstractTask {
    CLASS()
public:
    // Makes what loads the list. Whoever asks for it sets this.
    Function<Ref<IUrlBytesLoader>()> _loadBytesTaskFactory;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void download();
    void onDownloaded();

    Ref<IUrlBytesLoader> _loader;
};
