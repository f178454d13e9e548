/*
 * Shows one cash back offer, either in the feature bar or in a holder clip of the container.
 * init() loads the package, onViewLoaded() builds the clip, and from then on refreshState()
 * derives the state from the model. Deactivated counts down to the end of the event, Activated to
 * the end of the user's cash back, and both share one countdown. While the state is Ending,
 * refreshState() does nothing, so that the closing animation can finish. After it, the view
 * destroys itself or starts over from None.
 */
#include "ui/cashback/CashBackView.h"

#include "GameClock.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/cashback/CashBackData.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/featurebar/FeatureBar.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/CashBackPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/common/ClipView.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/shop/ShopOpenerHelper.h"

static constinit Log logger(CashBackView::record);

constexpr const char* kViewId = "CashBack";
constexpr double kPrizeTickupSeconds = 0.5;

// A panel that is still playing its hiding animation isn't closed yet; closePanel() moves it to
// this label at the end.
static bool isClosed(const Ref<RaraClip>& panel) { return panel->currentLabel() == "#Empty"; }

// ---- Creating and destroying ----

CashBackView::CashBackView(Ref<RaraClip> container, Ref<CashBackDefinition> definition)
    : _definition(definition), _container(container), _inFeatureBar(definition && definition->featureBarLocation)
{
}

Ref<CashBackDefinition> CashBackView::definition()
{
    return notifyAspect<"CashBackView.definition", Ref<CashBackDefinition>>(this).value_or(_definition);
}

// The definition is the mark of life: destroy() clears it, and nothing sets it again.
bool CashBackView::isDestoryed() { return notifyAspect<"CashBackView.isDestoryed", bool>(this).value_or(!_definition); }

Ref<CashBackData> CashBackView::getUserCashBack()
{
    if (auto replaced = notifyAspect<"CashBackView.getUserCashBack", Ref<CashBackData>>(this))
        return *replaced;
    auto data = CashBackPm::instance->getActiveCashBackData(_definition->id);
    // Data that is present but no longer active counts as none, so callers only have to check for
    // null.
    return data && data->isActive() ? data : nullptr;
}

void CashBackView::init()
{
    if (notifyAspect<"CashBackView.init">(this))
        return;
    // The loading is kept so that destroy() can end it if the view goes away first.
    _loading = ClipView::load(_definition->viewPakUrl, {this, &CashBackView::onViewLoaded});
}

void CashBackView::onViewLoaded()
{
    if (notifyAspect<"CashBackView.onViewLoaded">(this))
        return;
    Text holderName = _definition->viewHolderName;
    auto holder = _inFeatureBar || !holderName ? nullptr : _container->fishRaraClip(holderName);
    // Without its holder the view never gets a clip, and later calls of refreshState() return
    // early.
    if (!_inFeatureBar && !holder)
        return logger.error("Failed to find holder '{0}', Can't Init Cash back: {1}", holderName, _definition->id);

    _view = RaraPakLibrary::getLibrary(_definition->viewPakUrl)
                ->createRaraClipInstance("com.orvanta.cashback.CashBackView");
    if (_inFeatureBar) {
        createFeatureBarEntry();
    } else {
        GuiUtils::removeAllAndSet(holder, _view);
        StageHelper::adjustScaleToOptimalScreenSize(_view);
    }
    GuiUtils::putViewManager(_view, Ref(this));
    _deactivatedPanel = _view->fishRaraClip("deactivatedPanel");
    _activatedPanel = _view->fishRaraClip("activatedPanel");
    // Puts both panels on the label that isClosed() looks for, so the first click on a button
    // opens its panel.
    for (auto& panel : {_deactivatedPanel, _activatedPanel})
        panel->gotoAndStopIfExists("#Empty");
    notifyAspect<"CashBackView.preloadDynamicAssetToRAM">(this);
    // Has to come last, because changing the state hides and compares the panels found above. It
    // also catches up on model updates that arrived before the clip existed.
    refreshState();
}

void CashBackView::createFeatureBarEntry()
{
    if (notifyAspect<"CashBackView.createFeatureBarEntry">(this))
        return;
    auto context = _definition->applicationGameViewContext;
    auto entry = make<FeatureBarEntry2>(_definition->featureBarLocation,
        context ? context : ApplicationGameViewContext::Both, _definition->priority, _view, kViewId);
    // All cash back offers use the same entry id, so a new entry replaces one that is already in
    // the bar.
    FeatureBarViewManager::instance()->addOrReplaceEntry(entry, kViewId);
}

void CashBackView::onModelUpdated()
{
    if (!notifyAspect<"CashBackView.onModelUpdated">(this))
        refreshState();
}

void CashBackView::refreshState()
{
    if (notifyAspect<"CashBackView.refreshState">(this) || !_view || _state == State::Ending)
        return;
    auto cashBack = getUserCashBack();
    // Suppose the activation was to expire at 1000. If the cash back is gone at 1000 or later, the
    // ending is played; if it is gone at 900, the view changes straight to the deactivated state.
    // A view that wasn't activated has nothing to end.
    if (!cashBack) {
        // The model can report the end before the countdown's next tick.
        bool hasRunOut = _state == State::Activated && _lastExpirationTime <= GameClock::instance->nowTime();
        return hasRunOut ? onActivationEnded() : changeToDeactivatedState();
    }
    updatePrizeLabel(true);
    // A changed expiration time is handled like a new activation, which restarts the countdown.
    // Otherwise an update only touches the prize, and the animation isn't played again.
    if (_state != State::Activated || cashBack->expirationTime != _lastExpirationTime)
        changeToActivatedState();
}

void CashBackView::destroy()
{
    if (notifyAspect<"CashBackView.destroy">(this) || !_definition)
        return;
    endCallbacks(this);
    try {
        // _view is already null while the clip is removed, so a refreshState() during the removal
        // does nothing.
        GuiUtils::removeAllAndFromParent(std::exchange(_view, nullptr));
        DestroyUtils::destroyAll(arrayOf(_loading, _deactivatedButton, _activatedButton, _countdown, _prize));
        disposeDynamicAsset();
        RaraPakLibrary::disposeLibraryMedia(_definition->viewPakUrl);
        if (_inFeatureBar)
            FeatureBarViewManager::instance()->removeEntryByViewId(kViewId);
    } catch (const std::exception& error) {
        logger.error("Error in CashBackView destroy. error={0}", Error::from(error).stackText());
    }
    // Cleared last, because the steps above still read it, and outside the try block, so that the
    // view counts as destroyed even after an error. A second destroy() then returns at once.
    _definition = nullptr;
}

// ---- What both states have ----

Ref<SmartButton> CashBackView::takeButton(Text name, Function<void()> onClicked)
{
    auto button = _view->fishSmartButton(name);
    button->clicked()->add(onClicked);
    return button;
}

void CashBackView::makeResponsive(Ref<SmartButton> button)
{
    // Both buttons belong to the same clip, but only the one of the current state may react. The
    // other one is null until its state has been entered for the first time.
    for (auto& each : {_deactivatedButton, _activatedButton})
        if (each)
            each->setResponsive(each == button);
}

void CashBackView::countDown(Ref<Object> label, double endTime, Function<void()> onComplete)
{
    // The countdown of the previous state has to go first, or its completion would still call that
    // state's handler.
    DestroyUtils::destroy(_countdown);
    _countdown = make<CountdownTimer>(label, endTime, false);
    _countdown->completeSignal()->addOnce(onComplete);
    _countdown->start();
}

void CashBackView::closePanel(Ref<RaraClip> panel, Function<void()> onClosed)
{
    // For a panel that is already closed, onClosed isn't called either.
    if (isClosed(panel))
        return;
    ClipUtils::gotoAndPlay(panel, "#Hide", {this, [panel, onClosed] {
                                                // The panel is marked as closed before onClosed
                                                // runs. For the activated panel this means that the
                                                // prize label lives until the hiding animation is
                                                // over.
                                                panel->gotoAndStop("#Empty");
                                                if (onClosed)
                                                    onClosed();
                                            }});
}

// ---- Deactivated ----

void CashBackView::changeToDeactivatedState()
{
    // Updates of an offer that stays deactivated end here; otherwise each one would replay the
    // animation and restart the countdown.
    if (notifyAspect<"CashBackView.changeToDeactivatedState">(this) || _state == State::Deactivated)
        return;
    _state = State::Deactivated;
    _view->gotoAndPlay("#Deactivate");
    _deactivatedButton = takeButton("deactivatedButton", {this, &CashBackView::toggleDeactivatedPanel});
    makeResponsive(_deactivatedButton);
    hideActivatedPanel();
    // The label is optional. Without it, a countdown left from the activated state must still be
    // removed, as it would call onActivationEnded() later.
    if (auto label = _view->fishSmartTextField("eventExpirationTimerLabel"))
        countDown(label, _definition->endTime, {this, &CashBackView::onEventEnded});
    else
        _countdown = DestroyUtils::destroy(_countdown);
}

void CashBackView::toggleDeactivatedPanel()
{
    if (!notifyAspect<"CashBackView.toggleDeactivatedPanel">(this))
        isClosed(_deactivatedPanel) ? showDeactivatedPanel() : hideDeactivatedPanel();
}

void CashBackView::showDeactivatedPanel()
{
    if (notifyAspect<"CashBackView.showDeactivatedPanel">(this))
        return;
    // Goes to the frame first, so that the button and the asset holder can be looked up there. The
    // animation starts at the end of the method.
    _deactivatedPanel->gotoAndStop("#Show");
    if (auto shop = _deactivatedPanel->fishSmartButton("openShopButton"))
        shop->clicked()->add(this, &CashBackView::onOpenShopClicked);
    if (auto asset = _definition->dynamicAsset; asset && _deactivatedPanel->fishRaraClip("dynamicAssetHolder")) {
        auto loading = RaraPakAvailabilityTask::getTaskRace(asset->pakNames(), AvailabilityLevel::GPU);
        loading->getCompleteSignal()->addOnce(lasting(this), &CashBackView::onDynamicAssetLoaded, asset->url);
        loading->execute();
    }
    _deactivatedPanel->gotoAndPlay("#Show");
}

void CashBackView::hideDeactivatedPanel()
{
    if (!notifyAspect<"CashBackView.hideDeactivatedPanel">(this))
        closePanel(_deactivatedPanel);
}

void CashBackView::onDynamicAssetLoaded(Text pakUrl)
{
    // The view may have been destroyed during the loading. Its definition is gone then, so the
    // package is released by the url that was handed over when the loading began.
    if (_definition)
        putDynamicAssetOnPanel();
    else
        RaraPakLibrary::disposeLibraryMedia(pakUrl);
}

void CashBackView::putDynamicAssetOnPanel()
{
    if (notifyAspect<"CashBackView.putDynamicAssetOnPanel">(this))
        return;
    // The holder is looked up again, because the panel may have changed since the loading began.
    // If it is gone, the asset isn't needed and its media is released.
    if (auto holder = _deactivatedPanel->fishRaraClip("dynamicAssetHolder"))
        GuiUtils::removeAllAndSet(holder, _definition->dynamicAsset->createRaraClip("CashBackProductOfferPanel"));
    else
        disposeDynamicAsset();
}

void CashBackView::disposeDynamicAsset()
{
    if (notifyAspect<"CashBackView.disposeDynamicAsset">(this))
        return;
    if (auto asset = _definition->dynamicAsset; asset && asset->url)
        RaraPakLibrary::disposeLibraryMedia(asset->url);
}

void CashBackView::onOpenShopClicked()
{
    if (!notifyAspect<"CashBackView.onOpenShopClicked">(this))
        ShopOpenerHelper::create()->openShop();
}

void CashBackView::onEventEnded()
{
    // A cash back that is still active outlasts the event, so the view must not close here.
    if (notifyAspect<"CashBackView.onEventEnded">(this) || getUserCashBack())
        return;
    _state = State::Ending;
    ClipUtils::gotoAndPlay(_view, "#HideDeactivated", {this, &CashBackView::destroy});
}

// ---- Activated ----

void CashBackView::changeToActivatedState()
{
    if (notifyAspect<"CashBackView.changeToActivatedState">(this))
        return;
    _state = State::Activated;
    _view->gotoAndPlay("#Activate");
    // Needs an active cash back, which refreshState() has checked before. The time is kept to
    // recognize a changed activation later, and to tell whether it has run out once the model no
    // longer has the data.
    _lastExpirationTime = getUserCashBack()->expirationTime;
    _activatedButton = takeButton("activatedButton", {this, &CashBackView::toggleActivatedPanel});
    // For developers and test players, a long touch on the button ends the activation at once, so
    // the ending can be seen without waiting.
    if (ApplicationPm::isDevModeOrTestPlayer())
        _activatedButton->longTouchHelper()->longTouched()->add(this, &CashBackView::onLongTouch);
    makeResponsive(_activatedButton);
    hideDeactivatedPanel();
    countDown(_view->fishSmartTextField("activationExpirationTimerLabel"), _lastExpirationTime,
        {this, &CashBackView::onActivationEnded});
}

void CashBackView::toggleActivatedPanel()
{
    if (!notifyAspect<"CashBackView.toggleActivatedPanel">(this))
        isClosed(_activatedPanel) ? showActivatedPanel() : hideActivatedPanel();
}

void CashBackView::showActivatedPanel()
{
    if (notifyAspect<"CashBackView.showActivatedPanel">(this))
        return;
    _activatedPanel->gotoAndPlay("#Show");
    // The label's helper is made anew at each opening and exists only until the panel has closed.
    // While it is null, updatePrizeLabel() has nothing to do.
    destroyPrizeLabel();
    _prize = TickupHelper::fish(_view, "prizeLabel");
    // Sets the amount directly, as there is no earlier value on display to count up from.
    updatePrizeLabel(false);
}

void CashBackView::hideActivatedPanel()
{
    if (!notifyAspect<"CashBackView.hideActivatedPanel">(this))
        closePanel(_activatedPanel, {this, &CashBackView::destroyPrizeLabel});
}

void CashBackView::updatePrizeLabel(bool tickup)
{
    if (notifyAspect<"CashBackView.updatePrizeLabel">(this, tickup) || !_prize)
        return;
    auto cashBack = getUserCashBack();
    // Counting up needs a growing prize: 300 to 500 runs for half a second, while 500 to 300 is
    // set at once. Without a cash back the label keeps its last amount, so it doesn't drop to 0
    // while the panel closes.
    if (cashBack && tickup && cashBack->currentPrize > _prize->value())
        _prize->tickup(cashBack->currentPrize, kPrizeTickupSeconds);
    else if (cashBack)
        _prize->clearAndSetValue(cashBack->currentPrize);
}

void CashBackView::destroyPrizeLabel()
{
    if (!notifyAspect<"CashBackView.destroyPrizeLabel">(this))
        _prize = DestroyUtils::destroy(_prize);
}

void CashBackView::onLongTouch()
{
    if (!notifyAspect<"CashBackView.onLongTouch">(this))
        CashBackPm::instance->endActivationNow(_definition->id);
}

void CashBackView::onActivationEnded()
{
    if (notifyAspect<"CashBackView.onActivationEnded">(this))
        return;
    // The call can come from the countdown or from refreshState(), which may notice the end first.
    // Stopping the countdown keeps it from starting the ending a second time.
    if (_countdown)
        _countdown->stop();
    hideActivatedPanel();
    hideDeactivatedPanel();
    _state = State::Ending;
    ClipUtils::gotoAndPlay(_view, "#EndActivation", {this, &CashBackView::onEndPlayed});
}

void CashBackView::onEndPlayed()
{
    // Both conditions are needed: the offer may go on after this activation, or a new activation
    // may have begun during the animation. In either case the view stays.
    if (!_definition->isActive() && !getUserCashBack()) {
        ClipUtils::gotoAndPlay(_view, "#HideActivated", {this, &CashBackView::destroy});
        return;
    }
    // None lets refreshState() enter the fitting state from scratch. With Ending it would return
    // at once, and with Activated it would take the old expiration time for a new ending and play
    // it again.
    _state = State::None;
    refreshState();
}
