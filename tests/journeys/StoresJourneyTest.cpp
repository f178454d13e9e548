// Tests purchases in the stores of phones and Windows. The test itself decides when a store answers.

#include "tests/journeys/PhoneJourney.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/OrvixLoom.h"
#include "data/shop/StoreProductsHelper.h"
#include "pm/UserPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "sample/server/handlers/Economy.h"
#include "services/device/NexesManager.h"
#include "services/shop/MobilePaymentTask.h"
#include "services/shop/MobilePaymentsService.h"
#include "services/shop/WindowsPaymentsService.h"

#include <deque>

using sample::Json;

// What the store knows about the player, and the calls that it has got. It survives when the game is killed.
struct StoreAccount {
    struct Paid {
        Text productId, transactionId, payload;
    };
    // Purchases that haven't been consumed yet, and those that still need an approval.
    std::vector<Paid> owned, undecided;
    // Counts the payments and isn't lowered when a purchase is consumed. It also numbers the
    // transactions, from transaction-1 on.
    int charges = 0;
    // Whether the records of paid purchases carry the payload given to buy(), and whether finish()
    // alone makes the store let go of a purchase. beginOn() sets the first for ANDROID and the
    // second for IOS.
    bool keepsPayloads = false, consumesOnFinish = false;

    // The steps that the store still has to take, in their order.
    std::deque<std::pair<std::string, std::function<void()>>> due;
    // How often each of these steps will fail.
    std::map<std::string, int> failures;
    // These stay set until a test resets them, whereas a count in failures is used up by the steps
    // that fail.
    bool cancels = false, defers = false;
    std::vector<std::string> asked;

    // Nothing is answered at once. A step waits here until a test takes it from the front, so the
    // game can be killed or restarted between two steps.
    void later(const std::string& step, std::function<void()> answer) { due.emplace_back(step, std::move(answer)); }
    // Uses up one failure per call. With a count of 1, the first call returns true and leaves 0,
    // and the next returns false. A step without an entry starts at 0 and doesn't fail.
    bool fails(const std::string& step) { return failures[step] > 0 && failures[step]--; }
    void mayBreak()
    {
        if (fails("request"))
            throw Error("The store is broken");
    }
    bool owns(const Text& productId) const { return std::ranges::count(owned, productId, &Paid::productId) > 0; }
    Paid pay(const Text& productId, const Text& payload)
    {
        // The counter rises before it is used. The result is a copy, so a waiting step can keep it
        // even if the purchase is erased from owned.
        return owned.emplace_back(productId, Text("transaction-") + ++charges, keepsPayloads ? payload : Text());
    }
};

// Works on an account that outlives it, so the store that replaces it after a kill still knows
// what was paid. Most requests of the game only queue a step, which later changes the account and
// dispatches a signal. The steps capture this, so they must not run once the store is gone.
class StandInPhoneStore final : public PhoneStore {
public:
    explicit StandInPhoneStore(StoreAccount& account) : _account(account) {}

    static Ref<PhoneStorePurchase> recordOf(const StoreAccount::Paid& paid, const char* state = "purchased")
    {
        auto purchase = make<PhoneStorePurchase>();
        purchase->productId = paid.productId;
        purchase->transactionId = paid.transactionId;
        purchase->developerPayload = paid.payload;
        purchase->receipt = "receipt of " + paid.transactionId;
        purchase->transactionState = state;
        return purchase;
    }
    void tell(std::vector<Ref<PhoneStorePurchase>> purchases)
    {
        purchasesUpdated->dispatch(make<List<Ref<PhoneStorePurchase>>>(std::move(purchases)));
    }

    void setUp(Text key) override
    {
        _account.asked.push_back((Text("setUp ") + key).str());
        _account.later("setUp", [this] {
            _account.fails("setUp") ? setUpFailed->dispatch("3", "no billing") : setUpCompleted->dispatch();
        });
    }
    void queryProducts(Ref<List<Text>> ids) override
    {
        _account.asked.push_back("products " + std::to_string(ids->size()));
        _account.later("products", [this, ids] {
            if (_account.fails("products"))
                return productsFailed->dispatch("6", "offline");
            auto products = make<List<Ref<PhoneStoreProduct>>>();
            for (Text id : ids) {
                products->push(make<PhoneStoreProduct>());
                auto& product = *products->last();
                // AnOfferIsBoughtByTouch expects JPY300.00 on the label, which comes from the code
                // and the price and not from priceText.
                product.id = id, product.price = 300, product.currencyCode = "JPY", product.currencySymbol = "¥";
                product.priceText = "¥300";
            }
            productsLoaded->dispatch(products);
        });
    }
    bool canGetPurchases() override { return true; }
    void getPurchases() override
    {
        _account.later("purchases", [this] { purchasesLoaded->dispatch(pendingPurchases()); });
    }
    Purchases pendingPurchases() override
    {
        auto purchases = make<List<Ref<PhoneStorePurchase>>>();
        for (auto& paid : _account.owned)
            purchases->push(recordOf(paid));
        for (auto& each : _account.undecided)
            purchases->push(recordOf(each, "deferred"));
        return purchases;
    }
    bool buy(Text productId, int, Text payload) override
    {
        _account.mayBreak();
        // Paying and telling are separate steps. The purchase is charged and owned from "pay" on,
        // but the game hears of it in "tell", so a kill in between leaves a paid purchase that the
        // next start has to find.
        _account.later("pay", [=, this] {
            tell({recordOf({productId, nullptr, payload}, "purchasing")});
            if (_account.defers)
                return tell({recordOf({productId, nullptr, payload}, "deferred")});
            // A product that is still owned can't be bought again, so a purchase that isn't
            // consumed blocks later ones of the same product.
            if (_account.cancels || _account.fails("pay") || _account.owns(productId))
                return tell({recordOf({productId, "unpaid", payload}, _account.cancels ? "cancelled" : "failed")});
            _account.later("tell", [this, paid = _account.pay(productId, payload)] { tell({recordOf(paid)}); });
        });
        return true;
    }
    void finish(Ref<PhoneStorePurchase> purchase) override
    {
        if (_account.consumesOnFinish)
            letGo(purchase);
    }
    void consume(Ref<PhoneStorePurchase> purchase) override
    {
        EXPECT_FALSE(_account.consumesOnFinish);
        letGo(purchase);
    }

private:
    void letGo(Ref<PhoneStorePurchase> purchase)
    {
        // Again two steps: the purchase leaves the account first, and the game is told later. If
        // the first step fails, the purchase stays owned and no "consumed" follows.
        _account.later("consume", [=, this] {
            if (_account.fails("consume"))
                return consumeFailed->dispatch("6", "offline");
            std::erase_if(_account.owned, [&](auto& paid) { return paid.transactionId == purchase->transactionId; });
            _account.later("consumed", [this] { consumed->dispatch(); });
        });
    }

    StoreAccount& _account;
};

// Its records have neither payload nor transaction id. The game gets the product id and a message
// with the receipt, and consumes by product id. The steps of a purchase have the same names as on
// phones, so the tests can stop at them on each platform.
class StandInWindowsStore final : public WindowsStore {
public:
    explicit StandInWindowsStore(StoreAccount& account) : _account(account) {}

    bool isSupported() override { return true; }
    bool queryProducts(Ref<List<Text>>) override
    {
        // Without a product list the shop shows a price that isn't the store's, $1.99 in
        // AnOfferIsBoughtByTouch.
        _account.later("products", [this] { productsLoaded->dispatch(nullptr); });
        return true;
    }
    bool queryPurchases() override
    {
        _account.later("purchases", [this] { purchasesLoaded->dispatch(recordsOf(_account.owned)); });
        return true;
    }
    bool buy(Text productId) override
    {
        _account.mayBreak();
        _account.later("pay", [=, this] {
            if (_account.cancels || _account.fails("pay") || _account.owns(productId))
                return buyFailed->dispatch(_account.cancels ? kCancelled : 1, "not sold", nullptr);
            _account.later(
                "tell", [this, paid = _account.pay(productId, nullptr)] { bought->dispatch(recordsOf({paid})); });
        });
        return true;
    }
    bool consume(Text productId) override
    {
        _account.later("consume", [=, this] {
            if (_account.fails("consume"))
                return consumeFailed->dispatch(6, "offline");
            std::erase_if(_account.owned, [&](auto& paid) { return paid.productId == productId; });
            _account.later("consumed", [this] { consumed->dispatch(); });
        });
        return true;
    }

private:
    static Purchases recordsOf(const std::vector<StoreAccount::Paid>& all)
    {
        auto purchases = make<List<Ref<WindowsStorePurchase>>>();
        for (auto& paid : all) {
            purchases->push(make<WindowsStorePurchase>());
            purchases->last()->productId = paid.productId;
            purchases->last()->active = true;
            purchases->last()->originalMessage = "receipt of " + paid.transactionId;
        }
        return purchases;
    }

    StoreAccount& _account;
};

struct StoresJourney : Journey {
    static constexpr int kOffer = 2906;

    // The device and the launch values have to be set before the game starts, which happens at the
    // end. What a test has put into account.owned beforehand is kept, so the game finds it as an
    // old purchase.
    void beginOn(const std::string& platform)
    {
        device = platform == "WINDOWS" ? kDesktop : platform == "IOS" ? kRealApplePhone : kRealPhone;
        launchValues = {{"environment", "production"}, {"billingKey.orvanta.production", "KEY"}};
        account.keepsPayloads = platform == "ANDROID";
        account.consumesOnFinish = platform == "IOS";
        validation = platform == "WINDOWS" ? "mobileShopFacade.doWindowsPurchase" : "mobileShopFacade.doPurchase";
        allowError("");
        game.begin();
        killAndStart();
    }

    // startAgain() keeps some objects that a real process would lose. So this also replaces them.
    void killAndStart()
    {
        // The waiting steps point to the stores that are replaced below, so they must not run any
        // more.
        account.due.clear();
        startAgain();
        PaymentsService::instance = nullptr;
        MobilePaymentsService::instance = nullptr;
        WindowsPaymentsService::instance = nullptr;
        PhoneStore::install(phoneStore = make<StandInPhoneStore>(account));
        WindowsStore::install(make<StandInWindowsStore>(account));
    }

    // Lets the store take its steps, until the next one has this name.
    void answer(const std::string& until = "", double milliseconds = 4000)
    {
        // Takes at most one step per 100 ms, so 4000 ms allow 40. The wait also runs after
        // continue, which gives the game time to cause further steps. No step has an empty name,
        // so the default lasts the full time. If the named step doesn't come, the method returns
        // just the same, without failing.
        for (double waited = 0; waited < milliseconds; waited += 100, wait(100)) {
            if (account.due.empty())
                continue;
            if (account.due.front().first == until)
                return;
            // Copied because pop_front() destroys it. It leaves the queue before it runs, as it
            // may add steps of its own.
            auto step = account.due.front().second;
            account.due.pop_front();
            turn(step);
        }
    }

    void settle()
    {
        waitForLobby();
        finishPurchases();
    }
    void finishPurchases()
    {
        answer();
        // Popups are closed before each look, as they could cover the button. There may be more
        // than one purchase to claim, hence the loop.
        for (closePopups(); canTap("claimButton"); closePopups())
            tap("claimButton");
        waitUntilAtRest();
    }

    void buy(int offerId = kOffer)
    {
        attempt = make<PaymentAttempt>(ShopPm::instance->getProductOffer(offerId), nullptr);
        outcomes.clear();
        // The listeners come before performPurchase(), which can report an error at once, as when
        // the store isn't set up yet. Each result is appended, so a purchase that succeeds twice
        // would show as success;success;
        attempt->paymentSuccess->add(clock, [this] { outcomes += "success;"; });
        attempt->paymentCanceled->add(clock, [this] { outcomes += "cancel;"; });
        attempt->paymentError->add(clock, [this](Text code) { outcomes += code.str() + ";"; });
        turn([&] { ShopPm::instance->performPurchase(attempt); });
    }

    void atServer(const char* how, int times = 1)
    {
        server.behave({{"what", validation}, {"how", how}, {"times", times}});
    }
    void refuse(int times)
    {
        // The call itself succeeds and only the inner success is false. So this is a verdict on
        // the purchase and not a failed call.
        server.behave({{"what", validation}, {"how", "rubbish"}, {"times", times},
            {"body", R"({"success":true,"data":{"$":"339","success":false}})"}});
    }
    // Makes a purchase that still needs an approval, for example by the player's parents.
    void buyDeferred()
    {
        // To the game a deferred purchase ends like a cancelled one, and nothing is charged yet.
        // The flag is reset so that the next purchases are paid normally.
        account.defers = true;
        buy();
        answer();
        account.defers = false;
        EXPECT_EQ(outcomes, "cancel;");
        EXPECT_FALSE(sees("claimButton"));
    }
    void decideDeferred(bool isApproved)
    {
        // For offer 2906 this gives coins_2906 and 2906|0|0|. An approval charges the account now,
        // while a refusal only sends a failed record. Either is told at once, without a waiting
        // step.
        Text product = Text("coins_") + kOffer, payload = Text::of(kOffer) + "|0|0|";
        auto record = isApproved ? StandInPhoneStore::recordOf(account.pay(product, payload))
                                 : StandInPhoneStore::recordOf({product, "unpaid", payload}, "failed");
        turn([&] { phoneStore->tell({record}); });
    }
    int credited() { return int(game.player.value("payments", Json::object()).size()); }
    Json lastRequest()
    {
        Json last;
        for (auto& asked : server.asked())
            if (asked.value("call", "") == validation)
                last = asked["parameters"];
        return last;
    }

    StoreAccount account;
    Ref<StandInPhoneStore> phoneStore;
    std::string validation, outcomes;
    Ref<PaymentAttempt> attempt;
};

struct EachStoreJourney : StoresJourney, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(
    , EachStoreJourney, testing::Values("ANDROID", "IOS", "WINDOWS"), [](auto& p) { return p.param; });

TEST_P(EachStoreJourney, AnInterruptedPurchaseIsCreditedOnceOrNotCharged)
{
    beginOn(GetParam());
    settle();
    const struct {
        const char* what;
        std::function<void()> prepare;
        // The game is killed before the store takes this step, or after its last step.
        const char* killedBefore;
        bool isCharged;
        // What the game reported before it was killed. It stays empty if the purchase had no
        // result by then.
        const char* outcome;
    } breaks[] = {
        {"killed before the payment", [] {}, "pay", false, ""},
        {"the store can't be asked", [&] { account.failures["request"] = 1; }, "", false,
            "MOBILE_PAYMENT_PURCHASE_PRODUCT_FAILED;"},
        {"the store fails", [&] { account.failures["pay"] = 1; }, "", false, "PURCHASE_FAIL_EVENT;"},
        {"the player cancels", [&] { account.cancels = true; }, "", false, "cancel;"},
        {"killed before the store tells", [] {}, "tell", true, ""},
        {"the server is not reached", [&] { atServer("never"); }, "", true, ""},
        {"its answer is lost", [&] { atServer("lost"); }, "", true, ""},
        {"it fails three times", [&] { atServer("error", 3); }, "", true, "MOBILE_PAYMENT_SERVER_ERROR;"},
        {"it refuses twice", [&] { refuse(2); }, "", true, "success;"},
        {"killed before the store lets go", [] {}, "consume", true, "success;"},
        {"the store can't let go", [&] { account.failures["consume"] = 1; }, "", true, "success;"},
        {"killed before it says so", [] {}, "consumed", true, "success;"},
        {"killed after that before the store tells", [] {}, "tell", true, ""},
    };
    // The passes share one game and one account, so a mistake in one shows up in the totals of the
    // next. The last row relies on this: it follows a pass in which the game wasn't told that the
    // purchase was consumed.
    for (auto& broken : breaks) {
        SCOPED_TRACE(broken.what);
        // isCharged adds 0 or 1. After the kill and the new start the store's total must be just
        // this, so an interrupted purchase is completed but not paid again.
        int charges = account.charges + broken.isCharged;
        double balance = game.balance() + (broken.isCharged ? sample::boughtCoins(game, 200'000) : 0);
        // No purchase may complete a VIP level, which would bring further coins.
        game.player["user"]["vipScore"] = 120;
        broken.prepare();
        buy();
        answer(broken.killedBefore);
        EXPECT_EQ(outcomes, broken.outcome);
        account.cancels = false;
        killAndStart();
        settle();
        EXPECT_EQ(account.charges, charges);
        EXPECT_EQ(credited(), charges);
        EXPECT_EQ(shownBalance(), balance);
        EXPECT_TRUE(account.owned.empty());
    }

    // The device has lost all its data, and the server refuses the purchase during a complete start.
    double balance = game.balance() + sample::boughtCoins(game, 200'000);
    buy();
    // The payment is made but not told, and uninstalling removes what the game has stored on the
    // device. Now the store has to bring the purchase back.
    answer("tell");
    uninstall();
    killAndStart();
    refuse(3);
    settle();
    // A refused purchase must stay with the store. If the game consumed it, the next start
    // couldn't credit it.
    EXPECT_EQ(account.owned.size(), 1);
    killAndStart();
    settle();
    EXPECT_EQ(shownBalance(), balance);
    EXPECT_TRUE(account.owned.empty());
    EXPECT_EQ(logged("receipt of"), 0);
    EXPECT_EQ(server.asked().dump().find("receipt of"), std::string::npos);
}

TEST_P(EachStoreJourney, AnOfferIsBoughtByTouch)
{
    beginOn(GetParam());
    waitForLobby();
    // No step of the store has been taken so far, so the purchase is turned down at once.
    buy();
    EXPECT_EQ(outcomes, "SERVICE_NOT_INITIALIZED;");
    settle();

    bool isWindows = GetParam() == std::string("WINDOWS");
    tap("shopButton");
    EXPECT_EQ(textOf("tab1_offer5/priceLabel"), isWindows ? "$1.99" : "JPY300.00");
    double balance = game.balance() + numberOf("tab1_offer5/coinsLabel");
    tap("tab1_offer5/buyButton");
    answer();
    EXPECT_EQ(numberOf("vipPointsLabel"), 20);
    tap("claimButton");
    settle();
    EXPECT_EQ(shownBalance(), balance);
    Json request = lastRequest();
    EXPECT_EQ(request["storeProductId"], "coins_2906");
    EXPECT_EQ(request["origin"], "shop/shop");
    EXPECT_EQ(request["transactionId"], isWindows ? "windows-transaction-id" : "transaction-1");
    EXPECT_EQ(request["source"], isWindows ? Json() : Json(account.keepsPayloads ? "googleplay" : "appstore"));
    EXPECT_EQ(request["transactionReceipt"],
        isWindows ? Json() : Json(OrvixLoom::weave("orvix__receipt of transaction-1").str()));
    EXPECT_TRUE(HostCookieManager::getAppCookie()->read("MobilePayment_coins_2906").isNull());
}

TEST_P(EachStoreJourney, WhatIsPaidDuringARestartIsCreditedInTheLobby)
{
    beginOn(GetParam());
    settle();
    for (auto* step : {"pay", "tell"}) {
        SCOPED_TRACE(step);
        double balance = game.balance() + sample::boughtCoins(game, 200'000);
        buy();
        answer(step);
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
        // Two passes of 100 ms, so up to two steps are taken while the game is restarting. That is
        // enough for "pay" and the "tell" that it adds.
        answer("", 200);
        settle();
        EXPECT_EQ(credited(), account.charges);
        EXPECT_EQ(shownBalance(), balance);
        EXPECT_TRUE(account.owned.empty());
    }
}

TEST_P(EachStoreJourney, TwoPurchasesAtOnceAreBothCredited)
{
    beginOn(GetParam());
    settle();
    // The second purchase starts while the first is about to be paid, told or consumed. Three
    // passes with two purchases make the 6 charges below.
    for (auto* step : {"pay", "tell", "consume"}) {
        SCOPED_TRACE(step);
        buy(2905);
        answer(step);
        buy();
        finishPurchases();
        EXPECT_EQ(outcomes, "success;");
        EXPECT_EQ(credited(), account.charges);
        EXPECT_EQ(shownBalance(), game.balance());
        EXPECT_TRUE(account.owned.empty());
    }
    EXPECT_EQ(account.charges, 6);
}

TEST_P(EachStoreJourney, AReceiptCheckContinuesInTheLobbyAfterARestart)
{
    beginOn(GetParam());
    settle();
    for (auto [how, triesAnother] : {std::pair{"never", false}, {"lost", false}, {"never", true}}) {
        SCOPED_TRACE(how);
        double balance = game.balance() + sample::boughtCoins(game, 200'000);
        atServer(how);
        buy();
        answer("", 1000);
        // A cancelled second purchase must not make the game forget the first one, whose check is
        // still open.
        if (triesAnother) {
            account.cancels = true;
            buy(2905);
            answer("", 500);
            EXPECT_EQ(outcomes, "cancel;");
            account.cancels = false;
        }
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
        settle();
        EXPECT_EQ(credited(), account.charges);
        EXPECT_EQ(shownBalance(), balance);
        EXPECT_TRUE(account.owned.empty());
    }
}

TEST_P(EachStoreJourney, APurchaseThatRestartsTheGameIsCreditedOnce)
{
    beginOn(GetParam());
    settle();
    buy();
    attempt->paymentSuccess->add(clock, [] { ApplicationRestartHelper::requestRestart("test"); });
    answer();
    settle();
    EXPECT_EQ(credited(), 1);
    EXPECT_TRUE(account.owned.empty());
}

TEST_F(StoresJourney, ADeferredPurchaseIsCreditedOnceItIsApproved)
{
    auto restart = [] { turn([] { ApplicationRestartHelper::requestRestart("test"); }); };
    // Each action runs between the deferral and the approval. Some also pay for another offer or
    // change the player, so the balance is read only afterwards, and it may grow by more than one
    // purchase.
    const struct {
        const char* when;
        std::function<void()> meanwhile;
    } moments[] = {
        {"in the lobby", [] {}},
        {"in a room", [&] { enter("VezirUV"); }},
        {"while another purchase is paid", [&] { buy(2905), answer("pay"); }},
        {"while another purchase is checked",
            [&] {
                server.behave({{"what", validation}, {"how", "late"}, {"ms", 3000}});
                buy(2905), answer("", 500);
            }},
        {"during a restart", restart},
        {"after a restart", [&] { restart(), settle(); }},
        {"after the program was killed", [&] { killAndStart(), settle(); }},
        {"after a login as somebody else",
            [&] { game.player["user"].update({{"id", 2002}, {"balance", 7'500'000}}), restart(), settle(); }},
    };
    for (auto* platform : {"ANDROID", "IOS"}) {
        account = {};
        beginOn(platform);
        settle();
        for (auto& [when, meanwhile] : moments) {
            SCOPED_TRACE(std::string(when) + " on " + platform);
            buyDeferred();
            meanwhile();
            double balance = game.balance();
            decideDeferred(true);
            finishPurchases();
            EXPECT_EQ(credited(), account.charges);
            EXPECT_GE(shownBalance(), balance + sample::boughtCoins(game, 200'000));
            EXPECT_EQ(shownBalance(), game.balance());
            EXPECT_TRUE(account.owned.empty());
            if (when == std::string("in a room"))
                leave();
        }

        // The refusal arrives while another purchase waits for its payment, and must not be taken
        // for the result of that one.
        buyDeferred();
        buy(2905);
        answer("pay");
        decideDeferred(false);
        finishPurchases();
        EXPECT_EQ(outcomes, "success;") << "only one of the purchases was accepted";
    }
}

TEST_F(StoresJourney, APurchaseThatIsApprovedDuringTheStartIsCredited)
{
    // The store reports the approval before or after its list of purchases, which doesn't contain it yet.
    for (auto* reportedBefore : {"purchases", ""}) {
        SCOPED_TRACE(reportedBefore);
        account = {};
        account.undecided = {{"coins_2906", "old-1", "2906|0|0|"}};
        beginOn("ANDROID");
        waitUntil("the first step of the store", [&] { return !account.due.empty(); });
        // Runs the steps without the pauses of answer(). It stops before "purchases" or, as no
        // step has an empty name, when the queue is empty.
        while (!account.due.empty() && account.due.front().first != reportedBefore) {
            auto step = account.due.front().second;
            account.due.pop_front();
            turn(step);
        }
        account.owned = account.undecided;
        turn([&] { phoneStore->tell({StandInPhoneStore::recordOf(account.owned[0])}); });
        settle();
        EXPECT_EQ(credited(), 1);
        EXPECT_TRUE(account.owned.empty());
    }
}

TEST_F(StoresJourney, TheEditionWithoutALobbyCreditsWhatWasLeftInItsRoom)
{
    account.owned = {{"coins_2906", "old-1", "2906|7|0|SalePopup"}};
    beginOn("ANDROID");
    // beginOn() has already set a device and started the game, so the upright size and the brand
    // need another start to take effect.
    device.width = kUprightPhone.width, device.height = kUprightPhone.height;
    launchValues["brand"] = "mirtaz";
    killAndStart();
    waitForRoom();
    answer();
    tap("claimButton");
    waitUntil("the coins", [&] { return UserPm::instance->userBalanceModel() == game.balance(); });
    EXPECT_EQ(credited(), 1);
    EXPECT_TRUE(account.owned.empty());
}

TEST_F(StoresJourney, WithTheStoreSwitchedOffNothingIsGivenAway)
{
    NexesManager::instance()->ignoreList->push(NexName::InAppBilling);
    beginOn("ANDROID");
    settle();
    buy();
    answer();
    EXPECT_EQ(outcomes, "SERVICE_NOT_INITIALIZED;");
    EXPECT_EQ(server.timesAsked(validation), 0);
    EXPECT_TRUE(account.asked.empty());
}

TEST_F(StoresJourney, PurchasesAtTheSameTimeEachGetTheirOwnOffer)
{
    // The last part of the payload is the origin, here SalePopup. The second purchase has no
    // payload, so its offer has to be found by the product id, and the third fits no offer.
    account.owned = {{"coins_2901", "old-1", "2901|7|0|SalePopup"}, {"coins_2902", "old-2", nullptr},
        {"coins_of_no_offer", "old-3", nullptr}};
    beginOn("ANDROID");
    server.behave({{"what", validation}, {"how", "late"}, {"ms", 3000}});
    waitForLobby();
    answer("", 1000);
    EXPECT_EQ(lastRequest()["origin"], "SalePopup");

    // The first purchase ends late. The one that the player makes now must still get its result.
    buy();
    // The purchase of 2906 is now paid but not told. The 4000 ms cover the 3000 ms of the late
    // answer, so the first purchase ends meanwhile.
    answer("tell");
    wait(4000);
    EXPECT_EQ(credited(), 1);
    // The store reports the purchase together with another one, and reports both of them twice.
    auto other = StandInPhoneStore::recordOf(account.pay("coins_2903", nullptr));
    // pay() has just appended the other purchase, so the player's own is the last but one.
    auto own = StandInPhoneStore::recordOf(account.owned.end()[-2]);
    turn([&] { phoneStore->tell({other, own, other, own}); });
    settle();
    EXPECT_EQ(outcomes, "success;");

    std::map<std::string, int> offers;
    for (auto& asked : server.asked())
        if (asked.value("call", "") == validation)
            offers[asked["parameters"]["storeProductId"]] += int(asked["parameters"]["productId"]);
    // Adding up the offer ids also reveals repeated requests: a second one for coins_2901 would
    // give 5802.
    EXPECT_EQ(offers,
        (std::map<std::string, int>{
            {"coins_2901", 2901}, {"coins_2902", 2902}, {"coins_2903", 2903}, {"coins_2906", 2906}}));
    ASSERT_EQ(account.owned.size(), 1);
    EXPECT_EQ(account.owned[0].productId, "coins_of_no_offer");
}

TEST_F(StoresJourney, TheStoreIsSetUpWithRetriesAndAskedInBatches)
{
    beginOn("ANDROID");
    // More failures than the game makes attempts. After 30 seconds there have been five, and
    // within the next 60 only a sixth follows, whose failure is logged with setupTryCount=6.
    account.failures["setUp"] = 99;
    waitForLobby();
    answer("", 30'000);
    EXPECT_EQ(account.asked.size(), 5);
    answer("", 60'000);
    EXPECT_EQ(account.asked, std::vector<std::string>(6, "setUp KEY"));
    EXPECT_EQ(logged("#MOBILE_PAYMENT_SETUP_FAILED#_errorCode=3, message=no billing, setupTryCount=6"), 1);

    // A restart removes the timer that would repeat a failed request. The next login sends the request again.
    account.asked.clear();
    account.failures = {{"products", 1}};
    Json offers = Json::array();
    // 45 products make batches of 20, 20 and 5. The first batch fails before the restart and is
    // sent again, so the list below has 20 three times.
    for (int i = 0; i < 45; ++i)
        offers.push_back(sample::wire("334",
            {{"id", i + 1}, {"price", 1}, {"currencyId", -1}, {"paymentType", "Purchase"},
                {"googlePlayProductId", "p" + std::to_string(i)}}));
    game.player["login"]["newShop"] = sample::wire("336", {{"productOffers", offers}});
    killAndStart();
    waitForLobby();
    answer("", 200);
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    settle();
    EXPECT_EQ(account.asked,
        (std::vector<std::string>{"setUp KEY", "products 20", "products 20", "products 20", "products 5"}));
    EXPECT_EQ(StoreProductsHelper::instance()->products()->size(), 45);
    EXPECT_TRUE(StoreProductsHelper::showLocalPrices());
}

TEST(PurchaseDeveloperPayload, IsFourFieldsOfWhichAnyMayBeMissing)
{
    // Each pair is a payload and what it becomes after reading and writing. A fifth field is
    // dropped, a missing third field becomes NaN and a missing fourth null. An empty first field
    // gives 0, x gives NaN, and a null payload gives the defaults.
    for (auto [text, again] : {std::pair<Text, Text>{"31|7|0|ShopPopup|more", "31|7|0|ShopPopup"},
             {"12|34", "12|34|NaN|null"}, {"|x|2.5|", "0|NaN|2.5|"}, {nullptr, "-1|-1|0|dummy-asset-name"}})
        EXPECT_EQ(PurchaseDeveloperPayload::fromDeveloperPayload(text)->generateDeveloperPayload(), again);
}
