#pragma once

#include "gpu/IRaraPakBytesLoadTask.h"

class RaraPak;

// Knows where packages come from.
class IRaraPakAvailabilityHelper : public Interface {
    INTERFACE()
    // Puts the file into the device's cache, if it needs that.
    virtual Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) = 0;
    virtual Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) = 0;
};

// For a package that lies in another one, by its name "embedded_pak://...".
class EmbeddedRaraPakAvailabilityHelper : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    static constexpr const char* kPrefix = "embedded_pak://";

    EmbeddedRaraPakAvailabilityHelper(Ref<RaraPak> library, Text externalPakName);
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;

private:
    // Null when the package has none of that name.
    Ref<Bytes> _bytes;
};
