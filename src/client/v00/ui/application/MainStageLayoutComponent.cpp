/*
 * Places the main stage of a slot, which is the art together with the components docked around its
 * reels. init() builds an inner layout engine for the dock area. In each layout,
 * prepareLayoutComponent() lets the engine place the docked components and joins their area with
 * the marked bounds of the art, then layoutComponent() positions the joined rectangle, and
 * postLayout() passes the event on to the components.
 */
#include "v00/ui/application/MainStageLayoutComponent.h"

#include "Platform.h"
#include "common/geom/Insets.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "v00/ui/slot/SlotTitleView.h"

static constexpr int kMainStagePriority = 50;

void MainStageLayoutComponent::init(Ref<RaraClip> mainStageClip, Ref<List<Ref<ILayoutComponent>>> centerComponents)
{
    _mainStageClip = mainStageClip;
    _centerComponents = centerComponents;
    // Called for its side effects: the markers get hidden, and missing bounds fail at once.
    findBounds();
    // Creates _innerEngine, which the loop needs.
    initDockArea();
    for (auto component : centerComponents)
        _innerEngine->addLayoutComponent(component);

    _layoutConfiguration = make<ComponentLayoutConfiguration>();
    _layoutConfiguration->setName("SlotMainStage");
    _layoutConfiguration->setPriority(kMainStagePriority);
    _layoutConfiguration->setLayoutLocation(LayoutLocation::ContainerEdge);
    _layoutConfiguration->setAnchorEdge(AnchorEdge::MIDDLE_CENTER);
    _layoutConfiguration->setContainerScaleFactor(-1);
    if (Platform::current->isCanvasOrWindows())
        _layoutConfiguration->setComponentMaxScaleFactor(
            mainStageClip->getClientProperty("slotMainStageWebScale", 1).toNumber());
}

Rectangle MainStageLayoutComponent::findBounds()
{
    auto fishAndHide = [this](Text name) {
        auto bounds = _mainStageClip->fish(name);
        if (bounds)
            bounds->setVisible(false);
        return bounds;
    };
    Ref<DisplayObject> chosen = fishAndHide("_slotBounds");
    // Goes through all types even after a match, so that the markers of the other types get hidden
    // too.
    for (auto type : ClientType::all())
        if (auto bounds = fishAndHide("_slotBounds_" + type->name().toLower());
            bounds && type == Platform::current->getDesignClientType())
            chosen = bounds;
    if (!chosen)
        throw Error("Slot must have _slotBounds!");
    double width = chosen->width(), height = chosen->height();
    // The marker's position is its centre. At x 400 and 800 wide, the left edge is 400 - 400 = 0.
    return {chosen->x() - width / 2, chosen->y() - height / 2, width, height};
}

void MainStageLayoutComponent::initDockArea()
{
    auto fail = [](Text text) { DebugMessagePopup::showSmallPopup(text, 0, true); };
    _dockArea = as<Container>(_mainStageClip->getChildByName("_slotReelViewDockArea"));
    if (!_dockArea)
        fail("Missing element _slotReelViewDockArea");
    if (_dockArea->alpha() != 1)
        DebugMessagePopup::showSmallPopup("_slotReelViewDockArea must be at alpha=1");
    // prepareLayoutComponent() adds the engine's edges to the dock area's position without scaling
    // them, which is right only at scale 1.
    if (!GuiUtils::isAtScale1(_dockArea))
        DebugMessagePopup::showSmallPopup("_slotReelViewDockArea must be at scale 1");
    auto bounds = _dockArea->getChildByName("bounds");
    if (!bounds)
        fail("_slotReelViewDockArea is missing child 'bounds'");

    bounds->setVisible(false);
    Rectangle reels = GuiUtils::bounds(bounds);
    _innerEngine = make<ContainerEdgeLayoutManager>(_dockArea, false);
    // The insets hold the positions of the four edges, not margins: reels from x 100 with a width
    // of 600 give left 100 and right 700.
    _innerEngine->setInsets(make<Insets>(reels.y, reels.x, reels.bottom(), reels.right()));
}

Ref<DisplayObject> MainStageLayoutComponent::view() { return _mainStageClip; }

void MainStageLayoutComponent::prepareLayoutComponent()
{
    // The art may have another arrangement for an upright screen.
    _centeredViewBounds = findBounds();
    auto& engine = *_innerEngine;
    engine.layoutContainer();
    Rectangle docked{_dockArea->x() + engine.left, _dockArea->y() + engine.top, engine.right - engine.left,
        engine.bottom - engine.top};
    _unifiedViewBounds = unifyRectangles(docked, _centeredViewBounds);
}

Rectangle MainStageLayoutComponent::unifyRectangles(Rectangle a, Rectangle b) { return a.united(b); }

void MainStageLayoutComponent::layoutComponent(Ref<Dimension> containerSize, Ref<Insets> insets)
{
    auto& clip = *_mainStageClip;
    const Rectangle& bounds = _unifiedViewBounds;
    // Used for both axes, so the clip must be scaled evenly.
    double scale = clip.scaleX();
    // As near to the middle of the screen as the panels beside it allow.
    double free = std::max(insets->right - insets->left - scale * bounds.width, 0.) / 2;
    double offCentre = containerSize->width / 2 - (insets->left + insets->right) / 2;
    // In a container 1000 wide with insets from 200 to 1000 and a scaled width of 700, free is 50
    // and offCentre is -100, so the stage moves 50 to the left. The change is relative, so x must
    // be at the middle of the insets before each call.
    clip.setX(clip.x() + std::clamp(offCentre, -free, free) - scale * (bounds.x + bounds.width / 2));
    clip.setY(clip.y() - scale * (bounds.y + bounds.height / 2));
    // Follows setY(), as it uses the new y.
    _distanceFromContainerBottomInsets = insets->bottom - (clip.y() + scale * bounds.bottom());
}

void MainStageLayoutComponent::postLayout()
{
    auto helper = make<OrvixLayoutHelper>();
    for (auto component : _centerComponents)
        helper->postLayoutComponent(component);
}

void SlotMainStageLayoutComponent::prepareLayoutComponent()
{
    MainStageLayoutComponent::prepareLayoutComponent();
    auto standsOnTop = [](const Ref<ILayoutComponent>& component) {
        auto configuration = component->layoutConfiguration();
        return configuration->affectsHeight() && configuration->anchorEdge()->isTop();
    };
    // With no such component the titles stay.
    if (std::ranges::any_of(_centerComponents->items(), standsOnTop))
        SlotTitleView::instance->removeTitles();
}
