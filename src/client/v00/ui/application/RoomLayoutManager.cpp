#include "v00/ui/application/RoomLayoutManager.h"

#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/geom/Insets.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "data/featurebar/FeatureBar.h"
#include "data/lobby/Room.h"
#include "platform/log/Log.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/application/layout2/TestLayoutComponent.h"
#include "ui/featurebar/FeatureBarView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/rooms/RoomSignalsBase.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/BottomBarViewHelper.h"
#include "ui/topbar/ITopBarView.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/MobileSlotRoomLayoutTestHelper.h"
#include "v00/ui/application/SlotRoomLayoutTestHelper.h"
#include "v00/ui/application/SlotSideDummyLayoutComponent.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static constinit Log logger(RoomLayoutManager::record);

using Components = List<Ref<ILayoutComponent>>;

// The sizes of the panel with the two players of a match. Beside the game, they are one above the other, and the origin
// is in the middle of the left edge. In portrait orientation, they are side by side, and the origin is the upper left
// corner. Only the proportions matter, because the panel is scaled to fit.
static constexpr Rectangle kMatchPanel{0, -75, 100, 150}, kPortraitMatchPanel{0, 0, 100, 100 / 6.};

void RoomLayoutManager::privateInit() { instance = this; }

void RoomLayoutManager::init(Ref<RaraClip> mainStageClip, Ref<RoomSignalsBase> roomSignals)
{
    _mainStageClip = mainStageClip;
    _roomSignals = roomSignals;
    roomSignals->slotRoomAddedToStage()->addOnce(this, &RoomLayoutManager::onRoomAddedToStage);
}

void RoomLayoutManager::destroy()
{
    logger.info("#$# Destroying LayoutManager");
    endCallbacks(this);
    if (instance == this)
        instance = nullptr;
}

void RoomLayoutManager::addLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!_components->contains(component))
        _components->push(component);
}

void RoomLayoutManager::removeLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!_components->remove(component))
        return;
    if (auto view = component->view())
        view->removeFromParent();
    _engine = nullptr;
}

Ref<Dimension> RoomLayoutManager::stageSize()
{
    return make<Dimension>(StageHelper::virtualStageWidth(), StageHelper::virtualStageHeight());
}

Ref<Dimension> RoomLayoutManager::roomContainerSize() { return stageSize()->add(0, -topBarView->getGlobalBottomY()); }

void RoomLayoutManager::onRoomAddedToStage()
{
    StageHelper::resize()->add(this, &RoomLayoutManager::onResize);
    FeatureBarView::takenAreaChanged()->add(this, &RoomLayoutManager::onCornersChanged);
    doLayout();
    _isInitialized = true;
    if (_roomSignals)
        _roomSignals->roomLayoutEnded()->dispatchInTurns();
}

void RoomLayoutManager::onResize()
{
    logger.debug("on Resize");
    doLayout();
    if (_roomSignals)
        _roomSignals->roomLayoutEnded()->dispatchInTurns();
}

void RoomLayoutManager::doLayout()
{
    if (!_mainStageClip) {
        destroy();
        return;
    }
    if (!_mainStageClip->stage())
        return;

    double top = topBarView->getGlobalBottomY();
    SharedRoomManager::instance->roomContainer()->setY(top);
    auto stage = stageSize();
    if (bool isUpright = stage->height > stage->width; std::exchange(_isUpright, isUpright) != isUpright)
        onTurned();
    if (!_engine)
        buildLayout();
    double bottom = BottomBarViewHelper::instance ? BottomBarViewHelper::instance->getGlobalTopY() : stage->height;
    Rectangle room{0, 0, stage->width, bottom - top};
    auto layOut = [&] { _isUpright ? layOutUpright(room) : layOutWide(room); };
    measureCorners();
    layOut();
    // The positions of the buttons above the controls are known only after the first layout.
    _raisedBy = 0;
    if (measureCorners())
        layOut();
    if (!Platform::current->isMobile())
        raiseBottomPanels();
}

// Clips can have another arrangement for portrait orientation.
void RoomLayoutManager::onTurned()
{
    _engine = nullptr;
    SwitchByCommand::refresh(_mainStageClip);
    for (auto component : _components)
        turn([&] {
            if (auto clip = as<RaraClip>(component->view()))
                SwitchByCommand::refresh(clip);
        });
}

static Ref<Components> locatedAt(Ref<LayoutLocation> location, Ref<Components> components)
{
    auto found = make<Components>();
    auto choose = [&](Ref<ILayoutComponent> component) {
        auto configuration = component->layoutConfiguration();
        if (configuration && configuration->layoutLocation() == location)
            found->push(component);
    };
    // Each component gets its own turn, so that a script's component that fails doesn't keep the player out of the
    // room.
    for (auto component : components)
        turn([&] { choose(component); });
    return found;
}

bool RoomLayoutManager::isMatchPanel(const ILayoutComponent& component) const
{
    return _sideComponent && &component == &*_sideComponent;
}

bool RoomLayoutManager::belongsBesideGame(ILayoutComponent& component) const
{
    auto docking = component.layoutConfiguration();
    auto edge = docking ? docking->anchorEdge() : nullptr;
    if (!edge || docking->layoutLocation() != LayoutLocation::ContainerEdge)
        return false;
    bool isBeside = edge == AnchorEdge::MIDDLE_LEFT || edge == AnchorEdge::MIDDLE_RIGHT;
    return isMatchPanel(component) ? isBeside || _isUpright : isBeside && docking->affectsWidth();
}

void RoomLayoutManager::buildLayout()
{
    logger.debug("Init Layout");
    addSideComponent();
    if (auto helper = SlotRoomLayoutTestHelper::getInstance())
        _components->append(*helper->readTestComponents());

    auto roomComponents = locatedAt(LayoutLocation::ContainerEdge, _components);
    applySideRule(roomComponents);
    _mainStageLayoutComponent->init(_mainStageClip, locatedAt(LayoutLocation::CenterComponentEdge, _components));
    _engine = make<ContainerEdgeLayoutManager>(SharedRoomManager::instance->roomContainer());
    for (auto component : roomComponents)
        if (!_isUpright || !belongsBesideGame(*component))
            _engine->addLayoutComponent(component);
    _engine->addLayoutComponent(_mainStageLayoutComponent);
    for (auto& margin : std::exchange(_margins, {}))
        margin->view()->removeFromParent();
    for (auto edge : {AnchorEdge::MIDDLE_LEFT.ref(), AnchorEdge::MIDDLE_RIGHT.ref(), AnchorEdge::TOP_CENTER.ref(),
             AnchorEdge::BOTTOM_CENTER.ref()}) {
        auto configuration = make<ComponentLayoutConfiguration>();
        configuration->setAnchorEdge(edge);
        configuration->setAffectsWidth(edge->isLeft() || edge->isRight());
        configuration->setAffectsHeight(!configuration->affectsWidth());
        _margins.push_back(make<LayoutComponent>(make<Container>(), Rectangle(), configuration));
        _engine->addLayoutComponent(_margins.back());
    }
}

// ---- The corners ----

// Returns the visible panels beside the game, those with the highest priority first.
std::vector<Ref<ILayoutComponent>> RoomLayoutManager::panelsBesideGame()
{
    std::vector<std::pair<int, Ref<ILayoutComponent>>> found;
    auto choose = [&](Ref<ILayoutComponent> component) {
        if (belongsBesideGame(*component) && component->view() && component->view()->visible())
            found.emplace_back(component->layoutConfiguration()->priority(), component);
    };
    for (auto component : _components)
        turn([&] { choose(component); });
    std::ranges::stable_sort(found, [](auto& a, auto& b) { return a.first > b.first; });
    std::vector<Ref<ILayoutComponent>> panels;
    for (auto& [priority, panel] : found)
        panels.push_back(panel);
    return panels;
}

size_t RoomLayoutManager::sideOf(ILayoutComponent& panel)
{
    return panel.layoutConfiguration()->anchorEdge()->isRight();
}

Rectangle RoomLayoutManager::boundsOf(ILayoutComponent& panel) const
{
    if (isMatchPanel(panel))
        return panel.layoutConfiguration()->anchorEdge()->isTop() ? kPortraitMatchPanel : kMatchPanel;
    Rectangle bounds = panel.viewBounds();
    return bounds.isEmpty() ? panel.view()->getBounds(panel.view()) : bounds;
}

// Returns where the last layout has placed the upper and lower edge of the panel.
std::pair<double, double> RoomLayoutManager::topAndBottomOf(ILayoutComponent& panel) const
{
    auto view = panel.view();
    Rectangle bounds = boundsOf(panel);
    double top = view->y() + bounds.y * view->scaleY();
    return {top, top + bounds.height * view->scaleY()};
}

// Returns infinity before the first layout.
double RoomLayoutManager::controlsTop() const
{
    return _engine && _engine->layoutComponents() ? _engine->bottom + _margins.back()->viewBounds().height : INFINITY;
}

bool RoomLayoutManager::measureCorners()
{
    auto before = std::exchange(_sides, {});
    double top = topBarView->getGlobalBottomY(), controls = std::min(top + controlsTop(), stageSize()->height);
    for (auto bar : FeatureBarViewManager::instance()->featureBarViews()) {
        Rectangle area = bar->takenArea();
        if (area.isEmpty())
            continue;
        auto& side = _sides[bar->location()->name().endsWith("RIGHT")];
        side.width = side.signsWidth = std::max(side.signsWidth, area.width);
        if (bar->location()->name().startsWith("TOP"))
            side.top = std::max(side.top, area.bottom() - top);
        else
            side.bottom = std::max(side.bottom, controls - area.y);
    }
    if (_engine && _engine->layoutComponents())
        measureButtons(controls - _raisedBy);
    for (auto& panel : panelsBesideGame())
        turn([&] { _sides[sideOf(*panel)].hasPanel = true; });
    return _sides != before;
}

// Reads the places of the buttons above the controls from markers in the controls' clips.
void RoomLayoutManager::measureButtons(double lowerEdge)
{
    auto measure = [lowerEdge, this](const Ref<Container>& controls, int right) {
        auto mark = ContainerUtils::fish(controls, right ? "_rightCornerBounds" : "_leftCornerBounds");
        if (!mark || !mark->parent()->visible())
            return;
        mark->setVisible(false);
        Rectangle place = GuiUtils::bounds(mark);
        Point corner = StageHelper::localToVirtual(mark->parent(), {place.x, place.y});
        Point opposite = StageHelper::localToVirtual(mark->parent(), {place.right(), place.bottom()});
        auto& side = _sides[size_t(right)];
        side.width = std::max(side.width, right ? StageHelper::virtualStageWidth() - corner.x : opposite.x);
        side.bottom = std::max(side.bottom, lowerEdge - corner.y);
    };
    for (auto component : _components)
        turn([&] {
            auto docking = component->layoutConfiguration();
            auto controls = as<Container>(component->view());
            if (controls && docking && docking->anchorEdge() == AnchorEdge::BOTTOM_CENTER)
                for (int right : {0, 1})
                    measure(controls, right);
        });
}

void RoomLayoutManager::onCornersChanged()
{
    if (measureCorners())
        onResize();
}

// ---- Laying out ----

// A margin is outside of the panels if there are any on that side, otherwise it is right beside the game.
void RoomLayoutManager::layOutWithin(const Rectangle& room, std::array<double, 4> margins)
{
    constexpr int kOutermost = 99, kInnermost = 51;
    for (size_t edge = 0; edge < margins.size(); ++edge) {
        bool isOutside = edge < 2 ? _sides[edge].hasPanel : edge == 2;
        as<ComponentLayoutConfiguration>(_margins[edge]->layoutConfiguration())
            ->setPriority(isOutside ? kOutermost : kInnermost);
        double size = std::max(margins[edge], 0.);
        _margins[edge]->setViewBounds({0, 0, size, size});
    }
    _engine->setInsets(make<Insets>(room.y, room.x, room.bottom(), room.right()));
    _engine->layoutContainer();
}

void RoomLayoutManager::layOutWide(const Rectangle& room)
{
    // The side component reserves a strip only while a match shows its panel there, unless the art always reserves one.
    auto side = _sideComponent ? as<ComponentLayoutConfiguration>(_sideComponent->layoutConfiguration()) : nullptr;
    if (side && _isSideAlone && side->anchorEdge() == AnchorEdge::MIDDLE_LEFT)
        side->setAffectsWidth(_sideTakesWidth || _sideComponent->view()->visible());

    auto panels = panelsBesideGame();
    stackPanels(panels, room);
    keepBetweenSigns(room);
    auto& [left, right] = _sides;
    std::array<double, 4> margins{};
    for (size_t i = 0; i < _sides.size(); ++i)
        margins[i] = _sides[i].hasPanel && !_isStacked[i] ? _sides[i].signsWidth : 0;
    layOutWithin(room, margins);
    // If there is no panel on a side, the buttons there use the free space beside the game. That space has to grow if
    // it is too narrow and the game reaches up or down to the buttons.
    double space = _mainStageLayoutComponent->distanceFromContainerBottomInsets();
    auto isInTheWay = [&](const Side& side) { return !side.hasPanel && std::max(side.top, side.bottom) > space; };
    double missingLeft = isInTheWay(left) ? left.width - _engine->left : 0;
    double missingRight = isInTheWay(right) ? right.width - (room.right() - _engine->right) : 0;
    if (missingLeft > 0 || missingRight > 0)
        layOutWithin(room, {margins[0] + missingLeft, margins[1] + missingRight});

    auto keepClear = [&](ILayoutComponent& panel) {
        auto [top, bottom] = topAndBottomOf(panel);
        size_t i = sideOf(panel);
        double shift = std::min(0., _engine->bottom - _sides[i].bottom - bottom);
        shift = std::max(shift, (_isStacked[i] ? _sides[i].top : 0) - top);
        panel.view()->setY(panel.view()->y() + shift);
    };
    for (auto& panel : panels)
        turn([&] { keepClear(*panel); });
    // If there is a panel on one side only, the components at the upper edge are moved away from it.
    auto keepAside = [&](ILayoutComponent& component) {
        auto view = component.view();
        Rectangle bounds = component.viewBounds();
        if (component.layoutConfiguration()->anchorEdge() != AnchorEdge::TOP_CENTER || bounds.isEmpty())
            return;
        double start = view->x() + view->scaleX() * bounds.x, end = start + view->scaleX() * bounds.width;
        double shift = std::min(0., room.width - right.signsWidth - end);
        view->setX(view->x() + std::max(shift, left.signsWidth - start));
    };
    for (auto component : _engine->layoutComponents())
        turn([&] { keepAside(*component); });
}

// Panels are placed between the event buttons above and the buttons below if they are small enough or the screen is
// narrow, and are scaled down to fit there. Together they take at most half of the width.
void RoomLayoutManager::stackPanels(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& room)
{
    struct Wish {
        Ref<ComponentLayoutConfiguration> docking;
        size_t side;
        Rectangle bounds;
        double scale;
    };
    std::vector<Wish> wishes;
    auto ask = [&](ILayoutComponent& panel) {
        auto docking = as<ComponentLayoutConfiguration>(panel.layoutConfiguration());
        Rectangle bounds = boundsOf(panel);
        if (!docking || bounds.isEmpty())
            return;
        docking->setFittingScale(INFINITY);
        double share = docking->containerScaleFactor(), most = docking->componentMaxScaleFactor();
        double scale = docking->scaleOrientation() == ScaleOrientation::ScaleHeight
            ? share * room.height / bounds.height
            : share * room.width / bounds.width;
        wishes.push_back({docking, sideOf(panel), bounds, most > 0 ? std::min(scale, most) : scale});
    };
    for (auto& panel : panels)
        turn([&] { ask(*panel); });

    bool isNarrow = room.width - _sides[0].signsWidth - _sides[1].signsWidth < 1.6 * room.height;
    double bottom = std::min(controlsTop(), room.height), wanted = 0, free = room.width / 2;
    auto freeHeight = [&](size_t i) { return bottom - _sides[i].bottom - (_isStacked[i] ? _sides[i].top : 0); };
    _isStacked = {true, true};
    for (auto& wish : wishes) {
        _isStacked[wish.side] &= isNarrow || wish.scale * wish.bounds.height <= freeHeight(wish.side);
        wanted += wish.scale * wish.bounds.width;
    }
    for (size_t i = 0; i < _sides.size(); ++i)
        free -= _isStacked[i] ? 0 : _sides[i].signsWidth;
    for (auto& wish : wishes)
        wish.docking->setFittingScale(std::min(
            std::max(freeHeight(wish.side), 1.) / wish.bounds.height, wish.scale * std::min(free / wanted, 1.)));
}

// Limits the width of the components at the upper edge.
void RoomLayoutManager::keepBetweenSigns(const Rectangle& room)
{
    double width = room.width - 2 * std::max(_sides[0].signsWidth, _sides[1].signsWidth);
    auto limit = [&](ILayoutComponent& component) {
        auto docking = as<ComponentLayoutConfiguration>(component.layoutConfiguration());
        if (docking && docking->anchorEdge() == AnchorEdge::TOP_CENTER && !component.viewBounds().isEmpty())
            docking->setFittingScale(width / component.viewBounds().width);
    };
    for (auto component : _components)
        turn([&] { limit(*component); });
}

void RoomLayoutManager::layOutUpright(const Rectangle& room)
{
    auto& [left, right] = _sides;
    auto& game = *_mainStageLayoutComponent;
    keepBetweenSigns(room);
    layOutWithin(room, {});
    bool isBelowBar = _engine->top > 0;
    double space = game.distanceFromContainerBottomInsets();
    double above = std::max(left.top, right.top), below = std::max(left.bottom, right.bottom);
    auto panels = panelsBesideGame();
    // In portrait orientation, the panel of a match is wide and low. It is placed to the right of the other panels, and
    // gets at least half of the width.
    bool isMatchAbove = std::erase_if(panels, [this](auto& panel) {
        return isMatchPanel(*panel) && panel->layoutConfiguration()->anchorEdge()->isTop();
    }) > 0;
    // On phones, panels must be larger to be readable.
    const double kLowestRow = Platform::current->isMobile() ? 0.27 : 0.2, kHighestRow = 0.36;
    Rectangle row{left.signsWidth, 0, room.width - left.signsWidth - right.signsWidth, 0}, match = row;
    double proportions = measureRow(panels);
    if (proportions > 0)
        row.height = std::min(std::clamp(2 * space - below, kLowestRow * room.height, kHighestRow * room.height),
            row.width / proportions / (isMatchAbove ? 2 : 1));
    if (isMatchAbove) {
        row.width = row.height * proportions;
        match.x += row.width;
        match.width -= row.width;
        match.height = match.width * kPortraitMatchPanel.height / kPortraitMatchPanel.width;
    }
    double panelsBottom = std::max(row.height, match.height);
    bool isTight = space < std::max(above, below);
    double top = std::max(panelsBottom, isTight ? above : 0), bottom = isTight || space - top / 2 < below ? below : 0;
    if (top > 0 || bottom > 0)
        layOutWithin(room, {0, 0, top, bottom});
    // Place the game between the buttons in the corners if it isn't smaller there. The bar of a jackpot needs more
    // width than the game, so it stays below the event buttons.
    double side = std::max(left.width, right.width), scale = game.view()->scaleX();
    layOutWithin(room, {side, side, isBelowBar ? top : panelsBottom, 0});
    if (game.view()->scaleX() < scale)
        layOutWithin(room, {0, 0, top, bottom});
    // The panels use most of the free space above the game, or above the bar of a jackpot.
    if (proportions > 0 && !isMatchAbove) {
        double topMargin = _margins[2]->viewBounds().height;
        double free = topMargin + (isBelowBar ? 0 : game.distanceFromContainerBottomInsets());
        row.height = std::max(row.height, std::min({0.94 * free, kHighestRow * room.height, row.width / proportions}));
    }
    placeInRow(panels, row);
    if (isMatchAbove)
        placeInRow({_sideComponent}, match);
}

// Returns the width of a row of these panels, divided by its height.
double RoomLayoutManager::measureRow(const std::vector<Ref<ILayoutComponent>>& panels) const
{
    double width = 0;
    auto measure = [&](ILayoutComponent& panel) {
        panel.prepareLayoutComponent();
        // The bounds are empty if the panel's art is missing.
        if (Rectangle bounds = boundsOf(panel); !bounds.isEmpty())
            width += bounds.width / bounds.height;
    };
    for (auto& panel : panels)
        turn([&] { measure(*panel); });
    return width;
}

// Places the panels side by side, all as high as the row.
void RoomLayoutManager::placeInRow(const std::vector<Ref<ILayoutComponent>>& panels, const Rectangle& row)
{
    double x = row.x + (row.width - row.height * measureRow(panels)) / 2;
    auto place = [&](ILayoutComponent& panel) {
        Rectangle bounds = boundsOf(panel);
        if (bounds.isEmpty())
            return;
        auto view = panel.view();
        // Right above the game.
        SharedRoomManager::instance->roomContainer()->addChildAt(view, 1);
        double scale = row.height / bounds.height, end = x + scale * bounds.width;
        view->setScaleX(scale);
        view->setScaleY(scale);
        view->setX(x - scale * bounds.x);
        view->setY(row.y - scale * bounds.y);
        panel.layoutComponent(make<Dimension>(row.width, row.height), make<Insets>(row.y, x, row.bottom(), end));
        panel.postLayout();
        x = end;
    };
    for (auto& panel : panels)
        turn([&] { place(*panel); });
}

void RoomLayoutManager::addSideComponent()
{
    auto aceTournament = SlotRoomAceTournamentPm::instance;
    if (_sideComponent || SharedRoomManager::instance->room()->roomType != RoomType::SlotMachine
        || (aceTournament && aceTournament->isActive()))
        return;
    _sideComponent = make<SlotSideDummyLayoutComponent>();
    _sideComponent->initLayoutConfiguration();
    auto docking = _sideComponent->layoutConfiguration();
    _sideTakesWidth = docking && docking->affectsWidth();
    addLayoutComponent(_sideComponent);
}

// If another component already reserves a strip at the left edge, the side component doesn't reserve one.
void RoomLayoutManager::applySideRule(Ref<Components> roomComponents)
{
    auto side = _sideComponent ? as<ComponentLayoutConfiguration>(_sideComponent->layoutConfiguration()) : nullptr;
    auto takesLeftStrip = [](const Ref<ILayoutComponent>& component) {
        auto configuration = component->layoutConfiguration();
        return configuration->name() != SlotSideDummyLayoutComponent::CONFIGURATION_NAME
            && configuration->anchorEdge() == AnchorEdge::MIDDLE_LEFT && configuration->affectsWidth();
    };
    _isSideAlone = std::ranges::none_of(roomComponents->items(), takesLeftStrip);
    if (!side || _isSideAlone)
        return;
    side->setAffectsWidth(false);
    for (auto [key, extra] : side->extraLayouts())
        extra->setAffectsWidth(false);
}

// On a large screen, moves the controls up to the lower edge of the game, but not over the panels beside it.
void RoomLayoutManager::raiseBottomPanels()
{
    _raisedBy = _mainStageLayoutComponent->distanceFromContainerBottomInsets();
    for (auto& panel : panelsBesideGame())
        turn([&] {
            double free = _engine->bottom - _sides[sideOf(*panel)].bottom - topAndBottomOf(*panel).second;
            _raisedBy = std::clamp(free, 0., std::max(_raisedBy, 0.));
        });
    for (auto component : _engine->layoutComponents())
        if (component->layoutConfiguration()->anchorEdge() == AnchorEdge::BOTTOM_CENTER)
            component->view()->setY(component->view()->y() - _raisedBy);
}
