#pragma once

#include "gpu/IRaraPakBytesLoadTask.h"

class RaraPak;

// Creates the tasks that download and load the files of packages. A package contains art, sounds and scripts.
class IRaraPakAvailabilityHelper : public Interface {
    INTERFACE()
    // Returns a task that downloads the file of the package into the device's cache if necessary.
    virtual Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) = 0;
    virtual Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) = 0;
};

// Loads a package that is embedded in another one.
class EmbeddedRaraPakAvailabilityHelper : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    // `externalPakName` is the name under which the embedded package will be in the library.
    EmbeddedRaraPakAvailabilityHelper(Ref<RaraPak> library, Text externalPakName);
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;

private:
    // The content of the embedded package; null if there is none with that name.
    Ref<Bytes> _bytes;
};
