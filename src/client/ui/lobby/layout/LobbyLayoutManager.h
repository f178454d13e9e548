#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"

class ContainerEdgeLayoutManager;
class ITopBarView;
class LobbyMainStage;
class LobbyMainStageLayoutHelper;

using LayoutComponents = List<Ref<ILayoutComponent>>;

// Gives those who try out layouts further components to dock. The program has none of its own.
class ILobbyLayoutTestHelper : public Interface {
    INTERFACE()
    virtual Ref<LayoutComponents> readTestComponents() { return make<LayoutComponents>(); }
};

class MobileLobbyLayoutTestHelper : public Object, public virtual ILobbyLayoutTestHelper {
    CLASS()
};

class WebLobbyLayoutTestHelper : public Object, public virtual ILobbyLayoutTestHelper {
    CLASS()
};

class ILobbyLayoutManager : public Interface {
    INTERFACE()
};

// Puts the lobby below the top bar, and docks its components at the edges of what is left. One for each lobby.
class LobbyLayoutManager : public Object, public virtual ILobbyLayoutManager, public virtual Destroyable {
    CLASS()
public:
    // Null while no lobby is built.
    static inline Ref<LobbyLayoutManager> instance;
    LobbyLayoutManager(Ref<LobbyMainStage> lobbyMainStage, Ref<ITopBarView> topBarView);

    // While the lobby is built: the first pass settles which there are.
    void addLayoutComponent(Ref<ILayoutComponent> component);
    // And again whenever the stage changes its size.
    void doLayoutFirst();
    void doLayout();
    // Null before the first pass.
    PROPERTY Ref<LobbyMainStageLayoutHelper> lobbyMainStageLayoutHelper() const { return _mainStageHelper; }
    void destroy() override;

private:
    void initLayout(Ref<Container> container);
    void onResize();

    Ref<LobbyMainStage> _lobbyMainStage;
    const Ref<ITopBarView> _topBarView;
    Ref<ILobbyLayoutTestHelper> _testHelper;
    const Ref<LayoutComponents> _components = make<LayoutComponents>();
    Ref<ContainerEdgeLayoutManager> _engine;
    Ref<LobbyMainStageLayoutHelper> _mainStageHelper;
};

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
