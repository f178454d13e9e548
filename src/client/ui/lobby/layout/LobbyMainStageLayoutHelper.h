#pragma once

#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"

class ContainerEdgeLayoutManager;
class LobbyMainStage;

// Gives the main clip what the other components leave, the centre components standing around it. The clip has its
// origin in the middle of that, at the scale in which the screen shows the design; its pages fill it.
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
    // Answers what they leave.
    Rectangle dockCenterComponents(Ref<Insets> insets);

    const Ref<LobbyMainStage> _mainStage;
    const Ref<LayoutComponents> _centerComponents;
    const Ref<ComponentLayoutConfiguration> _configuration = make<ComponentLayoutConfiguration>();
    Ref<ContainerEdgeLayoutManager> _engine;
};
