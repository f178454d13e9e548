#pragma once

#include "data/app/AppLoginParts.h"
#include "data/app/ApplicationDeployment.h"
#include "data/app/ScriptPak.h"
#include "data/app/SystemParam.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/localization/ApplicationLanguage.h"
#include "data/piggyBanks/PiggyBank.h"
#include "data/promotion/PromotionData.h"
#include "data/shop/Shop.h"
#include "data/user/User.h"

class AppLoginAceTournament;
class AppLoginBetLeaderboard;
class AppLoginCashBack;
class AppLoginFireJackpot;
class AppLoginLingoJackpot;
class AppLoginPlayersActivity;
class AppLoginRaraJackpotData;
class AppLoginRewardClub;
class AppLoginShopCoupon;
class AppLoginVipData;
class BonusFleet;
class Currency;
class CurrencyData;
class Economy;
class FeatureBar;
class FriendRequest;
class InboxMessage;
class LobbyLayoutEntry;
class LobbyList;
class ParallaxLobby;
class PersonalLobby;
class RewardedVideoDefinition;
class ScheduledBonus;
class TotalBetDefinition;
class UserPeriodicBonus;
class XpPromotion;

// All that the client needs to know at the start: the player, the rooms, the server's settings and the state of every
// feature. The model of each feature reads its own part.
class ApplicationLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The latest response to the application login, as an object and as JSON. Only the login sets them.
    static inline Ref<ApplicationLoginResponse> response;
    static inline Ref<JSONObject> responseJSON;

    RECEIVED Ref<User> user;
    RECEIVED Ref<Economy> economy;
    RECEIVED_AS("newShop") Ref<Shop> shop;
    // The rooms of the lobby. They are the same for all players, so the client downloads them separately and then adds
    // them here.
    RECEIVED Ref<List<Ref<Room>>> lobbyRooms;
    RECEIVED Ref<List<Ref<LobbyLayoutEntry>>> lobbyLayoutEntries;
    RECEIVED Ref<List<Ref<SystemParam>>> systemParams;
    RECEIVED Ref<List<Ref<DynamicAsset>>> dynamicAssets;
    RECEIVED Ref<UserPeriodicBonus> userPeriodicBonus;
    RECEIVED Ref<List<Ref<ScheduledBonus>>> scheduledBonuses;
    RECEIVED Ref<AppLoginVipData> appLoginVipLevel;
    RECEIVED Ref<PersonalLobby> personalLobby;
    // The server's id for this login.
    RECEIVED Text loginCorrelationId;
    // The server's time.
    RECEIVED double now = 0;
    RECEIVED Ref<PromotionData> promotionData;
    RECEIVED Ref<XpPromotion> xpPromotion;
    RECEIVED Ref<Map<Text, Text>> properties;
    RECEIVED Ref<AppLoginMatchData> appLoginMatchData;
    RECEIVED double levelUpBonusMultiplier = 0;
    RECEIVED Ref<UnlockRoomHint> unlockRoomHint;
    RECEIVED Ref<List<double>> defaultTotalBetList;
    RECEIVED Ref<List<double>> vipTotalBetList;
    RECEIVED Ref<TotalBetDefinition> totalBetDefinition;
    RECEIVED Ref<AppLoginTournamentData> appLoginTournamentData;
    RECEIVED Ref<AppLoginSlotLeaderboardData> appLoginSlotLeaderboardData;
    RECEIVED Ref<AppLoginBetLeaderboard> appLoginBetLeaderboard;
    RECEIVED Ref<AppLoginRaraJackpotData> appLoginRaraJackpotData;
    RECEIVED Ref<AppLoginLingoJackpot> appLoginLingoJackpot;
    RECEIVED Ref<AppLoginFireJackpot> appLoginFireJackpot;
    RECEIVED Ref<AppLoginAceTournament> appLoginAceTournament;
    RECEIVED Ref<List<Ref<PiggyBank>>> piggyBanks;
    // The time that a tester has set instead of the real one; -1 if there is none.
    RECEIVED double alternateNow = -1;
    // The beginning of the addresses of asset files. A launch value (a setting for the application) with the same name
    // replaces it.
    RECEIVED Text applicationVersionedAssetsBaseUrl;
    // The address from which the client downloads the rooms of the lobby, which are the same for all players.
    RECEIVED Text appLoginStaticDataUrl;
    RECEIVED Ref<List<Ref<InboxMessage>>> inboxMessages;
    RECEIVED Ref<AppLoginLotteryData> lotteryData;
    RECEIVED Ref<AppLoginRewardClub> appLoginRewardClub;
    RECEIVED Ref<AppLoginShopCoupon> appLoginShopCoupon;
    // Whether the server wants the client to send this player's log.
    RECEIVED bool isClientLoggingEnabled = false;
    RECEIVED double tutorialRoomId = 0;
    RECEIVED Ref<List<Ref<FriendRequest>>> friendRequests;
    RECEIVED double lastIncomingFriendRequestTime = 0;
    RECEIVED Ref<AppLoginLocalizationData> localizationData;
    RECEIVED Ref<AppLoginPlayersActivity> playersActivity;
    RECEIVED Ref<List<Ref<ScriptPak>>> scriptPaks;
    RECEIVED Ref<List<Ref<LobbyList>>> lobbyLists;
    RECEIVED Ref<List<Ref<RewardedVideoDefinition>>> rewardedVideoDefinitions;
    RECEIVED Ref<AppLoginCashBack> appLoginCashBack;
    RECEIVED Ref<List<Ref<Currency>>> currencies;
    RECEIVED Ref<List<Ref<BonusFleet>>> bonusFleets;
    RECEIVED Ref<ParallaxLobby> parallaxLobby;
    RECEIVED Ref<List<Ref<FeatureBar>>> featureBars;
    RECEIVED Ref<ApplicationDeployment> applicationDeployment;
    // The state of the only room in the Mirtaz edition of the game, which the player enters with the application login.
    RECEIVED Ref<SlotRoomLoginResponse> slotRoomLoginResponse;

    Ref<List<Ref<SystemParam>>> getSystemParams() const { return systemParams; }
    // Returns the property with this key, or the default value if the property is missing or empty.
    Text getProperty(Text key, Text defaultValue) const;
    bool hasTutorialRoom() const { return tutorialRoomId > 0; }

    // These functions return data of single features, which the server has sent in addition to the fields of this
    // class.
    PROPERTY Value timeProgressiveJackpots() { return getAppendixValue("timeProgressiveJackpots"); }
    PROPERTY Value clubGroups() { return getAppendixValue("clubGroups"); }
    PROPERTY double lastGiftAskingTime() { return getAppendixValue("lastGiftAskingTime").toNumber(); }

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// The response to a MobileApplicationLoginRequest, with additional data for the installed application.
class MobileApplicationLoginResponse : public ApplicationLoginResponse {
    CLASS()
public:
    RECEIVED Text serverAssetsVersion;
    // The bonuses that the player has received for connecting to Facebook.
    RECEIVED Ref<List<Ref<CurrencyData>>> fbConnectReceivedBonuses;
    // The latest version of the application for each platform.
    RECEIVED Text windowsLatestVersion, androidLatestVersion, iosLatestVersion;
    // The token for push notifications and the advertising id that the server has stored for this device.
    RECEIVED Text pushToken, advertisingId;
    RECEIVED bool sendFacebookAuthToken = false;
};
