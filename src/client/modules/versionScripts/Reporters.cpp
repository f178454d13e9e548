/*
 * Sends events about timed-out calls, spins and asset activity to RedshiftEventPm. The first two
 * reporters hook into OrvixRPC through named aspects, while the third is invoked by name through
 * the SharedMap. SpinStatsReporter also gathers a session count, a frame rate and a spin count
 * between the calls, and eventOf() adds them to each spin event. Exceptions from building or
 * logging a timeout or spin event are caught here, so that they don't reach the call being
 * reported.
 */
#include "modules/versionScripts/Reporters.h"

#include "GameClock.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/StageHelper.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/currencies/Currency.h"
#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"
#include "data/minigame/MiniGame.h"
#include "modules/ModuleClasses.h"
#include "platform/application/Application.h"
#include "platform/clock/Clock.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCResponse.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/GameTimer.h"

#include <chrono>

static Ref<OrvixRPC> timedOutCall(const Ref<AspectJoinPoint>& point)
{
    // The timeout aspect wraps the call in a record, whereas the response aspect passes the call
    // itself as its data, as onResponse() shows.
    return point->data().to<Ref<Record>>()->get("orvixrpc").to<Ref<OrvixRPC>>();
}

// ---- RpcTimeoutsReporter ----

void RpcTimeoutsReporter::install()
{
    if (Platform::current->isMobile())
        ScriptingUtils::registerAspect("OrvixRPC.onAttemptTimeout", &RpcTimeoutsReporter::onAttemptTimeout);
}

void RpcTimeoutsReporter::onAttemptTimeout(Ref<AspectJoinPoint> point)
{
    try {
        auto call = timedOutCall(point);
        // Timeouts of the event facade aren't reported, so that a failing report can't give rise
        // to further reports.
        if (call->facade() == "redshiftEventFacade")
            return;
        auto event = make<RedshiftEvent>("rpc_request_timeout");
        event->logString(call->fullEndpoint())->logString(call->requestId());
        event->logNumber(call->attemptIndex())->logNumber(CoreUtils::getTimer2());
        // Read from the cookie, because a call can time out before the user is loaded. -1 means
        // that no id is stored.
        event->userId = HostCookieManager::getAppCookie()->read("USER_ID", -1).toNumber();
        // Before the first login on a device, the event couldn't be assigned to any player.
        if (event->userId != -1 || UserPm::instance->user)
            RedshiftEventPm::instance->logEvent(event);
    } catch (const std::exception& error) {
        Log(record).error("RpcTimeout Error {0}", Error::from(error).message());
    }
}

// ---- SpinStatsReporter ----

static bool isSpin(const OrvixRPC& call) { return call.facade() == "roomFacade" && call.method() == "performSpin"; }

void SpinStatsReporter::install()
{
    if (ModuleStep::inMirtaz())
        make<SpinStatsReporter>()->start();
}

void SpinStatsReporter::start()
{
    countSession();
    ModuleClasses::endWithRun(this);
    StageHelper::nativeStage()->addEventListener("exitFrame", {this, &SpinStatsReporter::onFrame});
    GameTimer::instance()->application()->add(this, &SpinStatsReporter::onSecond);
    ScriptingUtils::registerAspect("OrvixRPC.processResponse.before", {this, &SpinStatsReporter::onResponse});
    ScriptingUtils::registerAspect("OrvixRPC.onAttemptTimeout", {this, &SpinStatsReporter::onAttemptTimeout});
}

// Consists of the year, the month from 0, and the day of the week (not of the month), because existing statistics use
// it like that.
static Text dayKey()
{
    using namespace std::chrono;
    double now = Clock::the().now();
    // Adds the local offset to the UTC milliseconds before dividing by the length of a day, so
    // that the key changes at local midnight: 23:30 UTC at 60 minutes ahead already belongs to the
    // next day.
    sys_days day{days(toInt32(std::floor((now + Clock::the().minutesAheadOfUtc(now) * 60'000.) / 86'400'000)))};
    year_month_day date(day);
    // The weekday counts from 0 for Sunday, so a Wednesday in March gives the year followed by
    // "_2_3".
    return Text::of(int(date.year())) + "_" + (unsigned(date.month()) - 1) + "_" + weekday(day).c_encoding();
}

void SpinStatsReporter::countSession()
{
    auto store = HostCookieManager::getAppCookie();
    Text today = dayKey();
    // Has to be compared before today's key is stored below. A stored count of 4 becomes 5 on the
    // same day and 1 on another.
    bool isSameDay = store->read("LAST_SESSION_DATE", "0").toText() == today;
    dailySessionCount = (isSameDay ? store->read("DAILY_SESSION_COUNT", 1).toInt() : 0) + 1;
    store->write("LAST_SESSION_DATE", today);
    store->write("DAILY_SESSION_COUNT", dailySessionCount);
}

void SpinStatsReporter::onSecond()
{
    // Averages over three seconds: 180 frames give 60. Both counters then restart at 0, and fps
    // keeps its value until the next average.
    if (++_seconds == 3)
        fps = std::exchange(_frames, 0) / std::exchange(_seconds, 0);
}

void SpinStatsReporter::onResponse(Ref<AspectJoinPoint> point)
{
    if (auto call = point->data().to<Ref<OrvixRPC>>(); isSpin(*call))
        logSpin(call, true);
}

void SpinStatsReporter::onAttemptTimeout(Ref<AspectJoinPoint> point)
{
    // Only the timeout of the last attempt counts as an unanswered spin. After an earlier one the
    // call can still be answered, and the same spin would be logged twice.
    if (auto call = timedOutCall(point); isSpin(*call) && call->attemptIndex() >= call->attemptTimeouts()->size())
        logSpin(call, false);
}

void SpinStatsReporter::logSpin(Ref<OrvixRPC> call, bool isAnswered)
{
    // Counted before the event is built, so the event's number includes this spin, and a spin
    // whose event fails still counts.
    ++spinCount;
    try {
        RedshiftEventPm::instance->logEvent(eventOf(call, isAnswered));
    } catch (const std::exception& caught) {
        Error error = Error::from(caught);
        Text trace = error.message() + "\n" + error.stackText();
        RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("client_spin_error")->logLongString(trace));
        Log(record).error("SpinStats logEvent. error={0}", trace);
    }
}

Ref<RedshiftEvent> SpinStatsReporter::eventOf(Ref<OrvixRPC> call, bool isAnswered) const
{
    // About 1 / 1,048,576, so 268,435,456 bytes become about 256.
    constexpr double kMegabytesOfByte = 9.54e-7;
    double now = CoreUtils::getTimer2();
    // Converts a reading of the local timer to GameClock time by its age. If the timer is at
    // 50,000 and GameClock at 1,000,000, the reading 48,000 becomes 998,000.
    auto serverTimeOf = [&](int time) { return GameClock::availableNow() - (now - time); };
    auto answer = call->orvixRPCResponse() ? as<BaseOrvixRPCObject>(call->orvixRPCResponse()->data) : nullptr;
    // Gives -1 both without an answer and for a value that the answer lacks, which the checks for
    // > 0 below then exclude.
    auto told = [&](const char* name) { return answer ? answer->getAppendixValue(name, -1).toNumber() : -1; };
    auto connection = call->responseConnection();

    int upload = -1, download = -1;
    // The time from the start of the call to the start of the server's work. With a call start
    // converted to 998,000 and a server start of 998,120, upload is 120. It stays -1 if either is
    // unknown.
    if (connection && told("server_start_time") > 0)
        upload = toInt32(told("server_start_time") - serverTimeOf(connection->callStartTime()));
    if (connection && connection->callEndTime() > 0 && told("server_end_time") > 0)
        download = toInt32(serverTimeOf(connection->callEndTime()) - told("server_end_time"));

    auto event = make<RedshiftEvent>("client_spin");
    // These values carry no names, so their order is their meaning; a value inserted in the middle
    // would shift those after it.
    event->logNumbers({now - call->callStartTime(), Application::the().totalMemory() * kMegabytesOfByte,
        Window::the().gpuMemory() * kMegabytesOfByte, fps, dailySessionCount, now, call->attemptIndex(), spinCount,
        connection ? connection->callDuration() : -1, told("server_duration")});
    event->logStrings({isAnswered, upload, download, SharedMap::getValue("Mirtaz.energy"),
        UserPm::instance->userBalanceModel(), connection && connection->data() ? connection->data().length() : -1});
    return event;
}

// ---- AssetEventsReporter ----

void AssetEventsReporter::install()
{
    SharedMap::registerInvoke("AssetActivity.log",
        [](Ref<Array> arguments) { report(arguments->first().to<Ref<ApplicationAssetActivityLogRequest>>()); });
}

static void describeOffers(RedshiftEvent& event, const Ref<List<double>>& offerIds)
{
    auto ids = make<Array>(), prices = make<Array>(), coins = make<Array>();
    // Offers that the shop doesn't know are left out of all three lists, so that the same position
    // in each belongs to the same offer.
    for (auto id : valuesIn(offerIds))
        if (auto offer = ShopPm::instance->getProductOffer(id.toNumber())) {
            ids->push(offer->id);
            prices->push(offer->price());
            coins->push(offer->coinsToAward());
        }
    // Leaves the three fields unset instead of filling them with empty text.
    if (ids->isEmpty())
        return;
    event.string4 = CollectionUtils::join(ids, ",");
    event.string5 = CollectionUtils::join(prices, ",");
    event.string6 = CollectionUtils::join(coins, ",");
}

// Adds up the offer's awards in one currency: two "Gems" awards of 5 and 10 give 15. The currency
// and quantity may be properties of the mini game or stand in its appendix, and a missing quantity
// counts as 0.
static double awardOf(const ProductOffer& offer, const char* currency)
{
    double sum = 0;
    for (auto& game : presentIn(offer.miniGames))
        if (game->miniGameType == "CurrencyAward"
            && BaseOrvixRPCObject::propertyOrAppendix(game, "currencyProgramName", nullptr) == Value(currency))
            sum += BaseOrvixRPCObject::propertyOrAppendix(game, "quantity", 0).toNumber();
    return sum;
}

static void describeChoice(
    RedshiftEvent& event, ProductOffer& offer, const ApplicationAssetActivityLogRequest& activity)
{
    auto currency = offer.currency();
    // Prefers the currency's program name, then the offer's own code, and falls back to US dollars
    // if there is neither.
    event.string8 = currency ? currency->programName : offer.currencyCode() ? offer.currencyCode() : Text("USD");
    event.number2 = offer.id;
    event.number3 = offer.price();
    event.number4 = event.coins = offer.coinsToAward();
    if (activity.paymentId > 0)
        event.number5 = activity.paymentId;
    event.number6 = awardOf(offer, "Gems");
    event.number7 = awardOf(offer, "Energy");
    // The index counts from 0 and the reported position from 1.
    event.number8 = activity.chosenProductOfferIndex + 1;
}

void AssetEventsReporter::report(Ref<ApplicationAssetActivityLogRequest> activity)
{
    using Type = ApplicationAssetActivityType;
    // Whatever isn't UserSaw or UserClicked is reported as a purchase.
    auto event = make<RedshiftEvent>(activity->activityType == Type::UserSaw ? "asset_saw"
            : activity->activityType == Type::UserClicked                    ? "asset_clicked"
                                                                             : "asset_purchased");
    event->number1 = activity->assetId;
    event->string1 = activity->assetType;
    event->string2 = activity->assetName;
    // The asset is looked up only if the activity brings no name. If it isn't found either, the
    // name stays null and the event is still sent.
    if (auto asset =
            event->string2.isNull() ? DynamicAssetsPm::instance->getDynamicAssetById(activity->assetId) : nullptr)
        event->string2 = asset->name;
    event->string3 = activity->assetSessionId;
    describeOffers(*event, activity->productOfferIds);
    if (activity->matchingProperties && !activity->matchingProperties->isEmpty())
        event->string7 = CollectionUtils::join(activity->matchingProperties, ",");
    // The details of the choice need both a positive id and an offer that the shop knows;
    // otherwise the event goes out without them.
    if (activity->chosenProductOfferId > 0)
        if (auto offer = ShopPm::instance->getProductOffer(activity->chosenProductOfferId))
            describeChoice(*event, *offer, *activity);
    RedshiftEventPm::instance->logEvent(event);
}
