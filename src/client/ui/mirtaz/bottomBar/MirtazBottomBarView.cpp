/*
 * Keeps the tab bar scaled and anchored to the lower edge of the stage, and turns clicks on its
 * tabs into opening or closing the team popup and the shop. init() publishes the shared instance
 * and builds the clip, and each stage resize runs layOut() again. The open tab is stored outside
 * the clip, so recreateView() can restore it on a new one.
 */
#include "ui/mirtaz/bottomBar/MirtazBottomBarView.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/DisplayObject.h"
#include "ui/mirtaz/BuddyTeamPopup2.h"
#include "ui/mirtaz/BuddyTeamViews.h"
#include "ui/shop/ShopOpenerHelper.h"

// The largest part of the screen's height that the bar may take.
constexpr double kLargestShare = 0.1;

void MirtazBottomBarView::init()
{
    instance = this;
    recreateView();
    StageHelper::resize()->add(this, &MirtazBottomBarView::layOut);
}

void MirtazBottomBarView::recreateView()
{
    GuiUtils::removeFromParent(_view);
    _view = GuiUtils::createClip("com.orvanta.mirtaz.BottomBar");
    _bounds = _view->fish("bottomBarBounds");
    _bounds->setVisible(false);
    for (auto tab : constantsOf<MirtazBottomBarTabName>())
        if (auto button = _view->fishSmartButton("tab_" + tab->name()))
            button->clicked()->add(this, &MirtazBottomBarView::onTabClicked, tab);
    if (auto energy = _view->fishRaraClip("energy"))
        make<BuddyEnergyView>(energy);
    moveToTab(_tab);
    StageHelper::addChild(_view, StageLayer::BottomBar);
    layOut();
}

void MirtazBottomBarView::destroy()
{
    endCallbacks(this);
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
    // A newer bar may have taken over the shared pointer, which must then stay.
    if (instance == this)
        instance = nullptr;
}

void MirtazBottomBarView::layOut()
{
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // The smaller scale wins, so the bar fits the width and keeps within its share of the height.
    // With a stage of 800 by 600 and bounds of 1000 by 50, the scales are 0.8 and 60 / 50 = 1.2,
    // so 0.8 is used.
    double scale = std::min(width / _bounds->width(), height * kLargestShare / _bounds->height());
    GuiUtils::setLocationXY(_view, width / 2, height);
    _view->setScaleX(scale);
    _view->setScaleY(scale);
}

double MirtazBottomBarView::getGlobalTopY()
{
    // Rooms may be notified of a new screen size before this bar is.
    layOut();
    return _view->y() - _bounds->height() * _view->scaleY();
}

Ref<DisplayObject> MirtazBottomBarView::energyFlyingTarget() const { return _view->fish("energyFlyingTarget"); }

void MirtazBottomBarView::moveToTab(Ref<MirtazBottomBarTabName> tab)
{
    _tab = tab;
    // Without a clip, as after destroy(), the tab is just remembered for the next recreateView().
    for (auto each : constantsOf<MirtazBottomBarTabName>())
        if (auto button = _view ? _view->fishSmartButton("tab_" + each->name()) : nullptr)
            button->setPressed(each == tab);
}

void MirtazBottomBarView::onTabClicked(Ref<MirtazBottomBarTabName> tab)
{
    if (tab == MirtazBottomBarTabName::Team)
        return make<TeamShowPopupTask>()->execute();
    // A click on Room does no more than this, while Shop goes on to open the shop.
    if (auto team = TeamShowPopupTask::popup)
        team->popupCloseRequest();
    if (tab == MirtazBottomBarTabName::Shop)
        ShopOpenerHelper::create()->openShop();
}
