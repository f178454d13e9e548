#pragma once

#include "ui/topbar/ITopBarView.h"

class BackToLobbyButton;
class CashBackTopBarView;
class DisplayObject;
class FeatureBarViewManager;
class FullScreenToggleButton;
class HappyHourHelper;
class InboxPopupButton;
class LayoutableAsset;
class LotteryCountdownTimer;
class PlayerProfileButton;
class SalePopupButton;
class SettingsButton;
class ShopButton;
class SideBarButton;
class TopBarSaleView;
class UserBalanceView;
class UserXpView;
class VipPopupButton;

// The bar above the lobby and the rooms. It exists until the application ends or restarts. When the device is rotated,
// or a window becomes upright, the bar creates a new clip and connects its parts to it. The origin of the clip is the
// middle of the screen's upper edge.
class TopBarViewBase : public Object, public virtual ITopBarView {
    CLASS()
public:
    void init() override;
    ON_DESTROY void destroyByContext();
    PROPERTY Ref<RaraClip> view() override { return _view; }
    double getGlobalBottomY() override;

    // ---- Appearance ----
    void changeToLobbyState(Ref<LobbyType> lobbyType) override;
    void changeToRoomLoadingState() override;
    void changeToRoomState() override;
    // Moves the clip and all clips inside it to `label`, and stops them there. Clips that don't have this label go to
    // `secondLabel`.
    static void gotoStateFrame(Ref<RaraClip> clip, Text label, Text secondLabel = nullptr);
    void doLayoutWeb();
    void doLayoutMobile();

    // ---- Access to the parts ----
    Ref<ITask> getHighlightVisibilityTask(bool visible) override;
    Ref<IXpLevelView> getXpLevelView() override;
    Ref<IUserBalanceView> getUserBalanceView() override;
    Ref<RaraClip> getUserBalanceClip() override;
    // Returns the point to which coins fly, in the coordinates of the stage.
    Point getCoinsTargetLocation();
    Ref<SmartButton> getBackToLobbyClip() override;
    Ref<RaraClip> getBackToLobbyHintClip();
    Ref<Signal<>> getPlayerProfileClickedSignal() override;
    PROPERTY Ref<RaraClipsImageCache> profilePicturesCache() override;
    void setNewMessageIndicatorPakName(Text name) override;

    INJECT Ref<UserBalanceView> userBalance;
    INJECT Ref<UserXpView> userXpView;
    INJECT Ref<ShopButton> shopButton;
    INJECT Ref<BackToLobbyButton> backToLobbyButton;
    INJECT Ref<VipPopupButton> vipPopupButton;
    INJECT Ref<InboxPopupButton> inboxPopupButton;
    INJECT Ref<SalePopupButton> salePopupButton;
    INJECT Ref<PlayerProfileButton> playerProfileButton;
    INJECT Ref<SettingsButton> settingsButton;
    INJECT Ref<CashBackTopBarView> cashBackView;
    INJECT Ref<LotteryCountdownTimer> lotteryCountdownTimer;
    // The button for the full screen mode, or null on phones and tablets.
    Ref<FullScreenToggleButton> fullScreenToggleButton;

private:
    // A part of the art that is kept at an edge of the screen.
    struct Panel {
        Ref<DisplayObject> object;
        bool right, bottom;
    };

    void recreateView();
    void createNewView();
    void bindParts();
    void releaseView();
    void changeState(Text name);
    void onAddedToStage();
    void onRoomDestroyed();
    void doLayout();
    void place(double scale);
    bool tryScale(double scale);

    Ref<RaraClip> _view;
    // The linkage name of the clip.
    Text _barName;
    Ref<DisplayObject> _bounds;
    std::vector<Panel> _panels;
    // The parts of the bar in three groups, from left to right, which must not overlap. Empty if the art doesn't define
    // all three groups.
    std::vector<Ref<LayoutableAsset>> _groups;
    Text _stateName = "Default";
    Ref<RaraClipsImageCache> _profilePicturesCache;

    Ref<TopBarSaleView> _topBarSaleView;
    Ref<FeatureBarViewManager> _featureBars;
    Ref<SideBarButton> _sideBarButton;
    Ref<HappyHourHelper> _happyHourHelper;
    Value _challengeView;
};
