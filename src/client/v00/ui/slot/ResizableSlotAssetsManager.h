#pragma once

#include "ui/application/layout/VisualAsset.h"

// Scales the clips named "resizableAsset_..." after each layout, so that the child that marks their bounds just fits
// the screen.
class ResizableSlotAssetsManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The name of the signal with which any other clip can request the same scaling. It is one of the signals that all
    // packages share (RaraClipSharedSignal).
    static constexpr const char* EVENT_NAME = "ResizableSlotAssetsManager.ResizeAsset";

    ON_INIT void init() { _resizableAssets = make<List<Ref<RaraClip>>>(); }
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override;
    void destroy() override { _resizableAssets = nullptr; }

    void onResizeAssetRequest(Ref<RaraClip> clip);
    void onRoomLayoutEnded();
    void resizeAssetToStage(Ref<RaraClip> asset);
    void resizeAssetsByBounds(Ref<RaraClip> bounds, Ref<RaraClip> asset);

private:
    Ref<List<Ref<RaraClip>>> _resizableAssets;
};
