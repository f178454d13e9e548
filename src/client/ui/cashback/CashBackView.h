#pragma once

#include "common/gui/Destroyable.h"

class CashBackData;
class CashBackDefinition;
class CountdownTimer;
class RaraClip;
class SmartButton;
class TickupHelper;

// The indicator of one cash back, in a holder of the top bar or in a feature bar. Deactivated it counts down to the end
// of the offer, and folds out a way to the shop; activated it counts down to the payout, and folds out the prize. It
// takes itself away when all is over.
class CashBackView : public Object, public virtual Destroyable {
    CLASS()
public:
    CashBackView(Ref<RaraClip> container, Ref<CashBackDefinition> definition);

    // It is shown when its package is there.
    void init();
    void onModelUpdated();
    void destroy() override;

    // Null once it is destroyed.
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
    // Also after its end, to free what has come.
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
    Ref<RaraClip> _view, _deactivatedPanel, _activatedPanel;
    Ref<SmartButton> _deactivatedButton, _activatedButton;
    // Of the present state.
    Ref<CountdownTimer> _countdown;
    // While the activated panel is open.
    Ref<TickupHelper> _prize;
    double _lastExpirationTime = -1;
    // Not read from the clip, for which a command such as "@stop" is a label too. It is Ending from the end of an
    // activation or of the period until the clip has played that.
    enum class State { None, Deactivated, Activated, Ending };
    State _state = State::None;
};
