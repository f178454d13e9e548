#pragma once

#include "gpu/RaraPakAvailabilityTask.h"

// Loads packages from the server, and keeps them on the device.
class RaraPakAvailabilityHelper_MobileCache : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;
};

// Loads packages that are installed with the application. Doesn't need a network.
class RaraPakAvailabilityHelper_MobileApplicationDirectory : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;
};
