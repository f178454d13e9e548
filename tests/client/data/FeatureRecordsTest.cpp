// Tests how the records of several features interpret the server's data.

#include "tests/Test.h"

#include "GameClock.h"
#include "data/bonusFleet/BonusFleet.h"
#include "data/cashback/CashBackData.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/friends/PlayerActivity.h"
#include "data/shop/Shop.h"
#include "platform/clock/manual/ManualClock.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"

struct FeatureRecords : testing::Test {
    // The DTO library has to be initialized before a test reads a record, since the "$" of an
    // object selects its type. The server's time starts at 1000.
    FeatureRecords()
    {
        OrvixDtoLibrary_Shared::init();
        GameClock::init(1000);
    }
    // The instance is static, so it would otherwise remain for tests that expect none.
    ~FeatureRecords() override { GameClock::instance = nullptr; }

    // Takes the path of a server answer: the text becomes a JSON object, the repository creates
    // the record and the result is cast to the expected type.
    template <class T> static Ref<T> read(Text json)
    {
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json)));
    }

    // Members are initialized before the constructor's body runs, so the manual clock is installed
    // by the time GameClock starts.
    Ref<ManualClock> clock = ManualClock::install();
};

TEST_F(FeatureRecords, ContentOfAnUnknownKindIsLeftOutAndTheRestIsRead)
{
    // Of the five entries the first three are left out: an unknown kind, a popup whose one event
    // is unknown and an entry without content. The other two move up to the indexes 0 and 1.
    auto assets = make<List<Ref<DynamicAsset>>>();
    auto answer = JSONObject::fromString(R"({"assets": [
        {"$": "406", "assetType": "Hologram"},
        {"$": "410", "events": ["Eclipse"]},
        {"$": "415"},
        {"$": "418", "assetType": "HappyHour", "durationInSecs": 90.7, "endsOn": 5, "extraData": null},
        {"$": "410", "scheduling": "Daily", "events": ["BackToLobby"]}]})");
    answer->fromRPCArray("assets", assets);
    ASSERT_EQ(assets->size(), 2);
    // Fractions of a second are cut off, and a null text is read as an empty one.
    EXPECT_EQ(as<HappyHourDynamicAsset>(assets[0])->durationInSeconds, 90);
    EXPECT_EQ(assets[0]->expirationDate, 5);
    EXPECT_EQ(assets[0]->extraData, "");
    EXPECT_TRUE(as<ApplicationPopupDynamicAsset>(assets[1])->containsEvent(ApplicationPopupEvent::BackToLobby));
}

TEST_F(FeatureRecords, TheShopListsEachProductOfAStoreOnce)
{
    auto shop = read<Shop>(R"({"$": "336", "productOffers": [
        {"$": "334", "id": 1, "paymentType": "Purchase", "currencyId": -1, "googlePlayProductId": "a", "appStoreProductId": "A"},
        {"$": "334", "id": 2, "paymentType": "Purchase", "currencyId": -1, "googlePlayProductId": "a", "appStoreProductId": "A"},
        {"$": "334", "id": 3, "paymentType": "Purchase", "googlePlayProductId": "b", "appStoreProductId": "B"},
        {"$": "334", "id": 6, "paymentType": "Purchase", "currencyId": -1, "windowsStoreProductId": "W"},
        {"$": "334", "id": 4, "paymentType": "VideoAd", "currencyId": -1, "googlePlayProductId": "c"}]})");
    // Offers 1 and 2 share a product, which is listed once. Offer 3 has no currencyId of -1 and is
    // missing here, while the Apple list below does include its "B". The video ad is no purchase,
    // so "c" appears nowhere.
    EXPECT_EQ(shop->getAndroidProductIds()->toString(), "a");
    EXPECT_EQ(shop->getAppleProductIds()->toString(), "A,B");
    EXPECT_EQ(shop->getWindowsProductIds()->toString(), "W");
    // Two offers carry this id, and the first one is returned.
    EXPECT_EQ(shop->getProductOfferByStoreProductId("A")->id, 1);

    auto known = shop->getProductOffer(3);
    shop->addProductOffers(
        read<Shop>(R"({"$": "336", "productOffers": [{"$": "334", "id": 3}, {"$": "334", "id": 5}]})")->productOffers);
    // An offer whose id is already present is not replaced, so references to it stay valid. Just
    // offer 5 is new: 5 + 1 = 6.
    EXPECT_EQ(shop->getProductOffer(3), known);
    EXPECT_EQ(shop->productOffers->size(), 6);
}

TEST_F(FeatureRecords, CashBackUsesATestersDateAndShipsDoNot)
{
    auto period = read<CashBackDefinition>(R"({"$": "DbDb", "enabled": true, "startTime": 5000, "endTime": 6000})");
    auto ship = read<BonusShip>(R"({"$": "B06c", "earliestTimeToClaim": 2000})");
    EXPECT_FALSE(period->isActive());
    // Sets a second time beside the server's. The period now sees 5000, its first active moment,
    // while the ship still sees 1000 and has to wait until 2000.
    GameClock::instance->initAlternateNow(5000);
    EXPECT_TRUE(period->isActive());
    EXPECT_FALSE(ship->canClaimNow());
    // Both times move on together. The alternate one reaches 6000, where the period is over
    // because its end is excluded; the server's reaches 2000, from which the ship can be claimed.
    clock->advance(1000);
    EXPECT_FALSE(period->isActive());
    EXPECT_TRUE(ship->canClaimNow());
}

TEST_F(FeatureRecords, AShipsChargeIsShownInItsLargestUnit)
{
    // What remains below the largest unit is dropped: 90'000'000 ms are 25 hours and read "1day".
    // Less than a minute gives 0, which takes the plural.
    for (auto [milliseconds, told] : {std::pair{90'000'000, "1day"}, {172'800'000, "2days"}, {5'400'000, "1hour"},
             {60'000, "1minute"}, {59'999, "0minutes"}}) {
        auto level = make<BonusShipLevel>();
        level->chargeDuration = milliseconds;
        EXPECT_EQ(level->chargeDurationDisplay(), told);
    }
}

TEST_F(FeatureRecords, APlayersBadgeShowsTheMostImportantActivity)
{
    // Roulette comes before baccarat, and a big win before merely playing a slot. Video poker has
    // no badge of its own here and falls back to the general one.
    for (auto [doing, badge] : {std::pair{R"("playingBaccarat": true, "playingRoulette": true)", "#PlayingRoulette"},
             {R"("lastPlayingSlotRoomId": 3, "lastBigWinSlotRoomId": 4)", "#SlotBigWin"},
             {R"("playingVideoPoker": true)", "#OnlinePlayer"}})
        EXPECT_EQ(read<PlayerActivity>(Text(R"({"$": "Rm5S", )") + doing + "}")->getBadgeLabel(), badge);
}

TEST_F(FeatureRecords, AMiniGameNamesItsPackageOnlyIfItHasOne)
{
    // An empty URL adds no package, and an unknown view type is read as none instead of failing
    // the whole record.
    auto game = read<MiniGameData>(R"({"$": "eH2r", "pakUrl": "", "featureViewType": "Hologram"})");
    EXPECT_TRUE(game->pakUrls()->isEmpty());
    EXPECT_FALSE(game->featureViewType);
    EXPECT_FALSE(game->postMiniGameProductOffers);
    // A missing amount is an error at the moment it is asked for, so it can't be mistaken for a
    // win of 0.
    EXPECT_THROW(game->winAmount(), Error);
    EXPECT_EQ(read<MiniGameData>(R"({"$": "300014", "pakUrl": "club", "winAmount": 5})")->winAmount(), 5);
}
