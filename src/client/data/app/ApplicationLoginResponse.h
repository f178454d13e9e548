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

// All that the client knows when it starts: the player, the rooms, what the server has set, and the state of every
// feature. Each feature's model reads its part.
class ApplicationLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The last answer of the server to the application login, as read and as it came. Only that call sets them.
    static inline Ref<ApplicationLoginResponse> response;
    static inline Ref<JSONObject> responseJSON;

    RECEIVED Ref<User> user;
    RECEIVED Ref<Economy> economy;
    RECEIVED_AS("newShop") Ref<Shop> shop;
    // Those of the static login data take their place.
    RECEIVED Ref<List<Ref<Room>>> lobbyRooms;
    RECEIVED Ref<List<Ref<LobbyLayoutEntry>>> lobbyLayoutEntries;
    RECEIVED Ref<List<Ref<SystemParam>>> systemParams;
    RECEIVED Ref<List<Ref<DynamicAsset>>> dynamicAssets;
    RECEIVED Ref<UserPeriodicBonus> userPeriodicBonus;
    RECEIVED Ref<List<Ref<ScheduledBonus>>> scheduledBonuses;
    RECEIVED Ref<AppLoginVipData> appLoginVipLevel;
    RECEIVED Ref<PersonalLobby> personalLobby;
    // The server's id of this login.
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
    // The time that a tester wants it to be; -1 for the real one.
    RECEIVED double alternateNow = -1;
    // A launch value of that name comes before the server's.
    RECEIVED Text applicationVersionedAssetsBaseUrl;
    // Where the static login data is.
    RECEIVED Text appLoginStaticDataUrl;
    RECEIVED Ref<List<Ref<InboxMessage>>> inboxMessages;
    RECEIVED Ref<AppLoginLotteryData> lotteryData;
    RECEIVED Ref<AppLoginRewardClub> appLoginRewardClub;
    RECEIVED Ref<AppLoginShopCoupon> appLoginShopCoupon;
    // The server wants this player's log.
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
    // The login of the one room that the Mirtaz edition has.
    RECEIVED Ref<SlotRoomLoginResponse> slotRoomLoginResponse;

    Ref<List<Ref<SystemParam>>> getSystemParams() const { return systemParams; }
    // The default for an empty one, too.
    Text getProperty(Text key, Text defaultValue) const;
    bool hasTutorialRoom() const { return tutorialRoomId > 0; }

    // What the module entry has put into the appendix.
    PROPERTY Value timeProgressiveJackpots() { return getAppendixValue("timeProgressiveJackpots"); }
    PROPERTY Value clubGroups() { return getAppendixValue("clubGroups"); }
    PROPERTY double lastGiftAskingTime() { return getAppendixValue("lastGiftAskingTime").toNumber(); }

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// That of the devices.
class MobileApplicationLoginResponse : public ApplicationLoginResponse {
    CLASS()
public:
    RECEIVED Text serverAssetsVersion;
    // What the player got for connecting the social network.
    RECEIVED Ref<List<Ref<CurrencyData>>> fbConnectReceivedBonuses;
    // The latest versions of the program.
    RECEIVED Text windowsLatestVersion, androidLatestVersion, iosLatestVersion;
    // What the server knows of this device.
    RECEIVED Text pushToken, advertisingId;
    RECEIVED bool sendFacebookAuthToken = false;
};
