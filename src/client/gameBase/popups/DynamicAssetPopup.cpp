/*
 * Shows a popup whose clip comes from the packages of a dynamic asset, and ties its closing to
 * purchases. showImpl() loads the packages, init() builds the clip and connects its buttons, and
 * beforeShowPopup() subscribes to the purchase signals. A payment can close the popup while its
 * task stays open: the payment handlers record this in _dispatchCompleteOnClose, which
 * completeAfterPurchase() and popupHidden() read. popupHidden() ends the subscriptions and drops
 * the asset. Aspect hooks that return true at the start of a step replace it.
 */
#include "gameBase/popups/DynamicAssetPopup.h"

#include "GameSignals.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "data/dynamiccontent/AssetDecoration.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "services/assets/AssetsHelper.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"

static constinit Log logger(DynamicAssetPopup::record);

DynamicAssetPopup::DynamicAssetPopup(Ref<DynamicAsset> dynamicAsset, Text linkageName)
    : _dynamicAsset(std::move(dynamicAsset)), _linkageName(std::move(linkageName))
{
}

void DynamicAssetPopup::showImpl()
{
    // Without a package there is no clip, so init() closes the popup.
    auto names = _dynamicAsset->url ? _dynamicAsset->pakNames() : make<List<Text>>();
    // The player sees a waiting message and can give up after 7000 milliseconds.
    initOnRaraPaksInGpu(names, {this, &DynamicAssetPopup::init}, true, kPatienceMs);
}

void DynamicAssetPopup::init()
{
    popup = _dynamicAsset->createRaraClip(_linkageName);
    popup->setAlpha(1);
    popup->setVisible(true);
    // Both flags default to true, so a clip has to set the property to false to ignore the Back
    // key or to stay open after a payment.
    _closePopupOnBackButton = popup->getClientProperty("close_popup_on_back_button", true).toBoolean();
    _closePopupOnPayment = popup->getClientProperty("close_popup_on_payment", true).toBoolean();
    _dynamicAssetDecorator = decoratorOf(popup, _dynamicAssetHints);

    _closeButton1 = initCloseButton("closeButton");
    _closeButton2 = initCloseButton("closeButton2");
    if (auto button = popup->fishRaraClip("_smartCloseButton")) {
        _smartCloseButton = SmartButton::fromClip(button);
        addPopupClosingListener(button);
    }
    _purchasePerformed = false;
    preloadAssetUrls();
    // Dispatched last, so that listeners and the hook find the clip, the flags and the buttons
    // ready.
    _initiatedSignal->dispatch();
    notifyAspect<"DynamicAssetPopup.init">(this);
}

// Connects an optional close button and returns it for the cleanup in popupHidden(), or returns
// null if the clip has none of that name.
Ref<DisplayObject> DynamicAssetPopup::initCloseButton(Text name)
{
    auto button = popup->fish(name);
    if (!button)
        return nullptr;
    if (is<SimpleButton>(button)) {
        EventListenerHelper::addOnce_(button, "click", {this, &DynamicAssetPopup::closeByButton});
        return button;
    }
    // This listener stays until popupHidden() removes it, and a ready smart button also reports
    // through clicked(), so closeByButton() can run more than once.
    button->addEventListener("click", {this, &DynamicAssetPopup::closeByButton});
    if (auto clip = as<RaraClip>(button); clip && SmartButton::isSmartButtonReady(clip))
        SmartButton::fromClip(clip)->clicked()->addOnce(this, &DynamicAssetPopup::closeByButton);
    return button;
}

void DynamicAssetPopup::closeByButton()
{
    // An error while closing is logged here and doesn't travel on into the code that dispatched
    // the click.
    try {
        closePopup();
    } catch (const std::exception& error) {
        logger.error("Could not close popup {0}", Error::from(error).stackText());
    }
}

// Downloads the packages that the player can need next. Nothing waits for this.
void DynamicAssetPopup::preloadAssetUrls()
{
    if (notifyAspect<"DynamicAssetPopup.preloadAssetUrls">(this))
        return;
    // Either the clip or the asset's own data can switch preloading off.
    if (popup->getClientProperty("preload_disabled").toBoolean() || _dynamicAsset->extraData == "preload_disabled")
        return;
    auto tasks = make<TaskSequence>();
    for (auto name : _dynamicAsset->pakNamesForPreload())
        // The pictures of an offer's extras are already being loaded.
        if (!RaraPakAvailabilityTask::isInProgress(name))
            tasks->appendTask(AssetsHelper::instance->createDownloadToDiskIfNeeded(name));
    // The tasks are collected but not started yet, so a hook that returns true here keeps them
    // from being executed.
    if (!notifyAspect<"DynamicAssetPopup.preloadAssetUrls.after">(this))
        tasks->execute();
}

double DynamicAssetPopup::getDimmerAlpha() { return ClipUtils::readLabelPropertyNumber(popup, "$DimmerAlpha", 0.85); }

void DynamicAssetPopup::beforeShowPopup()
{
    SharedMap::invoke("ScrollPaneLayout.init", arrayOf(popup));
    auto session = purchaseSessionOf(_dynamicAssetDecorator);
    session->logPlayerSaw(ApplicationAssetActivityType::UserSaw);
    session->currencyPaymentSuccess1()->addOnce(this, &DynamicAssetPopup::onCurrencyPaymentSuccess1);
    session->currencyPaymentSuccess2()->addOnce(this, &DynamicAssetPopup::onCurrencyPaymentSuccess2);
    // Unlike the session's signals, which call their handlers once, this one keeps calling until
    // popupHidden() unsubscribes.
    GameSignals::instance->paymentSuccess->add(this, &DynamicAssetPopup::onPaymentSucceed);
}

// ---- Purchases. The popup goes at once, and completes when all that follows the purchase is over ----

void DynamicAssetPopup::onCurrencyPaymentSuccess1(Ref<PurchaseSession> session)
{
    if (notifyAspect<"DynamicAssetPopup.onCurrencyPaymentSuccess1">(this, session))
        return;
    // Recorded even if the popup stays open.
    _purchasePerformed = true;
    if (!_closePopupOnPayment)
        return;
    // Must be set before closing, because closing would otherwise complete the task. The order is
    // then: this handler closes the popup, popupHidden() keeps the second subscription, and
    // onCurrencyPaymentSuccess2() completes the task.
    _dispatchCompleteOnClose = false;
    closePopup();
    notifyAspect<"DynamicAssetPopup.onCurrencyPaymentSuccess1.after">(this, session);
}

void DynamicAssetPopup::onCurrencyPaymentSuccess2(Ref<PurchaseSession> session)
{
    if (notifyAspect<"DynamicAssetPopup.onCurrencyPaymentSuccess2">(this, session))
        return;
    completeAfterPurchase();
    notifyAspect<"DynamicAssetPopup.onCurrencyPaymentSuccess2.after">(this, session);
}

void DynamicAssetPopup::onPaymentSucceed(Ref<PaymentSuccessMessage> message)
{
    if (notifyAspect<"DynamicAssetPopup.onPaymentSucceed.before">(this, message))
        return;
    _purchasePerformed = true;
    if (!_closePopupOnPayment)
        return;
    // If the message is already over, nothing is left to wait for, and closing completes the task
    // as usual. Otherwise postPurchase does it later.
    if (!message->isOver) {
        _dispatchCompleteOnClose = false;
        message->postPurchase->addOnce(this, &DynamicAssetPopup::completeAfterPurchase);
    }
    closePopup();
    notifyAspect<"DynamicAssetPopup.onPaymentSucceed.after">(this, message);
}

void DynamicAssetPopup::completeAfterPurchase()
{
    // If the popup stays open, it completes when the player closes it.
    if (!_dispatchCompleteOnClose && getCompleteSignal())
        getCompleteSignal()->dispatch();
}

void DynamicAssetPopup::popupHidden()
{
    GameSignals::instance->paymentSuccess->remove(this, &DynamicAssetPopup::onPaymentSucceed);
    // The decorator is null if init() never got far enough to set it. It is cleared only after
    // this block, because the session is looked up through it.
    if (_dynamicAssetDecorator) {
        auto session = purchaseSessionOf(_dynamicAssetDecorator);
        session->currencyPaymentSuccess1()->remove(this, &DynamicAssetPopup::onCurrencyPaymentSuccess1);
        // Otherwise this signal completes the popup, which can happen later.
        if (_dispatchCompleteOnClose)
            session->currencyPaymentSuccess2()->remove(this, &DynamicAssetPopup::onCurrencyPaymentSuccess2);
    }
    _dynamicAssetDecorator = nullptr;
    for (auto* button : {&_closeButton1, &_closeButton2})
        if (auto gone = std::exchange(*button, nullptr))
            gone->removeEventListeners("click");
    _smartCloseButton = DestroyUtils::destroy(_smartCloseButton);
    _initiatedSignal = DestroyUtils::destroy(_initiatedSignal);
    _dynamicAsset = nullptr;
}
