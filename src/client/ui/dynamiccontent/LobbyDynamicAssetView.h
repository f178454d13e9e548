#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"

class DynamicAsset;
class RaraClip;

// Something that the server has scheduled for the lobby. As the "viewDisplayMethod" of its clip says, it is docked by
// the lobby's layout, or attaches itself to a part of the screen.
class LobbyDynamicAssetView : public AbstractLayoutComponent, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Text>> getPakUrls();
    // Of those whose package has a view.
    static Ref<List<Ref<LobbyDynamicAssetView>>> initViews();

    void initView(Ref<DynamicAsset> dynamicAsset);
    PROPERTY Ref<RaraClip> component() const { return _view; }
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    // The clip stays where it was put.
    void destroy() override;

private:
    void registerForLayout(Ref<DynamicAsset> dynamicAsset);
    void attach(Ref<RaraClip> mainContainer);

    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
};
