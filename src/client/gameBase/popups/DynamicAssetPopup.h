#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class DynamicAsset;
class DynamicAssetDecorator;
class PaymentSuccessMessage;
class PurchaseSession;
class SmartButton;

// Shows content that the server has scheduled, such as an offer, a sale or news. When the player buys something, the
// popup closes, but its task completes only after everything that follows the purchase.
class DynamicAssetPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit DynamicAssetPopup(Ref<DynamicAsset> dynamicAsset = nullptr, Text linkageName = "Popup");

    void closeAssetPopup() { closePopup(); }
    // Returns the signal that is dispatched when the clip has been set up.
    Ref<Signal<>> getInitSignal() const { return _initiatedSignal; }

    PROPERTY Ref<DynamicAsset> dynamicAsset() const { return _dynamicAsset; }
    PROPERTY void setDynamicAsset(Ref<DynamicAsset> asset) { _dynamicAsset = std::move(asset); }
    PROPERTY Ref<DynamicAssetDecorator> dynamicAssetDecorator() const { return _dynamicAssetDecorator; }
    PROPERTY void setDynamicAssetDecorator(Ref<DynamicAssetDecorator> d) { _dynamicAssetDecorator = std::move(d); }
    // Tells the popup what to show, such as "Tab=coins,...". Must be set before the popup is shown.
    PROPERTY const Text& dynamicAssetHints() const { return _dynamicAssetHints; }
    PROPERTY void setDynamicAssetHints(Text hints) { _dynamicAssetHints = std::move(hints); }
    // Name of the popup's clip in the package of the scheduled content.
    PROPERTY const Text& linkageName() const { return _linkageName; }
    PROPERTY void setLinkageName(Text name) { _linkageName = std::move(name); }
    // Whether the player has bought something while the popup was open.
    PROPERTY bool purchasePerformed() const { return _purchasePerformed; }
    PROPERTY void setPurchasePerformed(bool performed) { _purchasePerformed = performed; }
    PROPERTY bool closePopupOnPayment() const { return _closePopupOnPayment; }
    PROPERTY void setClosePopupOnPayment(bool close) { _closePopupOnPayment = close; }
    PROPERTY Ref<DisplayObject> closeButton1() const { return _closeButton1; }
    PROPERTY void setCloseButton1(Ref<DisplayObject> button) { _closeButton1 = std::move(button); }
    PROPERTY Ref<DisplayObject> closeButton2() const { return _closeButton2; }
    PROPERTY void setCloseButton2(Ref<DisplayObject> button) { _closeButton2 = std::move(button); }
    PROPERTY Ref<SmartButton> smartCloseButton() const { return _smartCloseButton; }
    PROPERTY void setSmartCloseButton(Ref<SmartButton> button) { _smartCloseButton = std::move(button); }
    PROPERTY Ref<Signal<>> initiatedSignal() const { return _initiatedSignal; }
    PROPERTY void setInitiatedSignal(Ref<Signal<>> signal) { _initiatedSignal = std::move(signal); }

protected:
    void showImpl() override;
    double getDimmerAlpha() override;
    void beforeShowPopup() override;
    void popupHidden() override;

private:
    void init();
    Ref<DisplayObject> initCloseButton(Text name);
    void closeByButton();
    void preloadAssetUrls();
    void onCurrencyPaymentSuccess1(Ref<PurchaseSession> session);
    void onCurrencyPaymentSuccess2(Ref<PurchaseSession> session);
    void onPaymentSucceed(Ref<PaymentSuccessMessage> message);
    void completeAfterPurchase();

    Ref<DynamicAssetDecorator> _dynamicAssetDecorator;
    Ref<DynamicAsset> _dynamicAsset;
    Ref<DisplayObject> _closeButton1, _closeButton2;
    Ref<SmartButton> _smartCloseButton;
    bool _purchasePerformed = false;
    Text _linkageName;
    Text _dynamicAssetHints;
    bool _closePopupOnPayment = true;
    Ref<Signal<>> _initiatedSignal = make<Signal<>>();
};
