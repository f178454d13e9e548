#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/Responsive.h"
#include "ui/application/IdleAnimationPlayer.h"
#include "ui/lobby/LobbyType.h"

class DynamicAssetType;
class FloatingPanel;
class LobbyControlPanelButtonDynamicAsset;
class RaraClip;
class SmartButton;

// A button of the lobby's control panel: the clip of its name. Without that clip it does nothing.
class LobbyControlPanelButton :
    public Object,
    public virtual Destroyable,
    public virtual Responsive,
    public virtual IdleAnimationPlayer {
    CLASS()
public:
    virtual void init(Ref<RaraClip> panel);
    // Null when the art lacks it.
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<RaraClip> view() const { return _component; }

    PROPERTY virtual void setVisible(bool visible);
    PROPERTY void setEnabled(bool enabled);
    PROPERTY void setResponsive(bool responsive) override;

    bool playIdleAnimation() override;
    void resumeLoopingIdleAnimation() override {}
    void stopLoopingIdleAnimation() override {}
    void destroy() override;

protected:
    // The clip "Button" of scheduled content of that type takes the place of the panel's own.
    explicit LobbyControlPanelButton(Text instanceName, Ref<DynamicAssetType> scheduledArt = nullptr);
    void attach(Ref<RaraClip> clip);
    virtual void act() = 0;

    const Text _instanceName;

private:
    void onClicked();

    const Ref<DynamicAssetType> _scheduledArt;
    Ref<RaraClip> _component;
    Ref<SmartButton> _button;
    bool _isResponsive = true;
};

// ---- Those that lead to a page ----

class LobbyPageButton : public LobbyControlPanelButton {
    CLASS()
public:
    PROPERTY Ref<LobbyType> lobbyType() const { return _lobbyType; }

protected:
    LobbyPageButton(Text instanceName, Ref<LobbyType> lobbyType, Ref<DynamicAssetType> scheduledArt = nullptr);
    void act() override;

private:
    const Ref<LobbyType> _lobbyType;
};

class VipLobbyButton : public LobbyPageButton {
    CLASS()
public:
    VipLobbyButton();
};

class CasinoLobbyButton : public LobbyPageButton {
    CLASS()
public:
    CasinoLobbyButton();
};

class PersonalLobbyButton : public LobbyPageButton {
    CLASS()
public:
    PersonalLobbyButton();
};

class TournamentsButton : public LobbyPageButton {
    CLASS()
public:
    TournamentsButton();
};

class ControlPanelBackToLobbyButton : public LobbyPageButton {
    CLASS()
public:
    explicit ControlPanelBackToLobbyButton(Text instanceName);
};

// ---- Those that open a popup ----

class SendGiftsButton2 : public LobbyControlPanelButton {
    CLASS()
public:
    SendGiftsButton2();

protected:
    void act() override;
};

// Art that has it in a clip "tournamentsHistoryPanel" has it at the right edge of the screen.
class TournamentsHistoryButton : public LobbyControlPanelButton {
    CLASS()
public:
    TournamentsHistoryButton();
    void init(Ref<RaraClip> panel) override;
    void doLayout();
    void destroy() override;

protected:
    void act() override;

private:
    Ref<FloatingPanel> _floatingPanel;
};

class ClubLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    ClubLobbyButton();

protected:
    void act() override;
};

// It is disabled while no lottery runs.
class LotteryLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    LotteryLobbyButton();
    void init(Ref<RaraClip> panel) override;

protected:
    void act() override;

private:
    void followLottery();

    bool _hasLottery = true;
};

// Only members see it. Where the art has put it on the lottery's button, it takes the place of that.
class RewardClubLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    explicit RewardClubLobbyButton(Ref<LotteryLobbyButton> lotteryButton);
    void init(Ref<RaraClip> panel) override;
    PROPERTY void setVisible(bool visible) override;

protected:
    void act() override;

private:
    const Ref<LotteryLobbyButton> _lotteryButton;
};

// The sale that is on, else the shop.
class SaleLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    SaleLobbyButton();

protected:
    void act() override;
};

// One that the server has scheduled: the clip "Button" of its package, in the panel's "controlPanelButton" with that
// index. It is named "controlPanelButton_" and its type, which says what it does: the name of a page leads there,
// "PRIZE_QUEST" and "CLUB" open those, and any other opens the first of its popups.
class LobbyControlPanelButtonView : public LobbyControlPanelButton {
    CLASS()
public:
    explicit LobbyControlPanelButtonView(int index);
    void init(Ref<RaraClip> panel) override;

protected:
    void act() override;

private:
    const int _index;
    Ref<LobbyControlPanelButtonDynamicAsset> _asset;
};
