#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class Container;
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
