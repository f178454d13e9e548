// Tests videos that pay coins, adverts between the screens, and the events that are reported to advertisers.

#include "tests/journeys/PhoneJourney.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/sound/GameSoundMixer.h"
#include "common/tasks/ITask.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "platform/extensions/Adverts.h"
#include "pm/adverts/RewardedVideoAppearancePm.h"
#include "sample/server/handlers/Scheduled.h"
#include "services/adverts/AdvertsService.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

// An advert without a network behind it. Loading does nothing, so it stays unloaded until a test
// dispatches loaded or failed. Showing only notes the call and reports opened. Reward and closing
// also come from the test, which can therefore choose their order, repeat them or send them late.
class HandAdvert : public Advert {
    CLASS()
public:
    void load() override {}
    void show() override
    {
        isShown = true;
        opened->dispatch();
    }
    void dispose() override { isGivenBack = true; }
    bool isShown = false, isGivenBack = false;
};

// Keeps each requested advert in the order of the requests, so at(n) is the advert of request n +
// 1 and back() is the latest one. The sizes of the lists tell how often the game has asked for an
// advert.
class HandAdverts : public SingleAdverts {
    CLASS()
public:
    bool isSupported() override { return true; }
    void startPlatform(Text, Text) override { ++starts; }
    // The test keeps the same object that the game receives, so a signal dispatched on it later
    // reaches the game's listeners.
    Ref<Advert> createVideo(Text) override { return videos.emplace_back(make<HandAdvert>()); }
    Ref<Advert> createInterstitial(Text) override { return interstitials.emplace_back(make<HandAdvert>()); }

    int starts = 0;
    std::vector<Ref<HandAdvert>> videos, interstitials;
};

// In contrast to HandAdvert, the signals for videos belong to the network itself and not to one
// advert. A late reward therefore carries no sign of the video it was meant for.
class HandAdvertNetwork : public AdvertNetwork {
    CLASS()
public:
    bool isSupported() override { return true; }
    void showVideo() override { videoOpened->dispatch(nullptr); }
    bool isInterstitialReady() override { return true; }
    void showInterstitial(Text name) override { placement = name; }
    Text placement;
};

class HandAttribution : public InstallAttribution {
    CLASS()
public:
    // Strings all events together with a space after each, so that a single comparison can check
    // their content, their order and that there are no others.
    void logEvent(Text name, Text values) override { events += name + values + " "; }
    Text events = "";
};

constexpr auto kClaim = "adRewardFacade.claimAdReward", kReport = "adRewardFacade.reportInterstitialActivity";

// The fake adverts and attribution are installed while the fixture is being constructed, so they
// are in place before a test calls start().
struct AdvertsJourney : PhoneJourney {
    static bool isGameHeard() { return GameSoundMixer::instance()->currentState() == GameSoundsState::Play; }
    static void failAt(std::initializer_list<const char*> hooks)
    {
        for (auto* hook : hooks)
            ScriptingUtils::registerAspect(hook, [] { throw Error("no luck"); });
    }
    // The entry may not exist before the first payment, which counts as 0.
    int videosPaid() { return game.player["videos"].value("paid", 0); }

    void askForVideo()
    {
        // When the tab is already in sight, the shop is still open from an earlier request, and
        // closing the popups would only close it.
        if (!sees("tab1Button")) {
            closePopups();
            tap("shopButton");
            tap("tab1Button");
        }
        tap("tab2_offer0/buyButton");
        wait(100);
    }
    // Waits for the payment of one more video, then clears the popups away. Call it once for each
    // paid video, because _collected remembers how many have been dealt with.
    void collect()
    {
        // The server's count and the client's log must agree, so the coins have been paid and the
        // client has also processed them. After one collected video, the next call needs a count
        // of 2 and can't be satisfied by the first payment.
        waitUntil("the claim", [&] { return logged("Purchase Success") == videosPaid() && videosPaid() > _collected; });
        ++_collected;
        wait(1500);
        EXPECT_FALSE(sees("vipPointsLabel"));
        closePopups();
        waitUntilAtRest();
    }
    // Adds to the server's lobby data, so the tests call this after start() but before they wait
    // for the lobby.
    void scheduleInterstitial(const char* event)
    {
        game.player["lobby"]["scheduled"].push_back(
            sample::scheduled("415", 4402, "Interstitial", "none", {{"event", event}}));
    }

    Ref<HandAdverts> adverts = install<HandAdverts>();
    Ref<HandAttribution> attribution = install<HandAttribution>();

private:
    int _collected = 0;
};

// Takes four videos through one journey. A new advert is requested after each one ends, hence the
// indices 0 to 3.
TEST_F(AdvertsJourney, OnlyACompleteVideoPaysAndTheSoundAlwaysReturns)
{
    start("videos");
    waitForLobby();
    auto video = adverts->videos.at(0);
    turn([&] { video->loaded->dispatch(); });

    // The player skips a video, and its reward arrives late.
    askForVideo();
    EXPECT_TRUE(video->isShown);
    EXPECT_FALSE(isGameHeard());
    turn([&] { video->closed->dispatch(); });
    // By now the video counts as skipped, so this reward must not lead to a claim. The check for 0
    // claims further down covers this video and the broken one.
    turn([&] { video->rewarded->dispatch(); });
    EXPECT_TRUE(isGameHeard());
    wait(1500);
    picture("coins for a video");

    // The next video is still loading when the player wants to see it, and then breaks off.
    askForVideo();
    // at() throws if the game hasn't requested a replacement for the first video.
    video = adverts->videos.at(1);
    EXPECT_FALSE(video->isShown);
    // The player is still waiting, so loading is enough to start the video. The silent game in the
    // next check is the sign of it.
    turn([&] { video->loaded->dispatch(); });
    EXPECT_FALSE(isGameHeard());
    turn([&] { video->failed->dispatch("the line broke"); });
    EXPECT_TRUE(isGameHeard());
    waitFor("'no video");
    wait(600);
    picture("no video");
    tap("okButton");
    wait(1500);
    EXPECT_EQ(server.timesAsked(kClaim), 0);

    // The player watches a video to its end. The advertising network sends all its signals twice, and the game's server
    // learns of the video late.
    game.player["videos"]["unheardOf"] = 2;
    video = adverts->videos.at(2);
    turn([&] { video->loaded->dispatch(); });
    askForVideo();
    // The second round reaches an advert that has already been rewarded and closed. It must start
    // neither another claim nor another payment.
    for (int i = 0; i < 2; ++i)
        turn([&] { video->rewarded->dispatch(), video->closed->dispatch(); });
    EXPECT_TRUE(isGameHeard());
    collect();
    EXPECT_EQ(videosPaid(), 1);
    // The server doesn't know of the video for the first 2 claims and pays at the third, which
    // makes 1 + 2 = 3. A claim caused by the doubled signals would raise this number. Only the
    // third is marked as the last try.
    ASSERT_EQ(sent(kClaim).size(), 3u);
    EXPECT_EQ(sent(kClaim)[1]["lastTry"], false);
    EXPECT_EQ(sent(kClaim)[2]["lastTry"], true);

    // The next video has only been loaded when nobody waits for it any longer.
    askForVideo();
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    video = adverts->videos.at(3);
    // The restart has ended the player's request, so this advert must stay unshown although it was
    // asked for before.
    turn([&] { video->loaded->dispatch(); });
    EXPECT_FALSE(video->isShown);
    waitForLobby();
    EXPECT_TRUE(isGameHeard());
}

// Tries three ways in which a claim can go wrong. Each time the restarted game has to obtain the
// reward without another video.
TEST_F(AdvertsJourney, AVideoIsPaidThoughARestartInterruptsTheClaim)
{
    start("videos");
    waitForLobby();
    for (auto* how : {"refused", "never", "lost"}) {
        SCOPED_TRACE(how);
        // The types differ on purpose: comparing two plain character pointers would compare
        // addresses and not the text.
        if (how == std::string("refused"))
            game.player["videos"]["unheardOf"] = 1;
        else
            server.behave({{"what", kClaim}, {"how", how}});
        // The counts grow from round to round, so each round compares with its own starting
        // values.
        int claims = server.timesAsked(kClaim), paid = videosPaid();
        auto video = adverts->videos.back();
        turn([&] { video->loaded->dispatch(); });
        askForVideo();
        turn([&] { video->rewarded->dispatch(), video->closed->dispatch(); });
        // The claim must have reached the server before the restart, or else the interruption
        // would come too early to test anything.
        waitUntil("the claim", [&] { return server.timesAsked(kClaim) > claims; });
        wait(500);
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
        waitForLobby();
        waitUntil("the reward", [&] { return videosPaid() == paid + 1; });
        closePopups();
        waitUntilAtRest();
        // Checked once more after everything has come to rest, because a second payment could
        // follow the first.
        EXPECT_EQ(videosPaid(), paid + 1);
    }
}

TEST_F(AdvertsJourney, AVideoIsPaidAndReportedThoughItsRewardRestartsTheGame)
{
    start("videos");
    waitForLobby();
    auto video = adverts->videos.back();
    turn([&] { video->loaded->dispatch(); });
    askForVideo();
    // Added only once, since a listener that stayed could restart the game at a further payment as
    // well.
    GameSignals::instance->paymentSuccess->addOnce([] { ApplicationRestartHelper::requestRestart("test"); });
    turn([&] { video->rewarded->dispatch(), video->closed->dispatch(); });
    waitUntil("the reward", [&] { return videosPaid() == 1; });
    wait(3000);
    waitForLobby();
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(videosPaid(), 1);
}

TEST_F(AdvertsJourney, TheEmulatorHasAsManyVideosAsTheServerAllows)
{
    device = kPhone;
    start("videos");
    for (int i = 0; i < 3; ++i) {
        askForVideo();
        collect();
    }
    tap("shopButton");
    tap("tab1Button");
    // Wait for the offer itself first. Otherwise the next check would also succeed while the tab
    // is still empty.
    waitFor("tab2_offer0/priceLabel");
    EXPECT_FALSE(sees("video"));
    EXPECT_EQ(videosPaid(), 3);
    // The installed fake was never asked for a video, so the emulator's videos come from
    // elsewhere.
    EXPECT_TRUE(adverts->videos.empty());
}

TEST_F(AdvertsJourney, AnAdvertNetworkWithoutAdvertsIsAskedAgainLater)
{
    start();
    waitForLobby();
    ASSERT_EQ(adverts->videos.size(), 1u);
    turn([&] { adverts->videos[0]->failed->dispatch("no fill"); });
    // Pins the pause before the next request between two limits: nothing after 29 seconds, a
    // second request by 29 + 4 = 33 seconds. The interstitial hasn't failed, so it isn't requested
    // again.
    wait(29'000);
    EXPECT_EQ(adverts->videos.size(), 1u);
    wait(4000);
    EXPECT_EQ(adverts->videos.size(), 2u);
    EXPECT_EQ(adverts->interstitials.size(), 1u);

    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    // A restart of the game doesn't start the advert platform a second time. It does give back the
    // pending video and request a new one, so the third video is the only one in use.
    EXPECT_EQ(adverts->starts, 1);
    EXPECT_EQ(adverts->videos.size(), 3u);
    EXPECT_TRUE(adverts->videos[1]->isGivenBack);
    EXPECT_FALSE(adverts->videos[2]->isGivenBack);
}

TEST_F(AdvertsJourney, AVideoIsPaidEvenIfListenersFail)
{
    allowError("no luck");
    start("videos");
    waitForLobby();
    failAt({"GameSoundMixer.change"});
    turn([] {
        // These listeners throw in the middle of a dispatch, on the way to the claim. The reward
        // must arrive all the same.
        RewardedVideoAppearancePm::instance->availabilityChanged->add([] { throw Error("no luck"); });
        GameSignals::instance->paymentProcessing->add([] { throw Error("no luck"); });
    });
    auto watch = [&] {
        // Looks up the latest advert at each call, because the second video is a different object.
        auto video = adverts->videos.back();
        turn([&] { video->loaded->dispatch(); });
        askForVideo();
        turn([&] { video->rewarded->dispatch(), video->closed->dispatch(); });
    };
    watch();
    collect();

    // The server has paid the coins, but answers with an error.
    allowError("RPC"), allowError("get the reward"), allowError("Payment Error");
    // collect() doesn't fit here, since it waits for a logged success. It is enough that the
    // popups can be closed and the game comes to rest.
    server.behave({{"what", kClaim}, {"how", "error"}});
    game.pay(20'000);
    watch();
    wait(1500);
    closePopups();
    waitUntilAtRest();
}

TEST_F(AdvertsJourney, FailingExtensionsDoNotPreventTheStart)
{
    allowError("no luck"), allowError("client_error");
    start();
    game.player["login"]["isClientLoggingEnabled"] = true;
    scheduleInterstitial("LoginToRoom");
    // The hooks must be set before the lobby is awaited, because they are meant to strike during
    // the start.
    failAt({"MobilePushNotificationsService.init.start", "MobileDeviceService.init", "MobileAppleService.init",
        "MobileAppsFlyerService.init", "MobileAdvertsService.setup", "MobileAdvertsService.getLoadedInterstitial",
        "RealTimeLogger.start", "ModulesInitTask.checkDisableReason", "ModulesInitTask.onLoadComplete.after",
        "FileVersionManager.hasFileVersion", "RaraPakAvailabilityTask.ctor"});
    waitForLobby();
    // Exactly one login shows that the failures haven't made the game begin its login again.
    EXPECT_EQ(server.timesAsked("mobileLobbyFacade.loginToApplication"), 1);

    bool isGreeted = false;
    // Enters the room in separate steps, because the listener can only be added once the room
    // manager exists and must be there before the entering tasks are completed.
    requestRoom("VezirUV");
    waitUntil("the room", [] { return SlotRoomManager::isActive(); });
    turn([&] {
        SlotRoomManager::instance->signals()->roomEnterTasksCompleted()->add(clock, [&] { isGreeted = true; });
    });
    waitForRoom();
    EXPECT_TRUE(isGreeted);
}

TEST_F(AdvertsJourney, EachChanceForAnInterstitialIsReportedWhereTheServerWantsOne)
{
    start();
    scheduleInterstitial("BackToLobby");
    // 600 minutes are ten hours. The absence of a little over one hour later in this test stays
    // well below that.
    game.player["systemParams"]["client.restart.minimum_deactivation_minutes"] = "600";
    enter("VezirUV");
    leave();
    waitUntil("a report", [&] { return sent(kReport).size() == 1; });
    // Nothing has been loaded yet, but the missed chance is reported too, as neither available nor
    // shown.
    EXPECT_EQ(sent(kReport)[0], sample::wire("njz6", {{"adSource", "AdMob"}, {"available", false}, {"shown", false}}));

    auto advert = adverts->interstitials.at(0);
    turn([&] { advert->loaded->dispatch(); });
    enter("VezirUV");
    // Only the return to the lobby is scheduled, so entering a room must not show the advert, even
    // though it is ready.
    EXPECT_FALSE(advert->isShown);
    leave();
    waitUntil("the advert", [&] { return advert->isShown; });
    // Stay away for so long that the loaded advert expires.
    useAnotherApp(sample::kHour + 2000);
    wait(2000);
    turn([&] { advert->closed->dispatch(); });
    wait(1500);
    EXPECT_EQ(sent(kReport).at(1)["shown"], true);
    EXPECT_TRUE(attribution->events.contains("af_interstitial_watched{}"));
    // The advert has both expired and been closed, but it is replaced just once.
    EXPECT_EQ(adverts->interstitials.size(), 2u);
}

TEST_F(AdvertsJourney, TheSecondNetworkWorksWithoutTheFirst)
{
    auto network = install<HandAdvertNetwork>();
    start("videos");
    scheduleInterstitial("CollectPeriodicBonus");
    waitForLobby();
    turn([] {
        // Takes the first network away before the second is initialised, so that videos can only
        // come from the second.
        AdvertsService::instance = nullptr;
        ExternalAdsService::instance->initIronSource();
    });
    // Only the lower-case text counts as available. After this one the player gets a message to
    // confirm instead of a video.
    turn([&] { network->videoAvailabilityChanged->dispatch("TRUE"); });
    askForVideo();
    tap("okButton");
    turn([&] { network->videoAvailabilityChanged->dispatch("true"); });

    // If a reward arrives after the end of its video, it is ignored, and doesn't count for the next video either.
    askForVideo();
    turn([&] { network->videoClosed->dispatch(nullptr), network->videoRewarded->dispatch("rubbish"); });
    askForVideo();
    expectError("Error code: 509");
    turn([&] { network->videoFailed->dispatch(R"({"error_code": 509})"); });
    EXPECT_TRUE(isGameHeard());
    // The end follows a failure here, and must not count as a watched video. The next check covers
    // this video and the one with the late reward.
    turn([&] { network->videoClosed->dispatch(nullptr); });
    wait(200);
    EXPECT_EQ(server.timesAsked(kClaim), 0);

    askForVideo();
    turn([&] { network->videoRewarded->dispatch(nullptr), network->videoClosed->dispatch(nullptr); });
    collect();
    EXPECT_EQ(videosPaid(), 1);

    turn([] {
        ExternalAdsService::instance->getShowInterstitialTask(InterstitialEvent::CollectPeriodicBonus)->execute();
    });
    wait(400);
    // The placement is the name of the event with "Interstitial" appended.
    EXPECT_EQ(network->placement, "CollectPeriodicBonusInterstitial");
    expectError("onInterstitialShowFailed"), expectError("no luck");
    // Makes the handler of the failure fail itself. The report must still be sent, with an advert
    // that was available but not shown.
    failAt({"MobileSupersonicService.onInterstitialShowFailed"});
    turn([&] { network->interstitialFailed->dispatch(nullptr); });
    wait(200);
    EXPECT_EQ(
        sent(kReport).at(0), sample::wire("njz6", {{"adSource", "Supersonic"}, {"available", true}, {"shown", false}}));
}

TEST_F(AdvertsJourney, InstallationDataAreExchangedOnce)
{
    start();
    game.player["login"]["properties"] = {{"AppsFlyerConversationDataMissing", "true"}};
    game.player["promisedCoins"] = 5000;
    double score = game.player["user"]["score"];
    waitForLobby();
    // Both values arrive twice, but the server may be told of each only once.
    for (int i = 0; i < 2; ++i) {
        turn([] { AdvertisingId::the().received->dispatch("ad-17"); });
        turn([&] { attribution->conversionDataReceived->dispatch("campaign"); });
    }
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked("userFacade.updateAdvertisingId"), 1);
    EXPECT_EQ(server.timesAsked("appsFlyerFacade.processAppsFlyerConversationData"), 1);
    EXPECT_FALSE(game.player.contains("promisedCoins"));

    turn([] {
        GameSignals::instance->leveledUp->dispatch(15);
        // The amount exceeds 32 bits and has a fraction. The expected event contains it as a whole
        // number without an exponent.
        AppsFlyerService::instance->sendCoinsSpentEvent(5e12 + 0.5);
    });
    // Compares the whole record, so an additional, missing or misplaced event fails too. Reaching
    // a level produces two events.
    EXPECT_EQ(attribution->events,
        Text(R"(af_login{} af_reached_level_15{"af_level":15} af_level_achieved{"af_score":)") + score
            + R"(,"af_level":15} af_coins_spent{"af_amount":5000000000000} )");

    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    // The second login carries the id itself, so no separate update follows.
    EXPECT_EQ(sent("mobileLobbyFacade.loginToApplication").at(1)["advertisingId"], "ad-17");
    EXPECT_EQ(server.timesAsked("userFacade.updateAdvertisingId"), 1);
}

TEST(ConversionData, ContainsTheIdAndNameOfARoom)
{
    auto data = [](Text text) { return make<AppsFlyerConversationData>(true, text); };
    // Upper case and spaces around the number don't matter. An empty value gives 0, while a
    // missing closing # or a missing field gives -1.
    for (auto [text, id] : {std::pair{"a#RoomID= 123 #b", 123.}, {"#roomid=#", 0}, {"#roomid=12", -1}, {"", -1}})
        EXPECT_EQ(data(text)->getRoomIdFromData(), id) << text;
    // NaN isn't equal to anything, itself included, so EXPECT_EQ can't be used.
    EXPECT_TRUE(std::isnan(data("#roomid=abc#")->getRoomIdFromData()));
    // The first letter takes two bytes in UTF-8, so this also checks that the name is cut out at
    // the right position after such a letter.
    EXPECT_EQ(data("é#ROOMNAME=Fish#")->getRoomNameFromData(), "Fish");
    EXPECT_TRUE(data(nullptr)->getRoomNameFromData().isNull());
}

#include "tests/journeys/AdvertsJourneyTest.classes.h"
