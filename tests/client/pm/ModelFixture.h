/*
 * Runs the application's models against a server that the test plays by hand. SetUp() installs the
 * manual HTTP object and the DTO libraries, then begin() builds a context of fresh models. A test
 * may edit `answer` and call logIn(), which turns that JSON into a response object and passes it
 * to the models, so a change to `answer` has no effect before the next logIn(). The requests of
 * the models collect in `http`, where callsOf(), sent() and reply() find them by the name of the
 * RPC method.
 */
#pragma once

#include "tests/client/Assets.h"

#include "GameClock.h"
#include "common/persistent/HostCookieManager.h"
#include "data/user/Economy.h"
#include "platform/http/manual/ManualHttp.h"
#include "pm/ApplicationAssetActivityPm.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "pm/NewTotalBetManager.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "pm/adverts/RewardedVideoAppearancePm.h"
#include "pm/currencies/CurrencyPm.h"
#include "pm/shop/MobileShopPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Context.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "services/user/UserCommand.h"

using sample::Json;
using sample::wire;

// A test with the models of the application, but without screens. The test itself plays the server.
struct Models : Assets {
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<Context> context;
    Ref<UserPm> user;
    Ref<LobbyPm> lobby;
    Ref<VipLevelPm> vip;
    Ref<NewTotalBetManager> bets;
    Ref<CurrencyPm> currencies;
    // The response to the next login. Level n is complete with n * 100 points, and allows bets up to n * 200.
    Json answer = wire("71",
        {{"user", wire("392", {{"id", 7}, {"balance", 5000}, {"score", 450}})},
            {"economy",
                wire("52", {{"levelValues", levels(1, 100)}, {"firstLoginTotalBet", 200}, {"coinsForDollar", 10000}})},
            {"levelUpBonusMultiplier", 1}, {"defaultTotalBetList", {100, 200, 500, 1000, 3e9}},
            {"appLoginVipLevel", wire("152", {{"levels", vipLevels({0, 1000, 5000})}, {"vipEnabled", true}})}});

    void SetUp() override
    {
        Assets::SetUp();
        Http::install(http);
        OrvixDtoLibrary_Shared::init();
        OrvixDtoLibrary_Slots::init();
        OrvixDtoLibrary_Mobile::init();
        OrvixDtoLibrary_Module::init();
        GameClock::init(clock->now());
        begin();
    }
    void TearDown() override
    {
        context->destroy();
        Assets::TearDown();
    }
    // Creates the models, as at the start of the application. If they exist, this restarts the application.
    void begin()
    {
        // The old models are destroyed before new signals and a new context replace theirs.
        // Nothing here clears the cookie store, so tests can check what survives a restart.
        if (context) {
            context->destroy();
            startIn("dev");
        }
        GameSignals::instance = make<GameSignals>();
        context = make<Context>();
        // A braced list is evaluated from left to right, so the models are created in this order,
        // and the members such as `user` are assigned before the first bean is added. The context
        // gets the beans in the same order.
        for (auto bean : std::initializer_list<Ref<Object>>{make<DynamicAssetsPm>(), make<ShopCouponPm>(),
                 currencies = make<CurrencyPm>(), user = make<UserPm>(), make<RedshiftEventPm>(), make<UserCommand>(),
                 vip = make<VipLevelPm>(), bets = make<NewTotalBetManager>(), lobby = make<LobbyPm>(),
                 make<MobileShopPm>(), make<ApplicationAssetActivityPm>(), make<RewardedVideoAppearancePm>()})
            context->add(bean);
        context->build();
        ApplicationLoginResponseMessage::responseSignal()->register_(
            "Subscriber_ApplicationPm", [](Ref<ApplicationLoginResponseMessage> message) {
                GameSignals::instance->applicationLoginResponseArrived->dispatch(message->response());
            });
    }
    // Listeners of the response signal hear of the login before the message goes through the
    // context. `isFirst` fills both flags of the message.
    void logIn(bool isFirst = true)
    {
        auto message = make<ApplicationLoginResponseMessage>(read<ApplicationLoginResponse>(answer), isFirst, isFirst);
        ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
        context->send(message);
    }

    template <class T> static Ref<T> read(const Json& json)
    {
        return as<T>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(json.dump())));
    }
    // Both ends are included. Level 5, for example, is complete with 500 points, allows bets up to
    // 1000, pays 5000 and adds 5 to the VIP score.
    static Json levels(int first, int last)
    {
        Json list = Json::array();
        for (int n = first; n <= last; ++n)
            list.push_back(wire("344",
                {{"levelNumber", n}, {"scoreNeededToComplete", n * 100}, {"maxTotalBet", n * 200},
                    {"bonusPayout", n * 1000}, {"vipScoreAddition", n}, {"purchasedCoinsFactor", 1.5}}));
        return list;
    }
    // The levels are numbered from 1 in the order of the minimums, because the list grows by one
    // with each. With {0, 1000, 5000}, level 2 starts at 1000 and has the factor 2 for bought
    // coins.
    static Json vipLevels(std::vector<double> minimums)
    {
        Json list = Json::array();
        for (double minimum : minimums)
            list.push_back(wire("153",
                {{"levelNumber", list.size() + 1}, {"minimalVipScore", minimum},
                    {"purchaseCoinsFactor", list.size() + 1}, {"vipScoreAdditionFactor", 2}}));
        return list;
    }
    static Ref<HostCookie> store() { return HostCookieManager::getAppCookie(); }

    // ---- Remote calls ----
    std::vector<Ref<ManualHttp::Request>> callsOf(const char* method)
    {
        std::vector<Ref<ManualHttp::Request>> calls;
        for (auto request : http->requests)
            if (request->fields && request->fields->get("OrvixRPC_method") == method)
                calls.push_back(request);
        return calls;
    }
    // The parameters of the last call of this method.
    Json sent(const char* method)
    {
        // Without such a call the result is a null Json, so a comparison fails instead of reading
        // from an empty list.
        auto calls = callsOf(method);
        return calls.empty() ? Json() : Json::parse(calls.back()->fields->get("OrvixRPC_param").str());
    }
    // Answers the latest call of the method and wraps `data` as a success. The call must exist,
    // because back() of an empty list is undefined.
    void reply(const char* method, const Json& data)
    {
        callsOf(method).back()->reply(Json{{"success", true}, {"data", data}}.dump());
    }
};
