#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class ComponentLayoutConfiguration;
class RaraClip;

// The base class for a contest's panel beside the reels. The panel's clip defines where it is docked
// ("json_layoutConfiguration") and how much space it takes ("_bounds").
class ContestPanel : public Object, public virtual Destroyable, public virtual ILayoutComponent {
    CLASS()
public:
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override;
    void prepareLayoutComponent() override;
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

    // The settings in the clip's "json_configuration", completed with the panel's default values.
    PROPERTY Ref<Record> configuration() const { return _configuration; }

protected:
    // Creates the container of the panel. It is empty and hidden until dock() is called.
    void createHolder(Text name);
    // Puts the clip into the container, and adds the panel to the room's layout.
    void dock(Ref<RaraClip> clip);
    UNLISTED void readConfiguration(Ref<RaraClip> clip, std::initializer_list<std::pair<const char*, Value>> defaults);

    Ref<RaraClip> _mainSprite;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Ref<Record> _configuration;
};
