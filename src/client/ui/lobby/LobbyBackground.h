#pragma once

#include "ui/application/layout/VisualAsset.h"

class DynamicAsset;
class ITask;

// Shows the background that the server has scheduled, instead of the lobby's own one.
class LobbyBackground : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Returns the package of the scheduled background, or null if there is none.
    static Text getDynamicBackgroundPakUrl();

    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _holder; }
    void destroy() override;

private:
    void showAsset();

    Ref<RaraClip> _holder;
    Ref<DynamicAsset> _asset;
    Ref<ITask> _loadTask;
};
