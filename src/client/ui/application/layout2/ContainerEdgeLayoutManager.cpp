/*
 * Divides an area among components by placing them one after another, from high to low priority.
 * layoutContainer() resets the edges top, left, bottom and right to the insets, and docking then
 * scales and positions each component from these edges and moves them for the next one. Copying
 * scales from other objects and the postLayout() calls come in separate passes after that, when
 * the docking is finished. OrvixLayoutHelper works on a component afterwards and doesn't touch the
 * edges.
 */
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "platform/log/Log.h"
#include "runtime/Turn.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/layout2/LayoutComponent.h"

static constinit Log logger(ContainerEdgeLayoutManager::record);

// Returns the component's bounds, or those of its view if it doesn't set any.
static Rectangle boundsOf(ILayoutComponent& component)
{
    Rectangle bounds = component.viewBounds();
    return bounds.isEmpty() ? component.view()->getBounds() : bounds;
}

static void setScale(const Ref<DisplayObject>& view, double scale)
{
    view->setScaleX(scale);
    view->setScaleY(scale);
}

// The size of the whole area, not of the part that is still free: docking moves the four edges but
// leaves the insets alone. Shares of the container therefore don't depend on what was placed
// before.
Ref<Dimension> ContainerEdgeLayoutManager::containerSize() const
{
    return make<Dimension>(_insets->right - _insets->left, _insets->bottom - _insets->top);
}

void ContainerEdgeLayoutManager::layoutContainer()
{
    // The placeholders of the previous layout must go first, because collectComponents() creates
    // new ones each time.
    for (auto& placeholder : std::exchange(_placeholders, {}))
        placeholder->removeFromParent();
    auto components = collectComponents();
    _layoutComponents = components;
    top = _insets->top;
    left = _insets->left;
    bottom = _insets->bottom;
    right = _insets->right;

    // Each step is a turn, so that a component that fails doesn't affect the others.
    for (auto component : components)
        turn([&] { dock(*component); });
    // Needs its own pass, because the other object may be one of these components and gets its
    // scale only in dock(). The space taken there isn't corrected afterwards.
    for (auto component : components)
        turn([&] { scaleByComponent(*component); });
    for (auto component : components)
        turn([&] { component->postLayout(); });
}

// Returns the components to place, and a placeholder for each extra layout, sorted by priority.
Ref<List<Ref<ILayoutComponent>>> ContainerEdgeLayoutManager::collectComponents()
{
    // The priorities are stored, because script components must only be called inside a turn.
    std::vector<std::pair<int, Ref<ILayoutComponent>>> all, placeholders;
    auto collect = [&](Ref<ILayoutComponent> component) {
        auto configuration = component->layoutConfiguration();
        // A component that is rejected here also loses its extra layouts, so it takes up no space
        // at all.
        if (!component->view() || !configuration || !configuration->anchorEdge()) {
            Text name = configuration ? configuration->name() : component.object()->toString();
            logger.warn("{0} is not shown, because it has no view or no anchorEdge", name);
            NativeStageMessage::showNotification("No layout for " + name);
            return;
        }
        all.emplace_back(configuration->priority(), component);
        if (!configuration->extraLayouts())
            return;
        for (auto [key, extra] : configuration->extraLayouts()) {
            if (!extra || !extra->anchorEdge())
                continue;
            // The placeholder goes through dock() like a real component, with the component's
            // bounds but the extra layout's anchor, scale and priority. Being invisible, it only
            // moves the edges.
            auto view = make<Container>();
            view->setVisible(false);
            _placeholders.push_back(view);
            placeholders.emplace_back(extra->priority(), make<LayoutComponent>(view, boundsOf(*component), extra));
        }
    };
    for (auto component : _components)
        turn([&] { collect(component); });
    all.insert(all.end(), placeholders.begin(), placeholders.end());
    // The sort is stable, so components with equal priority keep the order in which they were
    // added, and placeholders come after the real components of the same priority.
    std::ranges::stable_sort(all, [](auto& a, auto& b) { return a.first > b.first; });

    auto components = make<List<Ref<ILayoutComponent>>>();
    for (auto& [priority, component] : all)
        components->push(component);
    return components;
}

void ContainerEdgeLayoutManager::dock(ILayoutComponent& component)
{
    // Index 0 puts each component behind those placed earlier, so a higher priority also means
    // further in front.
    _container->addChildAt(component.view(), 0);
    // The order matters: preparing may set the bounds that scale() reads, place() multiplies the
    // offsets by the new scale, and takeRoom() comes last so that it sees changes made in
    // layoutComponent(). The insets passed there don't yet exclude this component.
    component.prepareLayoutComponent();
    scale(component);
    place(component);
    component.layoutComponent(containerSize(), make<Insets>(top, left, bottom, right));
    takeRoom(component);
}

void ContainerEdgeLayoutManager::scale(ILayoutComponent& component) const
{
    auto configuration = component.layoutConfiguration();
    Rectangle bounds = boundsOf(component);
    if (bounds.isEmpty())
        return;
    // If no space is left, the component isn't visible.
    double fitWidth = std::max(0.0, (right - left) / bounds.width);
    double fitHeight = std::max(0.0, (bottom - top) / bounds.height);

    double scale, fit;
    // A centred component ignores its share of the container and fills the free area as far as
    // both directions allow.
    if (configuration->anchorEdge() == AnchorEdge::MIDDLE_CENTER) {
        scale = fitWidth;
        fit = fitHeight;
    } else if (configuration->scaleOrientation() == ScaleOrientation::ScaleHeight) {
        // With a share of 0.5, a container height of 800 and bounds 200 high, the scale is 0.5 *
        // 800 / 200 = 2. `fit` then covers the other direction, which the share doesn't control.
        scale = configuration->containerScaleFactor() * containerSize()->height / bounds.height;
        fit = fitWidth;
    } else {
        scale = configuration->containerScaleFactor() * containerSize()->width / bounds.width;
        fit = fitHeight;
    }
    // If no share of the container is set, the component keeps its original size.
    if (std::isnan(scale))
        scale = 1;
    // With outer docking, components lie outside the area, so the free space inside doesn't limit
    // them, except in the centre. NaN has to be replaced before this, because std::min would keep
    // it.
    if (_innerDocking || configuration->anchorEdge() == AnchorEdge::MIDDLE_CENTER)
        scale = std::min(scale, fit);
    if (double most = configuration->componentMaxScaleFactor(); most > 0)
        scale = std::min(scale, most);
    setScale(component.view(), scale);
}

void ContainerEdgeLayoutManager::place(ILayoutComponent& component) const
{
    auto configuration = component.layoutConfiguration();
    auto anchor = configuration->anchorEdge();
    auto view = component.view();
    double x = anchor->isLeft() ? left : anchor->isRight() ? right : left + (right - left) / 2;
    double y = anchor->isTop() ? top : anchor->isBottom() ? bottom : top + (bottom - top) / 2;
    // This positions the view's origin, not the corner of its bounds. Between left = 100 and right
    // = 500, a centred view with offsetX 20 and scale 0.5 gets x = 300 + 10 = 310.
    view->setX(x + configuration->offsetX() * view->scaleX());
    view->setY(y + configuration->offsetY() * view->scaleY());
}

void ContainerEdgeLayoutManager::takeRoom(ILayoutComponent& component)
{
    auto configuration = component.layoutConfiguration();
    auto anchor = configuration->anchorEdge();
    auto view = component.view();
    Rectangle bounds = boundsOf(component);
    // Inner docking moves an edge inwards, outer docking moves it outwards. With a height of 100,
    // gapY 10 and scale 0.5, a component at the top changes `top` by +55 or -55. Anchors in the
    // middle of a direction move no edge in it, and offsets aren't counted.
    double direction = _innerDocking ? 1 : -1;
    if (configuration->affectsHeight()) {
        double height = direction * (bounds.height + configuration->gapY()) * view->scaleY();
        if (anchor->isTop())
            top += height;
        if (anchor->isBottom())
            bottom -= height;
    }
    if (configuration->affectsWidth()) {
        double width = direction * (bounds.width + configuration->gapX()) * view->scaleX();
        if (anchor->isLeft())
            left += width;
        if (anchor->isRight())
            right -= width;
    }
}

void ContainerEdgeLayoutManager::scaleByComponent(ILayoutComponent& component)
{
    Text path = component.layoutConfiguration()->scaleByComponent();
    if (!path)
        return;
    auto view = component.view();
    // Dividing by the parent's real scale cancels what the view inherits: if the other object
    // appears at 1.5 and the parent at 0.5, the view needs 3. If nothing is found at the path, the
    // scale from dock() stays.
    if (auto other = ContainerUtils::fishLoosePath(StageHelper::virtualStage(), path))
        setScale(view, GuiUtils::getRealScaleX(other) / GuiUtils::getRealScaleX(view->parent()));
}

void OrvixLayoutHelper::postLayoutComponent(Ref<ILayoutComponent> component)
{
    if (!component->layoutConfiguration()->fitIntoScreen())
        return;
    auto view = component->view();
    Rectangle bounds = boundsOf(*component);
    int width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // Shrinks by 2% per step while the origin stays in place. The limit of 50 steps ends the loop
    // at about 36% of the initial scale, even if the corner is still outside, as happens when the
    // origin itself is beyond the edge.
    for (int step = 0; step < 50; ++step) {
        Point corner = StageHelper::localToVirtual(view, {bounds.right(), bounds.bottom()});
        if (corner.x <= width && corner.y <= height)
            break;
        setScale(view, view->scaleX() * 0.98);
    }
}
