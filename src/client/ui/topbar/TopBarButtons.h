#pragma once

#include "ui/application/IdleAnimationPlayer.h"
#include "ui/topbar/TopBarEntry.h"

class DynamicAsset;
class LongTouchHelper;
class VipBoostPanel;

// Closes all popups, and returns from the room to the lobby. In the lobby, goes to the first page.
class BackToLobbyButton : public TopBarButton {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container);
    // The clip with a hint that points at this button, or null if the art has none.
    PROPERTY Ref<RaraClip> backToLobbyHintMc() const;

protected:
    void onClicked() override;
};

// Base class of entries that play an idle animation now and then while the lobby is shown.
class AnimatedTopBarEntry : public TopBarEntry, public virtual IdleAnimationPlayer {
    CLASS()
public:
    bool playIdleAnimation() override;
    void resumeLoopingIdleAnimation() override {}
    void stopLoopingIdleAnimation() override {}
    void destroy() override;

protected:
    void joinIdleAnimations();
};

// Opens the shop. The server can send special art for the button.
class ShopButton : public AnimatedTopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
    void destroy() override;

private:
    void showServersArt();
    void configure();
    void onLongTouch();

    Ref<RaraClip> _view;
    Ref<DynamicAsset> _asset;
    Ref<ITask> _loading;
};

// Opens the popup of the current sale.
class SalePopupButton : public AnimatedTopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
};

// Shows the player's picture, and opens the player's profile.
class PlayerProfileButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
    void destroy() override;
    // Dispatched when the player clicks the button. Each time the button is connected to a clip, it gets a new signal.
    PROPERTY Ref<Signal<>> clickedSignal() const { return _clickedSignal; }

private:
    void loadPicture();

    Ref<RaraClip> _pictureHolder;
    Ref<Signal<>> _clickedSignal;
};

// Shows the badge of the player's VIP level and the time left of a boost, and opens the VIP popup.
class VipPopupButton : public TopBarButton {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container);
    void destroy() override;

protected:
    void onClicked() override;

private:
    void updateBadge();

    Ref<VipBoostPanel> _boostPanel;
    Ref<LongTouchHelper> _longTouch;
};

// Opens the pay table. Only used by art that has this button outside the machine's own controls.
class PayTableButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container);
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }
    PROPERTY Ref<DisplayObject> component() const { return _component; }

private:
    void onClicked();

    Ref<DisplayObject> _component;
};
