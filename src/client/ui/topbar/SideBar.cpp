/*
 * Runs the panel that opens from a button in the top bar. SideBarButton creates a SideBar that
 * shares its SmartButton, and the pressed state of that button is the record of whether the panel
 * is open. The first show() builds the clip and its entries, which are then reused until
 * destroy(). A click on the button, on an entry or outside closes the panel, and so does a change
 * of the game view.
 */
#include "ui/topbar/SideBar.h"

#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/tasks/MethodTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Image.h"
#include "pm/InboxPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/topbar/InboxPopupButton.h"
#include "ui/topbar/SettingsButtonMobile.h"
#include "ui/topbar/TopBarButtons.h"

void SideBarButton::processTopBar(Ref<RaraClip> topBar)
{
    if (!attach(topBar, "sideBarButton"))
        return;
    // This must follow attach(), because the constructor takes over the SmartButton that attach()
    // has found.
    _sideBar = make<SideBar>(this);
    onTestersLongTouch(&toggleStatistics);
    if (InboxPm::instance)
        InboxPm::instance->inboxChanged->add(this, &SideBarButton::updateCounter);
    // The signal only reports later changes, so the counter is set once here.
    updateCounter();
}

void SideBarButton::destroy()
{
    // The side bar lets go of the shared button before the base class destroys it.
    _sideBar = DestroyUtils::destroy(_sideBar);
    TopBarButton::destroy();
}

void SideBarButton::onClicked() { button()->pressed() ? _sideBar->hide() : _sideBar->show(); }
void SideBarButton::updateCounter() { InboxPopupButton::updateMessageCounter(button()); }

SideBar::SideBar(Ref<SideBarButton> sideBarButton) : _button(sideBarButton->button()) {}

void SideBar::createView()
{
    _view = GuiUtils::createClip("com.orvanta.lobby.SideBar");
    GuiUtils::setLocation(_view, GuiUtils::location(_button->raraClip()));
    // The panel goes below the button, which therefore stays visible and can be clicked again to
    // close it.
    GuiUtils::addChildBelow(_button->raraClip(), _view);

    _entries = createEntries();
    for (auto entry : _entries) {
        // The task runs before the entry's own work, so the panel is already closing when, for
        // example, the settings open.
        entry->setPreClickTask(MethodTask::create({this, &SideBar::hide}));
        entry->processTopBar(_view);
    }
    GameSignals::instance->gameViewChanged->add(this, &SideBar::hide);
}

Ref<List<Ref<SideBarEntry>>> SideBar::createEntries()
{
    return make<List<Ref<SideBarEntry>>>(std::vector<Ref<SideBarEntry>>{make<ShopButton>(), make<SalePopupButton>(),
        make<InboxPopupButton>(), make<PlayerProfileButton>(), make<SettingsButtonMobile>()});
}

void SideBar::show()
{
    if (!_button || _button->pressed())
        return;
    if (!_view)
        createView();
    _button->setPressed(true);
    // The area is made anew each time, so it fits the size that the stage has now.
    _outside = GuiUtils::createTouchArea(
        {0, 0, double(StageHelper::virtualStageWidth()), double(StageHelper::virtualStageHeight())});
    _outside->addEventListener("click", {this, &SideBar::hide});
    StageHelper::addChild(_outside, StageLayer::PopupsUnderTopBar);
    _view->setVisible(true);
    _view->setTouchable(true);
    _view->gotoAndPlayIfExists("#Show");
}

void SideBar::hide()
{
    // A change of the game view also calls this while the panel is closed. A pressed button
    // implies that show() has run, so _view exists below this line.
    if (!_button || !_button->pressed())
        return;
    _button->setPressed(false);
    GuiUtils::removeFromParent(std::exchange(_outside, nullptr));
    // Touches are switched off at once, so that no entry can be clicked while the panel slides
    // away.
    _view->setTouchable(false);
    ClipUtils::gotoAndPlay(_view, "#Hide", {this, &SideBar::onHidden});
}

// The side bar may have been opened again in the meantime.
void SideBar::onHidden() { _view->setVisible(_button->pressed()); }

void SideBar::destroy()
{
    // This comes first, because onHidden() uses _view and _button without a test and could
    // otherwise still be called by a running "#Hide" animation.
    endCallbacks(this);
    _entries = DestroyUtils::destroyAll(_entries);
    GuiUtils::removeFromParent(std::exchange(_outside, nullptr));
    GuiUtils::removeFromParent(std::exchange(_view, nullptr));
    // From now on, show() and hide() return at once.
    _button = nullptr;
}
