#pragma once

#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"

class ContainerEdgeLayoutManager;
class LobbyMainStage;

// Places the lobby's main clip in the area that the other components leave free, with the centre components around it.
// The origin of the clip is in the middle of that area, and its scale is the one at which the screen shows the design.
// The pages fill the area.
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
    // Places the centre components, and returns the area that they leave free.
    Rectangle dockCenterComponents(Ref<Insets> insets);

    const Ref<LobbyMainStage> _mainStage;
    const Ref<LayoutComponents> _centerComponents;
    const Ref<ComponentLayoutConfiguration> _configuration = make<ComponentLayoutConfiguration>();
    Ref<ContainerEdgeLayoutManager> _engine;
};
