#pragma once

#include "platform/display/Container.h"
#include "ui/application/layout2/ILayoutComponent.h"

// Reserves a place beside the reels, into which a contest's panel is put.
class SlotSideDummyLayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS()
public:
    static constexpr const char* CONFIGURATION_NAME = "sideDefaultLayout";

    SlotSideDummyLayoutComponent();
    // Reads the position of the reserved place from the game's configuration clip. The layout configuration is null if
    // the clip has no entry for the current orientation.
    void initLayoutConfiguration();
    // Calls the function at the end of the first layout, or at once if that has already ended.
    void invokePostLayout(Function<void()> callback);

    PROPERTY Ref<DisplayObject> view() override { return mainSprite; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override;

    // The container for a contest's panel, which is hidden until a panel is put into it.
    const Ref<Container> mainSprite = make<Container>();
    // The space that the last layout has reserved for a contest's panel.
    double maxWidth = NaN, maxHeight = NaN;
    const Ref<Signal<>> postLayoutSignal = make<Signal<>>();

private:
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    bool _isPostLayout = false;
};
