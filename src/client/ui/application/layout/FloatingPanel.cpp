/*
 * Pins a clip to an edge or the centre of the virtual stage, and the panels nested in it to the
 * stage's edges. The clip is bound first, either looked up by name or handed in by the caller.
 * doLayout() then works out each place in stage coordinates and converts it to those of the parent
 * concerned, so nothing moves until it is called.
 */
#include "ui/application/layout/FloatingPanel.h"

#include "common/gui/StageHelper.h"
#include "platform/log/Log.h"
#include "runtime/Retire.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(FloatingPanel::record);

Ref<FloatingPanel> FloatingPanel::findAndCreate(Ref<RaraClip> mainContainer, Ref<FloatingPanelType> type)
{
    auto panel = make<FloatingPanel>(type);
    panel->processClip(mainContainer);
    return panel->component() ? panel : nullptr;
}

Ref<FloatingPanel> FloatingPanel::decorateComponent(
    Ref<RaraClip> component, Ref<FloatingPanelType> type, bool centerOppositeAxis)
{
    auto panel = make<FloatingPanel>(type, centerOppositeAxis);
    panel->decorateComponentImpl(component);
    return panel;
}

void FloatingPanel::processClip(Ref<RaraClip> mainContainer)
{
    if (auto clip = as<RaraClip>(mainContainer->fish(_panelType->name() + "FloatingPanel")))
        decorateComponentImpl(clip);
}

void FloatingPanel::decorateComponentImpl(Ref<RaraClip> component)
{
    _component = component;
    // A nested panel that isn't found stays null, and doLayout() skips it.
    auto find = [&](const char* name) { return as<Container>(component->fish(name)); };
    _leftPanel = find("leftPanel");
    _rightPanel = find("rightPanel");
    _topPanel = find("topPanel");
    _bottomPanel = find("bottomPanel");
}

// On a stage of 1000 by 600, right gives {1000, 300} and top gives {500, 0}. A null type matches
// none of the constants, so it throws as well.
static Point placeOf(const Ref<FloatingPanelType>& type, double width, double height)
{
    if (type == FloatingPanelType::left)
        return {0, height / 2};
    if (type == FloatingPanelType::right)
        return {width, height / 2};
    if (type == FloatingPanelType::top)
        return {width / 2, 0};
    if (type == FloatingPanelType::bottom)
        return {width / 2, height};
    if (type == FloatingPanelType::center)
        return {width / 2, height / 2};
    throw Error("FloatingPanel type is unknown: " + Value(type).toText());
}

void FloatingPanel::doLayout()
{
    if (!_component)
        return;
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    Point place = StageHelper::virtualToLocal(_component->parent(), placeOf(_panelType, width, height));
    // Without centring, a left panel only gets its x, because isVertical() is false for it. A
    // centre panel gets both in either case.
    if (_centerOppositeAxis || _panelType->isHorizontal())
        _component->setX(place.x);
    if (_centerOppositeAxis || _panelType->isVertical())
        _component->setY(place.y);

    // The clip has to be moved before this. The nested panels are inside it, so converting a stage
    // position to their parents' coordinates depends on where the clip is now.
    auto placeIn = [](auto& panel, Point point) { return StageHelper::virtualToLocal(panel->parent(), point); };
    if (_leftPanel)
        _leftPanel->setX(placeIn(_leftPanel, {0, 0}).x);
    if (_rightPanel)
        _rightPanel->setX(placeIn(_rightPanel, {width, 0}).x);
    if (_topPanel)
        _topPanel->setY(placeIn(_topPanel, {width / 2, 0}).y);
    if (_bottomPanel)
        _bottomPanel->setY(placeIn(_bottomPanel, {width / 2, height}).y);
}

void FloatingPanel::destroy()
{
    logger.debug("Destroying Panel");
    retire(this);
}
