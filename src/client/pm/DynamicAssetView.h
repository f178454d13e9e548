#pragma once

#include "runtime/Runtime.h"

class DynamicAsset;
class RaraClip;
class RaraPakAvailabilityTask;

// Fills a placeholder in the artwork ("@Init DynamicAsset") with a dynamic asset, which is content that the server has
// scheduled. The placeholder's client property "programName" is the name of the content. Each placeholder loads its own
// copy of the package. The copy is released when the placeholder leaves the stage, and loaded again when it comes back.
class DynamicAssetView : public Object {
    CLASS()
public:
    static void init(Ref<RaraClip> clip) { make<DynamicAssetView>(clip); }

    explicit DynamicAssetView(
        Ref<RaraClip> clip, Ref<DynamicAsset> dynamicAsset = nullptr, Text linkageName = "TheDynamicAsset");

private:
    void showUnknown();
    void load();
    void onLoadCompleted();
    void onLoadError(Text failure);
    void onRemovedFromStage();
    void onAddedToStage();
    void comeBack();

    static inline int _runningNumber = 0;

    Ref<RaraClip> _clip;
    Ref<DynamicAsset> _dynamicAsset;
    Text _linkageName;
    Text _privatePakName;
    // The task that is loading the package, or null.
    Ref<RaraPakAvailabilityTask> _loadTask;
    bool _hasLeft = false;
};
