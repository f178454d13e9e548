#pragma once

#include "gameBase/popups/DynamicAssetPopup.h"

class Container;
class HappyHourDynamicAsset;

// Shows the offers of the happy hour, which are only available for a limited time. Closes when this time is over.
class HappyHourPopup : public DynamicAssetPopup {
    CLASS()
public:
    explicit HappyHourPopup(Ref<DynamicAsset> asset);
    bool wantsToStart(Ref<ExecutionContext> context) override;

protected:
    void beforeShowPopup() override;
    void popupHidden() override;
};

// Shows the panel of the happy hour in the top bar while it is running. The panel is in a feature bar, or else in the
// top bar's "happyHourPanelHolder". Each clip of the top bar has its own helper.
class HappyHourHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates the popup without showing it.
    static Ref<HappyHourPopup> createHappyHourPopup();

    void install(Ref<Container> container = nullptr);
    void destroy() override;

private:
    // Loads the packages of the panel, and then shows it. If this fails, it is tried again in the next room.
    void load();
    void onPaksLoaded();
    void createPanel();
    void onHappyHourEnded();
    void removePanel();

    Ref<HappyHourDynamicAsset> _asset;
    // The clip in the top bar that contains the panel, or null if the panel is in a feature bar.
    Ref<RaraClip> _holder;
    Ref<RaraClip> _panel;
    Ref<ITask> _loading;
    bool _inFeatureBar = false;
};
