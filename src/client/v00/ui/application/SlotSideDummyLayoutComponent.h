#pragma once

#include "platform/display/Container.h"
#include "ui/application/layout2/ILayoutComponent.h"

// Keeps a place beside the reels, into which the panel of a contest puts itself.
class SlotSideDummyLayoutComponent : public Object, public virtual ILayoutComponent {
    CLASS()
public:
    static constexpr const char* CONFIGURATION_NAME = "sideDefaultLayout";

    SlotSideDummyLayoutComponent();
    // It has none afterwards when the game's configuration has no place for it in this orientation.
    void initLayoutConfiguration();
    // For a panel: at once after the first layout, else when that ends.
    void invokePostLayout(Function<void()> callback);

    PROPERTY Ref<DisplayObject> view() override { return mainSprite; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override;

    // Hidden until a panel shows it.
    const Ref<Container> mainSprite = make<Container>();
    // What the last layout gave it.
    double maxWidth = NaN, maxHeight = NaN;
    const Ref<Signal<>> postLayoutSignal = make<Signal<>>();

private:
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    bool _isPostLayout = false;
};
