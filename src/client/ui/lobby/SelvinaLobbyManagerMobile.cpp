/*
 * Supplies the device-specific parts of the lobby and runs the popups after the login as a chain
 * of task sequences. handleFlowOnAppLogin() starts the first phase, and the complete signal of a
 * phase calls the method that builds the next one. Conditions are therefore checked when a phase
 * is put together, not at the login. The chain ends early if the player goes straight to a room.
 * Hooks, scripts and listeners can add to the phases or take them over.
 */
#include "ui/lobby/SelvinaLobbyManagerMobile.h"

#include "Platform.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "platform/log/Log.h"
#include "pm/HappyHourPm.h"
#include "pm/InboxPm.h"
#include "pm/LobbyPm.h"
#include "pm/LotteryPm.h"
#include "pm/vip/VipLevelPm.h"
#include "runtime/Turn.h"
#include "services/device/MobileWebServices.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "services/shop/PaymentsService.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/TandivoGameControllerMobile.h"
#include "ui/application/demo/AlternateNowNotificationTask.h"
#include "ui/application/facebook/ConnectToFacebookPopupsFlowTask.h"
#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/happyhour/HappyHourHelper.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/leaderboards/BetLeaderboardsEndPopupsTask.h"
#include "ui/leaderboards/SlotLeaderboardsEndPopupsTask.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/login/RewardClubCoinsPerkPopupsTask.h"
#include "ui/lobby/login/ShowPromotionsOnLoginTask.h"
#include "ui/lobby/popups/EmailCapturePopup.h"
#include "ui/lottery/LotteryCompletedGamesTask.h"
#include "ui/raraJackpot/RaraJackpotsEndedPopupsTask.h"
#include "ui/tournaments/TournamentEndedPopupsTask.h"
#include "ui/vip/VipPopups.h"

static constinit Log logger(SelvinaLobbyManagerMobile::record);

Ref<LobbyMainStage> SelvinaLobbyManagerMobile::createLobbyMainStage()
{
    // This class also serves Windows, where the web variant of the main stage is used.
    if (Platform::current->isWindows())
        return make<LobbyMainStageWeb>();
    return make<LobbyMainStageMobile>();
}

void SelvinaLobbyManagerMobile::addLobbyToStage() { TandivoGameControllerMobile::instance->addChild(lobbyContainer()); }

void SelvinaLobbyManagerMobile::destroy()
{
    logger.info("SelvinaLobbyViewMobile destroy - begin");
    SelvinaLobbyManager::destroy();
    logger.info("SelvinaLobbyView destroy - completed");
}

// ---- The popups after the login ----

// Appends a task that a module or a script provides. There may be none, and an error is only reported.
template <class Creator> static void appendSupplied(const Ref<TaskSequence>& tasks, Creator create)
{
    turn([&] {
        if (Ref<ITask> task = create())
            tasks->appendTask(task);
    });
}

// Callers connect the complete signal before this call, because a sequence with nothing to wait
// for could otherwise end unnoticed and break the chain.
static void runPhase(const Ref<TaskSequence>& tasks)
{
    tasks->setSkipsFailures(true);
    tasks->execute();
}

void SelvinaLobbyManagerMobile::handleFlowOnAppLogin()
{
    logger.info("handleFlowOnAppLogin - begin");
    // Comes first, so that the page is open and the music requested before a popup appears.
    SelvinaLobbyManager::handleFlowOnAppLogin();
    PaymentsService::resume();
    // The later phases hang on the complete signal of the first one, so leaving here omits all
    // three.
    if (TutorialHelper::instance->isLoadAppStraightToRoom())
        return;

    auto tasks = make<TaskSequence>();
    if (auto versions = MobileWebServices::newAppVersionService; versions->shouldShowUpgradePopup())
        tasks->appendTask(versions->getPopup());
    tasks->appendTask(ConnectToFacebookPopupsFlowTask::getTaskOnLobbyLoginFlow(make<NoOpTask>()));
    tasks->getCompleteSignal()->addOnce(this, &SelvinaLobbyManagerMobile::continueLoginFlowAfterFacebook);
    runPhase(tasks);
    // This hook is notified when the phase is already running. Its answer only decides about the
    // log entry, unlike in the later phases, where it can prevent the start.
    if (!notifyAspect<"SelvinaLobbyManagerMobile.loginP1Tasks">(tasks))
        logger.info("handleFlowOnAppLogin - complete");
}

void SelvinaLobbyManagerMobile::continueLoginFlowAfterFacebook()
{
    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<AlternateNowNotificationTask>());
    appendRewards(tasks);
    // Listeners receive the sequence itself and can append their own tasks. This has to happen
    // before the phase runs; their tasks come after the rewards and before the room or the
    // promotions.
    loginPhase2Tasks()->dispatchInTurns(tasks);
    turn([&] { SharedMap::invoke("Challenge.addLobbySystemChallengePopupOnAppLogin", arrayOf(tasks)); });
    // If the address names a room, the player goes there after the rewards. The promotions and the
    // third phase are left out, because continueLoginFlowAfterPromotions() isn't connected in this
    // case.
    if (auto room = lobbyPm->getRoomByURL()) {
        tasks->appendMethod({lobbyPm, &LobbyPm::requestLoginToRoomById}, {room->id});
        // A step of its own after the request, so the room isn't requested again by a later flow.
        // As the sequence skips failures, this also runs if the request fails.
        tasks->appendMethod([] { LobbyPm::forgetRoomOfURL(); });
    } else {
        tasks->appendTask(make<ShowPromotionsOnLoginTask>());
        tasks->appendTask(make<EmailCapturePopup>());
        tasks->getCompleteSignal()->addOnce(this, &SelvinaLobbyManagerMobile::continueLoginFlowAfterPromotions);
    }
    // The second hook is only asked if the first one declines. Whichever accepts becomes
    // responsible for running the sequence, which also leads to the third phase.
    if (notifyAspect<"SelvinaLobbyManagerMobile.continueLoginFlowAfterFacebook">(tasks)
        || notifyAspect<"SelvinaLobbyManager.loginP2Tasks">(tasks))
        return;
    runPhase(tasks);
}

// The order of the calls is the order in which the player sees the rewards. The conditions are
// evaluated now, so a change while an earlier popup is open has no effect on the list.
void SelvinaLobbyManagerMobile::appendRewards(Ref<TaskSequence> tasks)
{
    if (LotteryPm::instance->hasCompletedLotteryGames())
        tasks->appendTask(make<LotteryCompletedGamesTask>());
    if (vipLevelPm->shouldShowVipUpgradeMessage())
        tasks->appendTask(make<VipLevelUpPopup>());
    appendSupplied(tasks, [] { return SharedMap::invoke("DailyBonus.createAppLoginTask").as<ITask>(); });
    tasks->appendTask(make<RewardClubCoinsPerkPopupsTask>());
    if (happyHourPm->shouldShowHappyHourOnScreen())
        tasks->appendTask(HappyHourHelper::createHappyHourPopup());
}

void SelvinaLobbyManagerMobile::continueLoginFlowAfterPromotions()
{
    logger.debug("continueLoginFlowAfterPromotions - begin");
    auto tasks = make<TaskSequence>();
    // Without a popup sequence for this event, or after an error, the phase simply begins with the
    // jackpots.
    appendSupplied(tasks,
        [] { return ApplicationPopupHelper::getPopupDisplaySequence(ApplicationPopupEvent::LoginToApplication); });
    tasks->appendTask(make<RaraJackpotsEndedPopupsTask>());
    tasks->appendTask(make<BetLeaderboardsEndPopupsTask>());
    tasks->appendTask(make<SlotLeaderboardsEndPopupsTask>());
    tasks->appendTask(make<TournamentEndedPopupsTask>());
    appendSupplied(tasks, [this] { return createClubNotificationTask(); });
    // The interstitial follows the popups about results and clubs, and a message that opens by
    // itself comes last.
    tasks->appendTask(ExternalAdsService::instance->getShowInterstitialTask(InterstitialEvent::LoginToApp));
    if (InboxPm::instance->hasAutoOpenMessage())
        tasks->appendTask(make<PlayerInboxPopup>());
    if (!notifyAspect<"SelvinaLobbyManager.loginP3Tasks">(tasks))
        runPhase(tasks);
}

Ref<ITask> SelvinaLobbyManagerMobile::createClubNotificationTask()
{
    // The outer result says whether a hook has answered, the inner one is its task. If that task
    // is null, appendSupplied() adds nothing.
    if (auto replaced = notifyAspect<"SelvinaLobbyManagerMobile.createClubNotificationTask", Ref<ITask>>(this))
        return *replaced;
    // Created by name, so this code doesn't depend on the class at compile time.
    return Value(RaraUtils::createInstance("com.orvanta.client.pm.club.ShowClubNotificationTask")).as<ITask>();
}
