#pragma once

#include "runtime/Runtime.h"

// The types of dynamic assets, which are content that the server adds to the game. The type decides which part of the
// application shows the asset.
class DynamicAssetType : public Enum {
    CLASS()
public:
    static Constant<DynamicAssetType> ApplicationLoader, LobbyBackground, ShopButton, HappyHour, PeriodicBonus,
        ApplicationPopup, FeaturedBanner, ShopPopup, SalePopup, InsufficientFundsPopup, CanceledShopPopup, TopBarSale,
        AppLoginDynamicContent, StaticAssetOverride, LobbyDynamicContent, SlotDynamicContent, ApplicationDynamicAsset,
        LobbyDynamicAsset, RoomDynamicAsset, XpPromotion, Interstitial, LobbyVipButton, LobbyPersonalButton,
        LobbyCasinoButton, LobbySaleButton, LotteryTicketProductOffer, LobbyListEntry, GenericPopup, LobbyControlPanel,
        LobbyControlPanelButton, CashBackProductOffer, OneToOne, ParallaxLobbyEntry, FeatureBarEntry;
    static Ref<DynamicAssetType> from(Text name) { return constantNamed<DynamicAssetType>(name); }
};
