/*
 * Offers the challenge features to scripts as named functions in the SharedMap.
 * registerChallenges() only registers them; models and views are touched when a script makes a
 * call. Arguments arrive as an array and are picked by position, so the names and the argument
 * order are a contract with the scripts. Longer bodies are kept in the functions above the
 * registration, which add to the task sequence or asset list that the caller passes in.
 */
#include "modules/SharedMapHelper.h"

#include "common/utils/ListSearch.h"
#include "data/challenge/ChallengeData.h"
#include "modules/ModuleAppendices.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/challenge/SlotRoomChallengePm.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/challenge/ChallengeViews.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/rooms/load/PakRemoteAsset.h"

using Arguments = Ref<Array>;

// Converts one argument to a reference of the wanted type. The caller must know which type the
// script passes at that position.
template <class T> static Ref<T> at(const Arguments& arguments, int index)
{
    return arguments->valueAt(index).to<Ref<T>>();
}

// Expects five arguments: the challenge, the clip, two flags for init() and whether the view
// destroys itself when removed. The last is set before init(), so it already applies while the
// view is being set up.
static void initView(Arguments arguments)
{
    auto challenge = at<ChallengeData>(arguments, 0);
    auto view = make<NewChallengeView>(challenge);
    view->destroysWhenRemoved = arguments->valueAt(4).to<bool>();
    view->init(
        at<RaraClip>(arguments, 1), challenge, arguments->valueAt(2).to<bool>(), arguments->valueAt(3).to<bool>());
}

// Without a challenge model for the room, or if that model wants no progress popup, the sequence
// stays as it was.
static void addRoomPopups(Arguments arguments)
{
    auto room = SlotRoomChallengePm::instance;
    if (!room || !room->shouldShowProgressPopup())
        return;
    auto tasks = at<TaskSequence>(arguments, 0);
    for (auto challenge : room->challengeDataList()) {
        // A popup needs a package and the flag for the room login, and the challenge must not have
        // been completed before.
        if (!challenge->popupsPakUrl || !challenge->showPopupOnRoomLogin || challenge->isChallengeCompletedBefore())
            continue;
        if (challenge->newVersion)
            tasks->appendTask(make<NewChallengePopup>(challenge));
        else
            tasks->appendTask(make<ChallengeProgressPopup>(ChallengeProgressPopupMode::Static, challenge));
    }
}

static void addRoomAssets(Arguments arguments)
{
    auto add = [&](Text url) {
        at<List<Ref<RemoteAsset>>>(arguments, 0)->push(make<PakRemoteAsset>(url)->asOptional());
    };
    auto response = at<BaseOrvixRPCObject>(arguments, 1);
    // Reads the list from the response's appendix, where ModuleAppendices stores it when the room
    // login is parsed, and not from the room's model.
    for (auto challenge : listOf<ChallengeData>(response->getAppendixValue("challengeDataList"))) {
        if (challenge->roomPakUrl)
            add(challenge->roomPakUrl);
        // The tutorial leaves out only the popups. A challenge with both packages and the flag set
        // adds two assets normally, but one in tutorial mode.
        if (!SharedSlotRoomVars::instance()->loadInTutorialMode && challenge->popupsPakUrl
            && challenge->showPopupOnRoomLogin)
            add(challenge->popupsPakUrl);
    }
}

// `put` is a pointer to putList() or to putRecord(), which share one signature. The arguments are
// the JSON, the key to read, the response and the name in the appendix.
static void parse(const Arguments& arguments, decltype(ModuleAppendices::putList) put)
{
    put(at<JSONObject>(arguments, 0), arguments->valueAt(1).to<Text>(), at<BaseOrvixRPCObject>(arguments, 2),
        arguments->valueAt(3).to<Text>());
}

void SharedMapHelper::registerChallenges()
{
    SharedMap::registerInvoke("Challenge.getChallengeById", [](Arguments arguments) {
        return ChallengePm::instance->getChallengeById(arguments->valueAt(0).to<double>());
    });
    SharedMap::registerInvoke("Challenge.getChallengeByProgramName", [](Arguments arguments) {
        return ChallengePm::instance->getChallengeByProgramName(arguments->valueAt(0).to<Text>());
    });
    SharedMap::registerInvoke("Challenge.getChallengeGroup", [] { return ChallengePm::instance->challengeGroup(); });
    SharedMap::registerInvoke(
        "Challenge.getSystemChallengeInGroup", [] { return ChallengePm::instance->systemChallengeInGroup(); });
    SharedMap::registerInvoke("SlotRoomChallengePm.updateChallenges", [](Arguments arguments) {
        // Null is passed on as null instead of being turned into a list, so the model can tell it
        // from an empty list.
        Value list = arguments->valueAt(0);
        SlotRoomChallengePm::instance->updateChallenges(list.isNull() ? nullptr : listOf<ChallengeData>(list));
    });

    SharedMap::registerInvoke("NewChallengeView.init", [](Arguments arguments) { initView(arguments); });
    SharedMap::registerInvoke("ChallengeTopBarView.processTopBar", [](Arguments arguments) {
        // The view is returned so that the script can go on using it. Each call creates a new one.
        auto view = make<ChallengeTopBarView>();
        view->processTopBar(at<RaraClip>(arguments, 0));
        return view;
    });
    SharedMap::registerInvoke("ChallengeViewManager.create", [] { return make<ChallengeViewManager>(); });
    // Creates a manager of its own and doesn't use one from `ChallengeViewManager.create`.
    SharedMap::registerInvoke("ChallengeViewManager.processClip", [](Arguments arguments) {
        auto manager = make<ChallengeViewManager>();
        manager->processClip(at<RaraClip>(arguments, 0));
        return manager;
    });
    SharedMap::registerInvoke("ChallengeLobbyView.getPakUrl", [] { return ChallengeLobbyView::getPakUrl(); });
    SharedMap::registerInvoke("ChallengeLobbyView.getChallengeLobbyViewNewOrOld",
        [] { return ChallengeLobbyView::getChallengeLobbyViewNewOrOld(); });

    SharedMap::registerInvoke("ChallengeTask.create", [] { return make<ChallengeTask>(); });
    SharedMap::registerInvoke("Challenge.createUpdateTasksFromChallengeDataList", [](Arguments arguments) {
        return ChallengePm::instance->createUpdateTasksFromChallengeDataList(at<ChallengeDataList>(arguments, 0));
    });
    SharedMap::registerInvoke("Challenge.createPaymentCompletedTasks", [](Arguments arguments) {
        return ChallengePm::instance->createPaymentCompletedTasks(at<PaymentSuccessMessage>(arguments, 0));
    });
    SharedMap::registerInvoke("Challenge.addLobbySystemChallengePopupOnAppLogin", [](Arguments arguments) {
        // There may be no popup to show; the sequence then remains unchanged.
        if (auto popup = ChallengePm::instance->getLobbySystemChallengePopupOnAppLogin())
            at<TaskSequence>(arguments, 0)->appendTask(popup);
    });
    SharedMap::registerInvoke(
        "SlotRoomManagerBase.addChallenges", [](Arguments arguments) { addRoomPopups(arguments); });
    SharedMap::registerInvoke(
        "Challenge.addRoomLoginChallengeAssets", [](Arguments arguments) { addRoomAssets(arguments); });

    // Takes just the JSON and the response, because key and name are fixed. The response is
    // therefore argument 1 here, but argument 2 in the two functions below.
    SharedMap::registerInvoke("Challenge.parseAppLoginChallenge", [](Arguments arguments) {
        ModuleAppendices::putRecord(at<JSONObject>(arguments, 0), "appLoginChallenge",
            at<BaseOrvixRPCObject>(arguments, 1), "appLoginChallenge");
    });
    SharedMap::registerInvoke(
        "Challenge.parseChallengeDatas", [](Arguments arguments) { parse(arguments, ModuleAppendices::putList); });
    // Despite the similar names, this one reads a single record, while
    // `Challenge.parseChallengeDatas` reads an array. Swapping them would store the wrong type in
    // the appendix.
    SharedMap::registerInvoke(
        "Challenge.parseChallengeDataList", [](Arguments arguments) { parse(arguments, ModuleAppendices::putRecord); });
}
