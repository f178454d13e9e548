#include "ui/lobby/layout/LobbyLayoutManager.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"

#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "data/featurebar/FeatureBar.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/SelvinaLobbyManager.h"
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
    // After the top bar has found its new height.
    StageHelper::postResize()->add({this, &LobbyLayoutManager::onResize});
    FeatureBarView::takenAreaChanged()->add({this, &LobbyLayoutManager::doLayout});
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
    if (!_lobbyMainStage->mainContainer()) {
        destroy();
        return;
    }
    auto container = SelvinaLobbyManager::instance->lobbyContainer();
    // It is on its way out, and the device may be turning for the room.
    if (!container->stage() || ApplicationGameView::currentView() == ApplicationGameView::RoomLoader)
        return;
    container->setY(_topBarView->getGlobalBottomY());
    if (!_engine)
        initLayout(container);
    auto insets = make<Insets>();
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
        if (configuration && configuration->layoutLocation() == LayoutLocation::CenterComponentEdge)
            centerComponents->push(component);
        else
            _engine->addLayoutComponent(component);
    };
    // Each is a turn: a script's component that fails costs nobody the lobby.
    for (auto component : _components)
        turn([&] { add(component); });
    _mainStageHelper = make<LobbyMainStageLayoutHelper>(_lobbyMainStage, centerComponents);
    _engine->addLayoutComponent(_mainStageHelper);
}

void LobbyLayoutManager::destroy()
{
    // A restart takes the stage down first.
    if (auto resize = StageHelper::postResize())
        resize->remove({this, &LobbyLayoutManager::onResize});
    FeatureBarView::takenAreaChanged()->remove({this, &LobbyLayoutManager::doLayout});
    logger.info("#$# Destroying");
    if (instance == this)
        instance = nullptr;
    _lobbyMainStage = nullptr;
}

// ---- The main clip ----

LobbyMainStageLayoutHelper::LobbyMainStageLayoutHelper(
    Ref<LobbyMainStage> mainStage, Ref<LayoutComponents> centerComponents)
    : _mainStage(mainStage), _centerComponents(centerComponents)
{
    _configuration->setName("LobbyMainStage");
    _configuration->setAnchorEdge(AnchorEdge::MIDDLE_CENTER);
    _configuration->setPriority(std::numeric_limits<int>::min());
}

Ref<DisplayObject> LobbyMainStageLayoutHelper::view() { return _mainStage->mainContainer(); }

Rectangle LobbyMainStageLayoutHelper::dockCenterComponents(Ref<Insets> insets)
{
    if (!_engine) {
        _engine = make<ContainerEdgeLayoutManager>(view()->parent(), true);
        for (auto component : _centerComponents)
            _engine->addLayoutComponent(component);
    }
    _engine->setInsets(insets);
    _engine->layoutContainer();
    GuiUtils::moveToBack(view());
    return {_engine->left, _engine->top, _engine->right - _engine->left, _engine->bottom - _engine->top};
}

void LobbyMainStageLayoutHelper::layoutComponent(Ref<Dimension>, Ref<Insets> insets)
{
    Rectangle free = dockCenterComponents(FeatureBarViewManager::instance()->besideBars(insets));
    auto design = StageHelper::getCurrentOrientationStageSize();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    double scale = std::min(width / design->width, height / design->height);
    if (!(scale > 0))
        return;
    auto clip = view();
    LobbyUtils::place(clip, {free.x + free.width / 2, free.y + free.height / 2}, scale);
    Point corner = StageHelper::virtualToLocal(clip, {0, 0});
    _mainStage->layOut(
        clip->transformationMatrix().inverted().map(free), {corner.x, corner.y, width / scale, height / scale});
}

void LobbyMainStageLayoutHelper::postLayout() { _mainStage->doPostLayout(); }
