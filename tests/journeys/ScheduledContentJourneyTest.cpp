// Tests content that the server schedules: where its buttons lead, what it reports, and what happens if it is broken.

#include "tests/journeys/Journey.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "pm/DynamicAssetsPm.h"
#include "sample/server/handlers/Scheduled.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

#include <gmock/gmock.h>

using sample::Json;

struct ScheduledContentJourney : Journey {
    static constexpr int kNews = 2904, kShop = 2901;

    // Looks the asset up by its id on each call, so no test holds on to an older object.
    static Ref<DynamicAsset> asset(double id) { return DynamicAssetsPm::instance->getDynamicAssetById(id); }
    // A reference into the server's data: what a test appends here is scheduled for the player.
    Json& scheduled() { return game.player["lobby"]["scheduled"]; }
    void turnPage()
    {
        waitFor("page0");
        tap("nextButton");
        // Ends only when the first page has gone, so that later taps can't hit a page that is
        // still moving away.
        waitUntilGone("page0");
    }
    void openNews()
    {
        // Shows the popup directly, without waiting for the moment at which the schedule would
        // bring it up.
        turn([] { make<DynamicAssetPopup>(asset(kNews))->show(); });
        turnPage();
    }
    // Runs the action on each decorator before it does its work, so a test can still change the
    // component that it is about to fill.
    void beforeDecorating(std::function<void(DynamicAssetDecorator&)> act)
    {
        ScriptingUtils::subscribe("DynamicAssetDecorator.decorate.before",
            {clock, [act](Value point) { act(*point.as<AspectJoinPoint>()->data().as<DynamicAssetDecorator>()); }});
    }
};

TEST_F(ScheduledContentJourney, ScheduledContentPaysBonusesAndLeadsToContests)
{
    start("news");
    game.enterScene("ace-tournament");
    game.player["bonuses"]["giftDue"] = 0;
    turnPage();
    wait(1000);
    picture("scheduled content with a gift");
    EXPECT_TRUE(sees("page1/vipLevelLogo"));
    EXPECT_FALSE(sees("scheduledBonus1")) << "the asset names only one";
    turn([] { EXPECT_EQ(asset(kNews)->createRaraClip("Popup")->y(), -10); });

    double balance = game.balance();
    tap("scheduledBonus0/claimButton");
    // The time until the next gift appears once the claim has gone through.
    waitFor("scheduledBonus0/timeLeftLabel");
    waitUntilAtRest();
    EXPECT_GT(game.balance(), balance);
    // The popup has a balance label of its own, which must follow the server without being opened
    // again.
    waitUntil("the new balance in the popup", [&] { return numberOf("page1/lblBalance") == game.balance(); });

    tap("page1/matchButton");
    waitFor("inviteRandomPlayerButton");
    wait(1000);
    tap("closeButton");
    waitUntilGone("inviteRandomPlayerButton");

    tap("page1/aceTournamentButton");
    waitForRoom();
    EXPECT_TRUE(SlotRoomAceTournamentPm::instance->tournamentDefinition());
    closePopups();
    waitForLobby();

    // The same content is opened in a slot room now. Its button has to leave the room before the
    // lobby can show the panel.
    enter("VezirUV");
    openNews();
    tap("page1/tournamentsLobbyButton");
    waitForLobby();
    waitFor("tournamentsLobbyPanel");
}

TEST_F(ScheduledContentJourney, OnADesktopItsListCanBeMovedWithTheScrollBar)
{
    device = kDesktop;
    start("news");
    turnPage();
    wait(3000);
    // The distance between two neighbouring rows serves as the unit for the check below.
    double top = boundsOf(find("line3")).y, step = boundsOf(find("line4")).y - top;
    drag("line3", {0, -150});
    wait(500);
    // Dragging the list itself must not move it on a desktop; only the scroll bar does.
    EXPECT_EQ(boundsOf(find("line3")).y, top);
    drag("page1/blockTracker", {0, 400});
    wait(1000);
    picture("scheduled content on a desktop");
    // With eight rows and four in sight, the end of the list is four rows further down. So line7
    // stands where line3 was.
    EXPECT_NEAR(boundsOf(find("line7")).y, top, step / 10) << "four of eight rows are in sight";

    tap("page1/tournamentsLobbyButton");
    closePopups();
    waitFor("tournamentsLobbyPanel");
}

TEST_F(ScheduledContentJourney, ABrokenPartDoesNotAffectTheOthers)
{
    start("news");
    allowError("");
    // A copy, because adding to the list may move its elements and leave a reference dangling.
    Json news = scheduled().back();
    int id = 9000;
    for (Json fault : {Json{{"url", "gpu/core/shop/gone.starpak"}}, Json{{"url", "gpu/../../../outside.starpak"}},
             Json{{"url", "gpu/core/application/tournament-sounds.starpak"}}, Json{{"name", "without bounds"}},
             Json{{"assetType", "Hologram"}}, Json{{"scheduling", "Hourly"}}, Json{{"events", {"Sunrise"}}}}) {
        scheduled().push_back(news);
        // The new id comes before the fault is applied, so the seven broken entries have the ids
        // 9001 to 9007. The fourth one, "without bounds", is 9004, which the log must name.
        scheduled().back().update({{"id", ++id}, {"priority", 1.5}});
        scheduled().back().update(fault);
    }
    beforeDecorating([](DynamicAssetDecorator& decorator) {
        // This entry is valid on the server. It breaks only here, when the part that it needs is
        // taken out before decorating.
        if (decorator.dynamicAsset()->name == "without bounds")
            decorator.component()->fish("scrollPaneBounds")->removeFromParent();
    });

    waitUntil("the valid content", [&] {
        // Other popups are dismissed until the valid content appears. Once its first page is
        // visible nothing more is tapped, as the close button would close it too.
        for (auto* way : {"'Not now", "closeButton"})
            if (auto place = sees("page0") ? std::nullopt : placeToTap(way))
                tapAt(*place);
        return canTap("nextButton");
    });
    EXPECT_EQ(logged("Ignoring dynamic asset"), 3);
    EXPECT_GT(logged("of asset id 9004 with name: without bounds"), 0);
    // The path with the parent folders must not have led to a file anywhere below the test's
    // folder.
    for (auto& file : std::filesystem::recursive_directory_iterator(folder))
        EXPECT_THAT(file.path().string(), testing::Not(testing::HasSubstr("outside")));
    waitForLobby();
    enter("VezirUV");
    spin("loss");
}

TEST_F(ScheduledContentJourney, TheGameWorksWithoutContentWhosePackageIsMissing)
{
    // The first round names packages that don't exist, the second one has no address at all.
    for (bool isNamed : {true, false}) {
        start();
        allowError("");
        // Each round begins with a new game, so the ids can be used again.
        int id = 9000;
        for (auto* type :
            {"ApplicationLoader", "ApplicationDynamicAsset", "AppLoginDynamicContent", "ShopButton", "XpPromotion",
                "LobbyBackground", "LobbyDynamicContent", "LobbyDynamicAsset", "LobbyControlPanelButton",
                "LobbyVipButton", "LobbyCasinoButton", "LobbySaleButton", "RoomDynamicAsset", "SlotDynamicContent"})
            scheduled().push_back(sample::scheduled("406", ++id, type, std::string("gone/") + type,
                isNamed ? Json{{"priority", 9}} : Json{{"priority", 9}, {"url", nullptr}}));
        waitForLobby();
        picture("the lobby without its content");
        // The shop and a slot room must still work although their own entries in the list are
        // broken.
        tap("shopButton");
        waitFor("tab1_offer0");
        closePopups();
        enter("VezirUV");
        spin("loss");
        leave();
    }
}

TEST_F(ScheduledContentJourney, TheShopsTabsAreCombinedOnceAndReported)
{
    start();
    waitForLobby();
    std::vector<Json> reports;
    // The existing receiver is replaced, so that the reports end up in the test's list.
    SharedMap::unRegisterInvoke("AssetActivity.log");
    SharedMap::registerInvoke(
        "AssetActivity.log", {clock, [&](Ref<Array> arguments) {
                                  auto report = arguments->valueAt(0).as<ApplicationAssetActivityLogRequest>();
                                  reports.push_back(Json::parse(report->toJSONObject()->asString().str()));
                              }});
    // This session is created before the tabs are combined. Its list of offers must keep its size
    // afterwards.
    auto earlier = asset(kShop)->createPurchaseSession();
    int offers = asset(kShop)->getAllProductOfferIds()->size();
    beforeDecorating([](DynamicAssetDecorator& decorator) {
        decorator.component()->putClientProperty("unify_product_offers_tabs", true);
    });
    // The shop is opened twice, since combining the tabs again would add the offers a second time.
    // The size in the report below would show that.
    for (int i = 0; i < 2; ++i) {
        closePopups();
        tap("shopButton");
        waitFor("tab1_offer0");
    }
    EXPECT_EQ(earlier->productOfferIds->size(), offers);

    // Opening the shop may have produced reports, and the click has to be the first one.
    reports.clear();
    double balance = game.balance();
    tap("tab1_offer2/buyButton");
    tap("claimButton");
    // Stops the test here if a report is missing, before the list is read past its end.
    ASSERT_GE(reports.size(), 2u);
    Json clicked = reports[0], bought = reports[1];
    EXPECT_EQ(clicked["activityType"], "UserClicked");
    // There is no payment yet at the time of the click, only in the second report.
    EXPECT_EQ(clicked["paymentId"], -1);
    EXPECT_EQ(clicked["userBalance"], balance);
    EXPECT_EQ(bought["activityType"], "UserPurchased");
    EXPECT_EQ(bought["paymentId"], 1);
    EXPECT_EQ(bought["chosenProductOfferId"], 2903);
    EXPECT_EQ(bought["chosenProductOfferIndex"], 2);
    EXPECT_EQ(bought["productOfferIds"].size(), size_t(offers));
    // Both reports carry the same session, which ties the purchase to the click that led to it.
    EXPECT_EQ(bought["assetSessionId"], clicked["assetSessionId"]);
    EXPECT_THAT(std::string(bought["assetSessionId"]), testing::MatchesRegex("[0-9]+__[0-9]+_shop/shop_[0-9]+"));
    closePopups();
    waitUntilAtRest();
}
