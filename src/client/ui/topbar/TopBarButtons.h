#pragma once

#include "ui/application/IdleAnimationPlayer.h"
#include "ui/topbar/TopBarEntry.h"

class DynamicAsset;
class LongTouchHelper;
class VipBoostPanel;

// Closes the popups and leaves the room; in the lobby it leads to the first page.
class BackToLobbyButton : public TopBarButton {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container);
    // Null when the art has none.
    PROPERTY Ref<RaraClip> backToLobbyHintMc() const;

protected:
    void onClicked() override;
};

// An entry that moves a little now and then while the lobby is shown.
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

// The server may send art of its own for it.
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

class SalePopupButton : public AnimatedTopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
};

// Shows the player's picture.
class PlayerProfileButton : public TopBarEntry {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> container) override;
    void handleClick() override;
    void destroy() override;
    // A new one with every clip.
    PROPERTY Ref<Signal<>> clickedSignal() const { return _clickedSignal; }

private:
    void loadPicture();

    Ref<RaraClip> _pictureHolder;
    Ref<Signal<>> _clickedSignal;
};

// Shows the badge of the player's VIP level, and how long a boost lasts.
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

// For art that has the way to the pay table outside the machine's own controls.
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
