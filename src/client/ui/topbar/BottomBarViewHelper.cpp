/*
 * Chooses the bottom bar for the active brand and initializes it as the shared `instance`. The
 * dummy bar's top is the stage height, so it takes no room.
 */
#include "ui/topbar/BottomBarViewHelper.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/definition/starscript/RaraUtils.h"

void DummyBottomBarView::init() { _view = GuiUtils::empty(); }
double DummyBottomBarView::getGlobalTopY() { return StageHelper::virtualStageHeight(); }

void BottomBarViewHelper::init()
{
    instance = Brand::Mirtaz->isActive() ? createView() : make<DummyBottomBarView>();
    // Clears `instance` before the bar is destroyed, so view() no longer reaches it.
    ApplicationRestartHelper::onNextRestart(
        [] { DestroyUtils::destroy(as<Destroyable>(std::exchange(instance, nullptr))); });
    instance->init();
}

Ref<IBottomBarView> BottomBarViewHelper::createView()
{
    // A hook can supply another bar instead of the scripted one.
    if (auto replaced = notifyAspect<"BottomBarViewHelper.createView", Ref<IBottomBarView>>())
        return *replaced;
    return Value(RaraUtils::createInstance("com.orvanta.client.ui.mirtaz.bottomBar.MirtazBottomBarView"))
        .to<Ref<IBottomBarView>>();
}
