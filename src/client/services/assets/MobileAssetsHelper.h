#pragma once

#include "services/assets/AssetsHelper.h"

class ITask;

class MobileAssetsHelper : public Object, public virtual IAssetsHelper {
    CLASS()
public:
    // To be executed by the caller.
    Ref<ITask> createDownloadToDiskIfNeeded(Text url) override;
    // An error outside the labs for a URL from which no version can be read.
    Ref<AssetDownloadData> createAssetDownloadData(Text url) override;
};
