/*
 * Extends server responses with module data while they are being parsed. install() registers a
 * handler for each supported response; the handler gets the response and its JSON from
 * ReadAnswer::at() and copies entries into the appendix. Each read has its own guard, so a bad
 * entry doesn't cost the ones after it. The handlers must be registered before the responses
 * arrive, or the appendix lacks these entries.
 */
#include "modules/ModuleAppendices.h"

#include "Brand.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "data/club/AppLoginClubData.h"

namespace {
// A response that has already read its own fields.
struct ReadAnswer {
    Ref<BaseOrvixRPCObject> object;
    Ref<JSONObject> json;

    static std::optional<ReadAnswer> at(const AspectJoinPoint& point)
    {
        auto data = point.data().to<Ref<Record>>();
        // In any other phase the handlers get no answer and return without touching the response.
        if (data->get("phase").toInt() != 2)
            return std::nullopt;
        return ReadAnswer{
            data->get("orvixRPCObject").to<Ref<BaseOrvixRPCObject>>(), data->get("jsonObject").to<Ref<JSONObject>>()};
    }
    // These functions return false if the entry can't be read. The error is reported, and the answer stays useful
    // without the feature that the entry belongs to.
    bool record(const Text& key) const
    {
        return tryTo([&] { ModuleAppendices::putRecord(json, key, object, key); });
    }
    bool list(const Text& key) const
    {
        return tryTo([&] { ModuleAppendices::putList(json, key, object, key); });
    }
    template <class F> static bool tryTo(F read)
    {
        // Set only after read() has come to its end, so a read that breaks off leaves it false. A
        // missing key is no failure: it stores null and counts as read.
        bool isRead = false;
        turn([&] {
            read();
            isRead = true;
        });
        return isRead;
    }
};
} // namespace

void ModuleAppendices::install()
{
    ScriptingUtils::registerAspect("OrvixRPCObject.Aspect.71", &ModuleAppendices::parseApplicationLogin);
    ScriptingUtils::registerAspect("OrvixRPCObject.Aspect.73", &ModuleAppendices::parseApplicationLogin);
    ScriptingUtils::registerAspect("OrvixRPCObject.Aspect.130", &ModuleAppendices::parseSlotRoomLogin);
    ScriptingUtils::registerAspect("OrvixRPCObject.Aspect.315", &ModuleAppendices::parseSpin);
}

void ModuleAppendices::putRecord(Ref<JSONObject> json, Text key, Ref<BaseOrvixRPCObject> object, Text name)
{
    object->putAppendix(name, json->fromRPCType(key));
}

void ModuleAppendices::putList(Ref<JSONObject> json, Text key, Ref<BaseOrvixRPCObject> object, Text name)
{
    object->putAppendix(name, json->fromRPCArray(key, make<Array>()));
}

void ModuleAppendices::parseApplicationLogin(Ref<AspectJoinPoint> point)
{
    auto answer = ReadAnswer::at(*point);
    if (!answer)
        return;
    answer->list("stickerAlbums");
    // Nobody can play the Mirtaz edition without a team.
    if (!answer->list("buddyTeams") && Brand::Mirtaz->isActive())
        point->setHaltExecution(true);
    // Halting doesn't leave this function, so the remaining entries are read in either case.
    answer->list("prizeQuests");
    answer->record("appLoginCashRace");
    // Splits one record into two appendix entries. Without club data, both are null.
    answer->tryTo([&] {
        auto clubs = as<AppLoginClubData>(answer->json->fromRPCType("appLoginClubData"));
        answer->object->putAppendix("clubGroups", clubs ? Value(clubs->clubGroups) : nullptr);
        answer->object->putAppendix("lastGiftAskingTime", clubs ? Value(clubs->lastGiftAskingTime) : nullptr);
    });
    answer->list("timeProgressiveJackpots");
    answer->record("appLoginChallenge");
    answer->tryTo([&] {
        // This object reads its fields from the top level of the same JSON, not from a key of its
        // own. It is stored before it is filled, so it is in the appendix even if reading breaks
        // off halfway.
        auto more = make<ApplicationLoginResponse2>();
        answer->object->putAppendix("ApplicationLoginResponse2", more);
        more->processJSONObject(answer->json);
    });
    answer->record("puzzleSale");
    answer->record("inviteFriend");
}

void ModuleAppendices::parseSlotRoomLogin(Ref<AspectJoinPoint> point)
{
    if (auto answer = ReadAnswer::at(*point)) {
        answer->record("buddyGameData");
        answer->list("cashRaces");
        answer->list("challengeDataList");
    }
}

void ModuleAppendices::parseSpin(Ref<AspectJoinPoint> point)
{
    if (auto answer = ReadAnswer::at(*point)) {
        answer->record("buddyGameData");
        // A spin carries a single race under `cashRace`, while the room login has a list under
        // `cashRaces`.
        answer->record("cashRace");
        answer->record("clubsGameData");
        answer->list("challengeDataList");
    }
}
