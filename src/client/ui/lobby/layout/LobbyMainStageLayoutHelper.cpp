/*
 * Fits the lobby's main clip into the area that the edge components leave free. A second engine
 * first docks the centre components, and the clip is then scaled and put at the middle of the
 * rectangle between them. The main stage finally receives that rectangle and the whole screen,
 * both in the clip's own coordinates.
 */
#include "ui/lobby/layout/LobbyMainStageLayoutHelper.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "platform/display/DisplayObject.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/LobbyUtils.h"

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
        // Created on the first layout, because it needs the parent of the main clip.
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
    // The smaller ratio keeps the whole design on the screen: a 1000 x 500 design on a 1500 x 1000
    // stage gives min(1.5, 2) = 1.5.
    double scale = std::min(width / design->width, height / design->height);
    // The scale is a divisor below, and this form rejects NaN as well as 0.
    if (!(scale > 0))
        return;
    auto clip = view();
    LobbyUtils::place(clip, {free.x + free.width / 2, free.y + free.height / 2}, scale);
    // Must follow place(), because the conversion depends on the clip's new position and scale.
    Point corner = StageHelper::virtualToLocal(clip, {0, 0});
    _mainStage->layOut(
        clip->transformationMatrix().inverted().map(free), {corner.x, corner.y, width / scale, height / scale});
}

void LobbyMainStageLayoutHelper::postLayout() { _mainStage->doPostLayout(); }
