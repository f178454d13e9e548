// Tests what the modules do besides their features: they report events, copy installed modules, and read additional
// data in the server's answers.

#include "tests/client/pm/ModelFixture.h"

#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"
#include "modules/ModuleAppendices.h"
#include "modules/versionScripts/Reporters.h"
#include "pm/scripts/ModulesInitTask.h"
#include "rpc/OrvixRPC.h"
#include "ui/application/ApplicationBundledModules.h"

namespace {
struct ModuleHelpers : Models {
    // Returns the fields of the last reported event that aren't null.
    Json lastEvent()
    {
        // The "$" key is left out along with the nulls, so the expected objects in the tests need
        // not list it.
        Json event = Json::object(), whole = sent("logEvent");
        for (auto& [key, value] : whole.items())
            if (!value.is_null() && key != "$")
                event[key] = value;
        return event;
    }
};
} // namespace

// Logs one activity of asset 40 that was only seen and one that was paid for, and compares the
// whole event both times, so a surplus field fails the test just like a missing one.
TEST_F(ModuleHelpers, OffersAndPurchasesAreReportedForAnalysis)
{
    auto offer = [](int id, double price, double coins) {
        return wire("334",
            {{"id", id}, {"price", price}, {"appStorePrice", price}, {"coinsRewardValue", coins},
                {"coinsRewardType", "BaseCoins"}, {"currencyId", -1}, {"paymentType", "Purchase"}});
    };
    // The 3e9 coins of offer 2 are more than a 32-bit integer holds, so a narrowing anywhere on
    // the way to the event would show up below.
    answer["newShop"] = wire("336", {{"productOffers", {offer(1, 0.99, 1000), offer(2, 5, 3e9)}}});
    answer["dynamicAssets"] = Json::array({wire("406", {{"id", 40}, {"name", "Spring"}, {"assetType", "SalePopup"}})});
    logIn();
    AssetEventsReporter::install();

    auto activity = make<ApplicationAssetActivityLogRequest>();
    activity->activityType = ApplicationAssetActivityType::UserSaw;
    activity->assetId = 40;
    // No offer in the shop has the id 77, and the event carries no offer fields for it.
    activity->productOfferIds = make<List<double>>(std::initializer_list<double>{77});
    ApplicationAssetActivityPm::instance->logActivity(activity);
    EXPECT_EQ(lastEvent(), (Json{{"eventName", "asset_saw"}, {"userId", 7}, {"number1", 40}, {"string2", "Spring"}}));

    // With no activity type, the chosen offer and the payment make this a purchase. The unknown 77
    // stands between two known offers to show that it is skipped and the order of the others kept.
    activity->activityType = nullptr;
    activity->productOfferIds = make<List<double>>(std::initializer_list<double>{2, 77, 1});
    activity->chosenProductOfferId = 2;
    activity->paymentId = 5e9;
    ApplicationAssetActivityPm::instance->logActivity(activity);
    // The strings 4 to 6 list ids, prices and coins in the same order, offer 2 first. Both coin
    // amounts are 1.5 times those of the offers: 3e9 becomes 4.5e9 and 1000 becomes 1500. The
    // numbers 2 to 4 repeat these values for the chosen offer alone.
    EXPECT_EQ(lastEvent(),
        (Json{{"eventName", "asset_purchased"}, {"userId", 7}, {"number1", 40}, {"string2", "Spring"},
            {"string4", "2,1"}, {"string5", "5,0.99"}, {"string6", "4500000000,1500"}, {"string8", "$"}, {"number2", 2},
            {"number3", 5}, {"number4", 4.5e9}, {"coins", 4.5e9}, {"number5", 5e9}, {"number6", 0}, {"number7", 0},
            {"number8", 1}}));
}

TEST_F(ModuleHelpers, TimeoutsAreReportedExceptThoseOfReports)
{
    logIn();
    RpcTimeoutsReporter::install();
    make<OrvixRPC>("userFacade", "slow")->setAttemptTimeouts({1000, 1000})->ignoreErrors()->call();
    for (int attempt : {1, 2}) {
        // One step more than the limit of 1000 ends exactly one attempt, so the event must be read
        // before the next step. Attempts are counted from 1.
        clock->advance(1001);
        Json event = lastEvent();
        EXPECT_EQ(event["eventName"], "rpc_request_timeout");
        EXPECT_EQ(event["string1"], "userFacade.slow");
        EXPECT_EQ(event["number1"], attempt);
        EXPECT_EQ(event["userId"], 7);
    }
    // This gives the report calls time to reach limits of their own. If those were reported too, a
    // logEvent call would name the facade that is searched for below.
    for (int second = 0; second < 300; ++second)
        clock->advance(1000);
    for (auto& call : callsOf("logEvent"))
        EXPECT_FALSE(call->fields->get("OrvixRPC_param").contains("redshiftEventFacade"));
}

TEST_F(ModuleHelpers, AModuleThatIsInstalledIsCopiedOnceAndWhole)
{
    auto installed = folder->resolve("application/assets/bundled/modules");
    // Only the first name has both a version and the extension. The other two must not be counted
    // as modules.
    for (auto* name : {"app_module_1.2.3.starpak", "module.starpak", "module_1"})
        installed->resolve(name)->write(make<Bytes>("first"));
    // This module can't be copied, because it is a link to a missing file.
    std::filesystem::create_symlink("nowhere", installed->resolve("broken_1.starpak")->nativePath().str());
    auto copies = folder->resolve("storage/bundled_modules");

    // The second start finds the copy made by the first one. The installed file says "second" by
    // then, but the copy must still read "first".
    for (int start = 0; start < 2; ++start) {
        auto modules = make<ApplicationBundledModules>()->getBundledModules();
        ASSERT_EQ(modules->size(), 1);
        Text path = ModulesInitTask::findBundledModuleWithNameAndVersion(modules, "app_module", "1.2.3");
        EXPECT_EQ(path, copies->resolve("app_module_1.2.3.starpak")->nativePath());
        EXPECT_EQ(make<File>(path)->readText(), "first");
        // A version has to match as a whole, so the beginning of "1.2.3" finds nothing.
        EXPECT_FALSE(ModulesInitTask::findBundledModuleWithNameAndVersion(modules, "app_module", "1.2"));
        // The failed copy leaves no file behind and doesn't keep the good module from being
        // copied.
        EXPECT_FALSE(copies->resolve("broken_1.starpak")->exists());
        installed->resolve("app_module_1.2.3.starpak")->write(make<Bytes>("second"));
    }
}

TEST_F(ModuleHelpers, AdditionalDataOfAnAnswerAreInItsAppendix)
{
    ModuleAppendices::install();
    answer["appLoginClubData"] = wire("pGv5", {{"lastGiftAskingTime", 1.6e12}});
    answer["stickerAlbums"] = {wire("9y1H"), wire("unknown")};
    auto response = read<ApplicationLoginResponse>(answer);
    EXPECT_EQ(response->getAppendixValue("lastGiftAskingTime"), Value(1.6e12));
    // The entry of an unknown type is dropped from the list, and the one beside it stays.
    EXPECT_EQ(valuesIn(response->getAppendixValue("stickerAlbums"))->size(), 1);
    // The key exists although its value is null, so containsKey can't tell whether the server sent
    // the data.
    EXPECT_TRUE(response->appendix()->containsKey("puzzleSale"));
    EXPECT_TRUE(response->getAppendixValue("puzzleSale").isNull());
}

TEST_F(ModuleHelpers, AnUnreadableAppendixOnlyDisablesItsFeature)
{
    ModuleAppendices::install();
    // This map has a key without a value, so it can't be read.
    const Json unreadable = wire("uFrg", {{"keys", Json::array({"a"})}, {"values", Json::array()}});
    // The same broken object is used as a list entry here and as a single field below, next to a
    // sticker album that can be read.
    answer["buddyTeams"] = Json::array({unreadable});
    answer["appLoginClubData"] = unreadable;
    answer["stickerAlbums"] = Json::array({wire("9y1H")});
    auto response = read<ApplicationLoginResponse>(answer);
    ASSERT_TRUE(response);
    EXPECT_TRUE(response->getAppendixValue("buddyTeams").isNull());
    EXPECT_EQ(valuesIn(response->getAppendixValue("stickerAlbums"))->size(), 1);

    // The brand is changed only now because the checks above need an edition that accepts this
    // answer. The same answer now gives no response at all.
    Brand::init(Brand::Mirtaz);
    EXPECT_FALSE(read<ApplicationLoginResponse>(answer)) << "this edition can't be played without a team";
}
