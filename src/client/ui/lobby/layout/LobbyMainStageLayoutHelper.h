#pragma once

#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"

class ContainerEdgeLayoutManager;
class LobbyMainStage;

// Places the lobby's main clip in the middle of the area that the top bar and other components at the edges of the
// screen leave free. Some components belong around the main clip (the centre components). They are placed first, and
// the pages of the lobby fill the rest of the area.
class LobbyMainStageLayoutHelper : public AbstractLayoutComponent {
    CLASS()
public:
    LobbyMainStageLayoutHelper(Ref<LobbyMainStage> mainStage, Ref<LayoutComponents> centerComponents);

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override { return {0, 0, 1, 1}; }
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _configuration; }
    void layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets) override;
    void postLayout() override;

private:
    // Places the components that belong around the lobby's main clip, and returns the area that they leave free.
    Rectangle dockCenterComponents(Ref<Insets> insets);

    const Ref<LobbyMainStage> _mainStage;
    const Ref<LayoutComponents> _centerComponents;
    const Ref<ComponentLayoutConfiguration> _configuration = make<ComponentLayoutConfiguration>();
    Ref<ContainerEdgeLayoutManager> _engine;
};
