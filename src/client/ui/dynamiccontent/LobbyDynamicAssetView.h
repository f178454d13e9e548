#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"

class DynamicAsset;
class RaraClip;

// Shows content that the server has scheduled for the lobby. The client property "viewDisplayMethod" of its clip says
// whether the lobby's layout places it, or whether it attaches itself to a part of the screen.
class LobbyDynamicAssetView : public AbstractLayoutComponent, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Text>> getPakUrls();
    // Creates a view for each scheduled asset whose package is loaded and contains a clip for the lobby.
    static Ref<List<Ref<LobbyDynamicAssetView>>> initViews();

    void initView(Ref<DynamicAsset> dynamicAsset);
    PROPERTY Ref<RaraClip> component() const { return _view; }
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    // Ends the view, but doesn't remove its clip from the screen.
    void destroy() override;

private:
    void registerForLayout(Ref<DynamicAsset> dynamicAsset);
    void attach(Ref<RaraClip> mainContainer);

    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
};
