#pragma once

#include "ui/application/layout/VisualAsset.h"
#include "ui/application/layout2/AbstractLayoutComponent.h"
#include "ui/lobby/LobbyType.h"

class CasinoLobbyButton;
class ClubLobbyButton;
class ControlPanelBackToLobbyButton;
class DynamicAsset;
class FacebookConnectButton;
class ITask;
class InboxPopupButton;
class LobbyBonusArea;
class LobbyControlPanelButton;
class LobbyControlPanelButtonView;
class LotteryLobbyButton;
class PersonalLobbyButton;
class PlayerProfileButton;
class ProfilePicturesCache;
class RewardClubLobbyButton;
class SaleLobbyButton;
class SendGiftsButton2;
class SettingsButtonMobile;
class TournamentsButton;
class TournamentsHistoryButton;
class VipLobbyButton;

// Which of the buttons that come and go with campaigns this version shows: "SALE", "CLUB", "LOTTERY".
class VersionHotButtons : public Object {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> buttons();

private:
    static inline Ref<List<Text>> _buttons;
};

// The lobby's bar of buttons, with the bonus in it. Each lobby has a new one. Buttons that the art lacks are left out.
class LobbyControlPanelView : public AbstractLayoutComponent, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    // Shows what belongs to that page.
    virtual void switchView(Ref<LobbyType> lobbyType);
    virtual void setResponsive(bool responsive);
    void destroy() override;

    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY Ref<RaraClip> mainClip() const { return _component; }
    PROPERTY Ref<DisplayObject> view() override;
    // These three only where the layout docks it, as on phones.
    PROPERTY Ref<DisplayObject> bounds() const { return _bounds; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }

    // The default one stands for each that the art lacks.
    Ref<RaraClip> defaultPanel, slotsPanel, vipPanel, arcadePanel, personalPanel, casinoPanel, tournamentsPanel;
    const Ref<Map<Ref<LobbyType>, Ref<RaraClip>>> panelViews = make<Map<Ref<LobbyType>, Ref<RaraClip>>>();

    Ref<SendGiftsButton2> sendGiftsButton;
    Ref<VipLobbyButton> vipButton;
    Ref<PersonalLobbyButton> personalButton;
    Ref<CasinoLobbyButton> casinoButton;
    Ref<TournamentsButton> tournamentsButton;
    Ref<ControlPanelBackToLobbyButton> vipBackToLobbyButton, personalBackToLobbyButton, casinoBackToLobbyButton,
        tournamentsBackToLobbyButton;
    Ref<TournamentsHistoryButton> tournamentsHistoryButton;
    Ref<List<Ref<LobbyControlPanelButtonView>>> dynamicControlPanelButtons;
    Ref<ClubLobbyButton> clubLobbyButton;
    Ref<LotteryLobbyButton> lotteryLobbyButton;
    Ref<RewardClubLobbyButton> rewardClubLobbyButton;
    Ref<SaleLobbyButton> saleButton;
    Ref<LobbyBonusArea> lobbyBonusArea;
    Ref<ProfilePicturesCache> profilePicturesCache;

protected:
    // Moves the buttons of each "buttonRow" together, over the places of those that are hidden.
    void closeGaps();

private:
    void install(Ref<RaraClip> mainContainer);
    void findPanels();
    void createButtons();
    void handleHotButtons();
    void loadScheduledArt();
    static void showScheduledArt(Ref<RaraClip> place, Ref<DynamicAsset> asset);

    Ref<RaraClip> _component;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Ref<InboxPopupButton> _inboxButton;
    Ref<PlayerProfileButton> _playerProfileButton;
    // All that were made.
    const Ref<List<Ref<LobbyControlPanelButton>>> _buttons = make<List<Ref<LobbyControlPanelButton>>>();
    const Ref<List<Ref<ITask>>> _loadTasks = make<List<Ref<ITask>>>();
};

// With the settings, and the button that connects to the social network.
class LobbyControlPanelViewMobile : public LobbyControlPanelView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    void setResponsive(bool responsive) override;
    // On the stage.
    double getGlobalTopY();
    void destroy() override;

private:
    void updateConnectionState();

    Ref<SettingsButtonMobile> _settingsButton;
    Ref<FacebookConnectButton> _connectToFacebookButton;
};

// That of the desktops, which has no more than all have.
class LobbyControlPanelViewWeb : public LobbyControlPanelView {
    CLASS()
};
