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

// Says which of the lobby's buttons "SALE", "CLUB" and "LOTTERY" this version of the application shows. They depend on
// campaigns.
class VersionHotButtons : public Object {
    CLASS()
public:
    PROPERTY static Ref<List<Text>> buttons();

private:
    static inline Ref<List<Text>> _buttons;
};

// The lobby's bar of buttons, which also contains the periodic bonus. Each lobby creates a new one. Buttons that the
// art lacks are left out.
class LobbyControlPanelView : public AbstractLayoutComponent, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    // Shows the buttons that belong to this page.
    virtual void switchView(Ref<LobbyType> lobbyType);
    virtual void setResponsive(bool responsive);
    void destroy() override;

    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY Ref<RaraClip> mainClip() const { return _component; }
    PROPERTY Ref<DisplayObject> view() override;
    // The panel's size and its place on the screen. They are only set on platforms where the layout places the panel,
    // such as phones.
    PROPERTY Ref<DisplayObject> bounds() const { return _bounds; }
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }

    // The clips with the buttons of each page. If there is no art for a page, its clip is defaultPanel.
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
    // Moves the visible buttons of each "buttonRow" together, so that hidden ones leave no gaps.
    void closeGaps();

private:
    void install(Ref<RaraClip> mainContainer);
    void findPanels();
    void createButtons();
    void handleHotButtons();
    void loadScheduledArt();
    static void showScheduledArt(Ref<RaraClip> place, Ref<DynamicAsset> asset);

    Ref<RaraClip> _component;
    Ref<LobbyType> _lobbyType;
    Ref<DisplayObject> _bounds;
    Ref<ComponentLayoutConfiguration> _layoutConfiguration;
    Ref<InboxPopupButton> _inboxButton;
    Ref<PlayerProfileButton> _playerProfileButton;
    // All buttons that were created.
    const Ref<List<Ref<LobbyControlPanelButton>>> _buttons = make<List<Ref<LobbyControlPanelButton>>>();
    const Ref<List<Ref<ITask>>> _loadTasks = make<List<Ref<ITask>>>();
};

// The control panel on phones and tablets. It also has buttons for the settings and for connecting to Facebook.
class LobbyControlPanelViewMobile : public LobbyControlPanelView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    void setResponsive(bool responsive) override;
    // Returns the upper edge of the panel, in the coordinates of the stage.
    double getGlobalTopY();
    void destroy() override;

private:
    void updateConnectionState();

    Ref<SettingsButtonMobile> _settingsButton;
    Ref<FacebookConnectButton> _connectToFacebookButton;
};

// The control panel on desktops, which has no additional buttons.
class LobbyControlPanelViewWeb : public LobbyControlPanelView {
    CLASS()
};
