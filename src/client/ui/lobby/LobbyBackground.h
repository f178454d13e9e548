#pragma once

#include "ui/application/layout/VisualAsset.h"

class DynamicAsset;
class ITask;

// Puts the background that the server has scheduled in place of the lobby's own.
class LobbyBackground : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Null when there is none.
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
