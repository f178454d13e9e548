#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class DynamicAsset;
class RaraClip;

// Shows content beside the game that the server has scheduled for a room. The content's package has a clip
// "GeneralDynamicAsset" with a child "bounds" and the property "json_layoutConfiguration".
class RoomDynamicAssetView : public Object, public virtual ILayoutComponent, public virtual Destroyable {
    CLASS()
public:
    // Returns the URLs of the packages with content that the server has scheduled for this room or for all rooms.
    static Ref<List<Text>> getPakUrls(double roomId);
    // Creates a view for each package with scheduled content that has been loaded. The caller has to destroy the views.
    static Ref<List<Ref<RoomDynamicAssetView>>> initViews(double roomId);

    // Adds the clip with the scheduled content to the room's layout. Does nothing if the clip lacks its bounds or its
    // layout configuration.
    void initView(Ref<DynamicAsset> asset, double roomId);
    void destroy() override;

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Ref<DisplayObject> component() { return view(); }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
};
