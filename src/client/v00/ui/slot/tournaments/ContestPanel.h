#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class ComponentLayoutConfiguration;
class RaraClip;

// A contest's panel beside the reels. Its clip says where it docks ("json_layoutConfiguration") and what room it takes
// ("_bounds").
class ContestPanel : public Object, public virtual Destroyable, public virtual ILayoutComponent {
    CLASS()
public:
    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override;
    void prepareLayoutComponent() override;
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

    // The clip's "json_configuration", with the panel's defaults.
    PROPERTY Ref<Record> configuration() const { return _configuration; }

protected:
    // Empty and hidden until the panel is docked.
    void createHolder(Text name);
    // Shows the clip in the holder, and hands that to the room's layout.
    void dock(Ref<RaraClip> clip);
    UNLISTED void readConfiguration(Ref<RaraClip> clip, std::initializer_list<std::pair<const char*, Value>> defaults);

    Ref<RaraClip> _mainSprite;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Ref<Record> _configuration;
};
