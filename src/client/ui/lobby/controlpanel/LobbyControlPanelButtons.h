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

// A button of the lobby's control panel. It uses the clip with its name, and does nothing if there is none.
class LobbyControlPanelButton :
    public Object,
    public virtual Destroyable,
    public virtual Responsive,
    public virtual IdleAnimationPlayer {
    CLASS()
public:
    virtual void init(Ref<RaraClip> panel);
    // The button's clip, or null if there is no art for it.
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
    // `instanceName` is the name of the button's clip in the panel. If scheduledArt is set, and the server has
    // scheduled content of this type, the content's clip "Button" replaces the panel's own button.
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

// ---- Buttons that open a page of the lobby ----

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

// A button that leads back to the lobby's page with the slot machines.
class ControlPanelBackToLobbyButton : public LobbyPageButton {
    CLASS()
public:
    explicit ControlPanelBackToLobbyButton(Text instanceName);
};

// ---- Buttons that open a popup ----

class SendGiftsButton2 : public LobbyControlPanelButton {
    CLASS()
public:
    SendGiftsButton2();

protected:
    void act() override;
};

// A button that lists the player's earlier tournaments. If it is in a clip "tournamentsHistoryPanel", it is placed at
// the right edge of the screen.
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

// Opens the lottery. Disabled while no lottery is running.
class LotteryLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    LotteryLobbyButton();
    void init(Ref<RaraClip> panel) override;

protected:
    void act() override;

private:
    void updateEnabled();

    bool _hasLottery = true;
};

// Opens the player's reward club. Only visible to members of one. If the art says so, it replaces the button of the
// lottery.
class RewardClubLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    explicit RewardClubLobbyButton(Ref<LotteryLobbyButton> lotteryButton);
    PROPERTY void setVisible(bool visible) override;

protected:
    void act() override;

private:
    const Ref<LotteryLobbyButton> _lotteryButton;
};

// Opens the current sale, or the shop if there is none.
class SaleLobbyButton : public LobbyControlPanelButton {
    CLASS()
public:
    SaleLobbyButton();

protected:
    void act() override;
};

// A button that the server has scheduled. It uses the clip "Button" of its package, which is placed in the panel's
// "controlPanelButton" with this index. The clip's name is "controlPanelButton_" and the button's type, which says what
// it does: the name of a page opens that page, "PRIZE_QUEST" and "CLUB" open these features, and any other type opens
// the first of its popups.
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
