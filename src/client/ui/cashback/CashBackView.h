#pragma once

#include "common/gui/Destroyable.h"

class CashBackData;
class CashBackDefinition;
class CountdownTimer;
class ITask;
class RaraClip;
class SmartButton;
class TickupHelper;

// Shows one cash back offer, in a holder of the top bar or in a feature bar. While it is deactivated, it counts down to
// the end of the offer and leads to the shop. While it is activated, it counts down to the payout and shows the prize.
// It removes itself when everything is over.
class CashBackView : public Object, public virtual Destroyable {
    CLASS()
public:
    CashBackView(Ref<RaraClip> container, Ref<CashBackDefinition> definition);

    // Loads the view's package. The view appears when that is done.
    void init();
    void onModelUpdated();
    void destroy() override;

    // The cash back offer that is shown, or null after destroy().
    PROPERTY Ref<CashBackDefinition> definition();
    bool isDestoryed();

private:
    void onViewLoaded();
    void createFeatureBarEntry();
    Ref<CashBackData> getUserCashBack();
    void refreshState();
    Ref<SmartButton> takeButton(Text name, Function<void()> onClicked);
    void makeResponsive(Ref<SmartButton> button);
    void countDown(Ref<Object> label, double endTime, Function<void()> onComplete);
    void closePanel(Ref<RaraClip> panel, Function<void()> onClosed = nullptr);

    // ---- Deactivated ----
    void changeToDeactivatedState();
    void toggleDeactivatedPanel();
    void showDeactivatedPanel();
    void hideDeactivatedPanel();
    // Called when the package with the offer's art has been loaded. After destroy(), it only releases the package.
    void onDynamicAssetLoaded(Text pakUrl);
    void putDynamicAssetOnPanel();
    void disposeDynamicAsset();
    void onOpenShopClicked();
    void onEventEnded();

    // ---- Activated ----
    void changeToActivatedState();
    void toggleActivatedPanel();
    void showActivatedPanel();
    void hideActivatedPanel();
    void updatePrizeLabel(bool tickup);
    void destroyPrizeLabel();
    void onLongTouch();
    void onActivationEnded();
    void onEndPlayed();

    Ref<CashBackDefinition> _definition;
    Ref<RaraClip> _container;
    bool _inFeatureBar;
    Ref<ITask> _loading;
    Ref<RaraClip> _view, _deactivatedPanel, _activatedPanel;
    Ref<SmartButton> _deactivatedButton, _activatedButton;
    // Counts down to the end of the offer or to the payout, depending on the view's state.
    Ref<CountdownTimer> _countdown;
    // Counts up the prize in the panel that shows an activated cash back. Null unless that panel is open.
    Ref<TickupHelper> _prize;
    double _lastExpirationTime = -1;
    // The state of the view. It is stored here because the clip's current label can also be a command such as "@stop".
    // Ending lasts from the end of an activation or of the offer until the clip has played the matching animation.
    enum class State { None, Deactivated, Activated, Ending };
    State _state = State::None;
};
