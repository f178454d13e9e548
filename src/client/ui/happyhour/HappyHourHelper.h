#pragma once

#include "gameBase/popups/DynamicAssetPopup.h"

class Container;
class HappyHourDynamicAsset;

// The offers of the happy hour. It closes when that is over.
class HappyHourPopup : public DynamicAssetPopup {
    CLASS()
public:
    explicit HappyHourPopup(Ref<DynamicAsset> asset);
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    void beforeShowPopup() override;
    void popupHidden() override;
};

// Puts the happy hour's panel into the top bar for as long as it runs: into a feature bar, or else into the bar's
// "happyHourPanelHolder". There is one for each clip of the top bar.
class HappyHourHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // Not shown yet.
    static Ref<HappyHourPopup> createHappyHourPopup();

    void install(Ref<Container> container = nullptr);
    void destroy() override;

private:
    void onPaksLoaded();
    void createPanel();
    void onHappyHourEnded();
    void removePanel();

    Ref<HappyHourDynamicAsset> _asset;
    // Null in a feature bar.
    Ref<RaraClip> _holder;
    Ref<RaraClip> _panel;
    Ref<ITask> _loading;
    bool _inFeatureBar = false;
};
