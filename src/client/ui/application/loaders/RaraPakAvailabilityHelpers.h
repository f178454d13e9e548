#pragma once

#include "gpu/RaraPakAvailabilityTask.h"

// For files of the server's, which the device keeps.
class RaraPakAvailabilityHelper_MobileCache : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;
};

// For packages that are installed with the application: it needs no network.
class RaraPakAvailabilityHelper_MobileApplicationDirectory : public Object, public virtual IRaraPakAvailabilityHelper {
    CLASS()
public:
    Ref<ITask> createMediaDownloadToDiskTask(Text id, Text pakName) override;
    Ref<IRaraPakBytesLoadTask> createPakBytesLoadTask(Text id) override;
};
