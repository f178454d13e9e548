#pragma once

#include "services/assets/AssetsHelper.h"

class ITask;

class MobileAssetsHelper : public Object, public virtual IAssetsHelper {
    CLASS()
public:
    // Returns a task that downloads the file if the device doesn't have the right version. The caller must execute the
    // task.
    Ref<ITask> createDownloadToDiskIfNeeded(Text url) override;
    // Finds out which version of the file the device should have, and which one it has. Throws an error if the URL
    // contains no version, except in test environments (labs).
    Ref<AssetDownloadData> createAssetDownloadData(Text url) override;
};
