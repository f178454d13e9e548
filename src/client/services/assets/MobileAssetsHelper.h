#pragma once

#include "services/assets/AssetsHelper.h"

class ITask;

class MobileAssetsHelper : public Object, public virtual IAssetsHelper {
    CLASS()
public:
    // The caller must execute the task.
    Ref<ITask> createDownloadToDiskIfNeeded(Text url) override;
    // Outside of labs, it throws an error if the URL contains no version.
    Ref<AssetDownloadData> createAssetDownloadData(Text url) override;
};
