#include "modules/ModuleAppendices.h"

#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "data/club/AppLoginClubData.h"

namespace {
// An answer that has read its own fields.
struct ReadAnswer {
    Ref<BaseOrvixRPCObject> object;
    Ref<JSONObject> json;

    static std::optional<ReadAnswer> at(const AspectJoinPoint& point)
    {
        auto data = point.data().to<Ref<Record>>();
        if (data->get("phase").toInt() != 2)
            return std::nullopt;
        return ReadAnswer{
            data->get("orvixRPCObject").to<Ref<BaseOrvixRPCObject>>(), data->get("jsonObject").to<Ref<JSONObject>>()};
    }
    void record(const Text& key) const { ModuleAppendices::putRecord(json, key, object, key); }
    void list(const Text& key) const { ModuleAppendices::putList(json, key, object, key); }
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
    answer->list("buddyTeams");
    answer->list("prizeQuests");
    answer->record("appLoginCashRace");
    auto clubs = as<AppLoginClubData>(answer->json->fromRPCType("appLoginClubData"));
    answer->object->putAppendix("clubGroups", clubs ? Value(clubs->clubGroups) : nullptr);
    answer->object->putAppendix("lastGiftAskingTime", clubs ? Value(clubs->lastGiftAskingTime) : nullptr);
    answer->list("timeProgressiveJackpots");
    answer->record("appLoginChallenge");
    auto more = make<ApplicationLoginResponse2>();
    more->processJSONObject(answer->json);
    answer->object->putAppendix("ApplicationLoginResponse2", more);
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
        answer->record("cashRace");
        answer->record("clubsGameData");
        answer->list("challengeDataList");
    }
}
