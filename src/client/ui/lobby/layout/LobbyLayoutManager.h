#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class Container;
class ContainerEdgeLayoutManager;
class ITopBarView;
class LobbyMainStage;
class LobbyMainStageLayoutHelper;

using LayoutComponents = List<Ref<ILayoutComponent>>;

// Provides additional components for trying out layouts. The program itself has none.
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

// Places the lobby below the top bar, and the lobby's components at the edges of the remaining area. Each lobby has its
// own manager.
class LobbyLayoutManager : public Object, public virtual ILobbyLayoutManager, public virtual Destroyable {
    CLASS()
public:
    // The manager of the current lobby, or null if there is no lobby.
    static inline Ref<LobbyLayoutManager> instance;
    LobbyLayoutManager(Ref<LobbyMainStage> lobbyMainStage, Ref<ITopBarView> topBarView);

    // Adds a component to place. Must be called while the lobby is being built, because the first layout decides which
    // components there are.
    void addLayoutComponent(Ref<ILayoutComponent> component);
    // Does the first layout, and repeats it whenever the size of the stage changes.
    void doLayoutFirst();
    void doLayout();
    // The object that places the lobby's main clip, or null before the first layout.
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
