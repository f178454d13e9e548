#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/application/layout2/ILayoutComponent.h"

class CountdownTimer;

// Shows in the lobby that a fire jackpot is running, and for how long.
class FireJackpotLobbyGeneralIndicatorView :
    public Object,
    public virtual VisualAsset,
    public virtual ILayoutComponent {
    CLASS()
public:
    // Returns the package of the first jackpot that has such an indicator, or null.
    static Text getLobbyGeneralIndicatorPakUrl();

    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _view; }
    void destroy() override;

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    void onTimeIsUp();

    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
    Ref<CountdownTimer> _countdown;
};
