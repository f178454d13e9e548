/*
 * Keeps the lobby container directly below the top bar and lets an edge engine arrange the
 * components in the area that remains. Components are collected first. The first layout that finds
 * the container on the stage sorts them: centre components go to the main stage helper, the others
 * to the engine. Later layouts reuse both and only pass new insets to the engine.
 */
#include "ui/lobby/layout/LobbyLayoutManager.h"

#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "platform/log/Log.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/layout/LobbyMainStageLayoutHelper.h"
#include "ui/topbar/ITopBarView.h"

static constinit Log logger(LobbyLayoutManager::record);

LobbyLayoutManager::LobbyLayoutManager(Ref<LobbyMainStage> lobbyMainStage, Ref<ITopBarView> topBarView)
    : _lobbyMainStage(lobbyMainStage), _topBarView(topBarView)
{
    instance = this;
    if (Platform::current->isCanvas())
        _testHelper = make<WebLobbyLayoutTestHelper>();
    else
        _testHelper = make<MobileLobbyLayoutTestHelper>();
}

void LobbyLayoutManager::addLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!_components->contains(component))
        _components->push(component);
}

void LobbyLayoutManager::doLayoutFirst()
{
    // postResize() is dispatched when the top bar has its new height.
    StageHelper::postResize()->add(this, &LobbyLayoutManager::onResize);
    FeatureBarView::takenAreaChanged()->add(this, &LobbyLayoutManager::doLayout);
    doLayout();
}

void LobbyLayoutManager::onResize()
{
    logger.debug("on Resize");
    doLayout();
}

void LobbyLayoutManager::doLayout()
{
    if (!_lobbyMainStage)
        return;
    // A main stage without its main container has nothing left to place, so the manager ends its
    // own callbacks here.
    if (!_lobbyMainStage->mainContainer()) {
        destroy();
        return;
    }
    auto container = SelvinaLobbyManager::instance->lobbyContainer();
    // The lobby is being removed, and the device may already be rotated for the room.
    if (!container->stage() || ApplicationGameView::currentView() == ApplicationGameView::RoomLoader)
        return;
    // Must come before the insets are computed, because their bottom depends on the container's y.
    container->setY(_topBarView->getGlobalBottomY());
    if (!_engine)
        initLayout(container);
    auto insets = make<Insets>();
    // The insets are positions measured from the container, not margins: on a stage 1000 high with
    // the container at y = 80, bottom is 920.
    insets->bottom = StageHelper::virtualStageHeight() - container->y();
    insets->right = StageHelper::virtualStageWidth();
    _engine->setInsets(insets);
    _engine->layoutContainer();
}

void LobbyLayoutManager::initLayout(Ref<Container> container)
{
    logger.debug("Init Layout");
    _components->append(*_testHelper->readTestComponents());
    _engine = make<ContainerEdgeLayoutManager>(container, true);
    auto centerComponents = make<LayoutComponents>();
    auto add = [&](Ref<ILayoutComponent> component) {
        auto configuration = component->layoutConfiguration();
        // A component without a configuration counts as an edge component.
        if (configuration && configuration->layoutLocation() == LayoutLocation::CenterComponentEdge)
            centerComponents->push(component);
        else
            _engine->addLayoutComponent(component);
    };
    // Each call is a turn, so that a script's component that fails doesn't stop the lobby.
    for (auto component : _components)
        turn([&] { add(component); });
    // The helper is itself a component of the engine, so a single layoutContainer() call places
    // the edge components and, through the helper, the centre ones.
    _mainStageHelper = make<LobbyMainStageLayoutHelper>(_lobbyMainStage, centerComponents);
    _engine->addLayoutComponent(_mainStageHelper);
}

void LobbyLayoutManager::destroy()
{
    logger.info("#$# Destroying");
    endCallbacks(this);
    // The manager of a newer lobby may already have taken this place, and its entry must stay.
    if (instance == this)
        instance = nullptr;
}
