#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class DynamicAsset;
class RaraClip;

// Content that the server schedules for rooms, docked beside the game: the clip "GeneralDynamicAsset" of its package,
// with a child "bounds" and the property "json_layoutConfiguration".
class RoomDynamicAssetView : public Object, public virtual ILayoutComponent, public virtual Destroyable {
    CLASS()
public:
    // Of the content that is for this room, or for all.
    static Ref<List<Text>> getPakUrls(double roomId);
    // For the main stage, which destroys them too.
    static Ref<List<Ref<RoomDynamicAssetView>>> initViews(double roomId);

    // A clip that does not say where it goes, or how large it is, is not shown.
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
