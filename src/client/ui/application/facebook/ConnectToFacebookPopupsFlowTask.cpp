#include "ui/application/facebook/ConnectToFacebookPopupsFlowTask.h"

#include "Platform.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "gameBase/popups/WaitingPopup.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "services/ClientActivity.h"
#include "services/IntervalConfigHelper.h"
#include "services/apple/AppleSignInTask.h"
#include "services/facebook/FacebookService.h"
#include "services/lobby/AccountTakeover.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/facebook/FacebookMobileConnectionTask.h"
#include "ui/lobby/popups/FacebookConnectFailedPopup.h"
#include "ui/lobby/popups/FacebookConnectPopup.h"
#include "ui/lobby/popups/FacebookConnectSucceedPopup.h"

using Flow = ConnectToFacebookPopupsFlowTask;
using Source = FacebookConnectPopupSource;
static constinit Log logger(Flow::record);

// Returns null for buttons, which can always show the invitation.
static Text lastDisplayKey(const Ref<Source>& source)
{
    return source == Source::LobbyLoginFlow ? "ConnectToFacebookPopupsLobbyFlowTask.lastDisplayDate"
        : source == Source::RoomPlayFlow    ? "ConnectToFacebookPopupsRoomFlowTask.lastDisplayDate"
                                            : nullptr;
}

static Ref<ITask> taskIfDue(Ref<Source> source, Text forcingValue, Text intervalParameter, Ref<ITask> defaultTask)
{
    if (Platform::current->isWindows())
        return defaultTask;
    bool isDue = HostVarsManager::getBoolean(forcingValue)
        || (!FacebookService::instance->isUserConfiguredAsConnected()
            && !IntervalConfigHelper::isPlayerBelow("client.facebookConfig.minLevel")
            && IntervalConfigHelper::isDue(intervalParameter, lastDisplayKey(source)));
    return isDue ? Ref<ITask>(make<Flow>(source)) : defaultTask;
}

Ref<ITask> ConnectToFacebookPopupsFlowTask::getTaskOnLobbyLoginFlow(Ref<ITask> defaultTask)
{
    return taskIfDue(Source::LobbyLoginFlow, "displayFacebookConnectPopup",
        "client.facebookConfig.lobbyDisplayInterval", defaultTask);
}

Ref<ITask> ConnectToFacebookPopupsFlowTask::getTaskOnRoomPlayFlow(Ref<ITask> defaultTask)
{
    return taskIfDue(
        Source::RoomPlayFlow, "showFacebookConnectPopup", "client.facebookConfig.roomDisplayInterval", defaultTask);
}

// ---- The invitation ----

void ConnectToFacebookPopupsFlowTask::invite()
{
    if (Text key = lastDisplayKey(_source))
        IntervalConfigHelper::noteDisplay(key);
    auto invitation = make<FacebookConnectPopup>();
    invitation->getCompleteSignal()->addOnce(this, &Flow::onChosen, invitation);
    invitation->show();
}

void ConnectToFacebookPopupsFlowTask::onChosen(Ref<FacebookConnectPopup> invitation)
{
    ClientActivityPm::staticLogClientActivity(
        make<ClientActivity>("ConnectToFacebookPopup")->logBoolean(invitation->connectToFacebookSelected()));
    if (invitation->connectToFacebookSelected())
        connectToFacebook();
    else if (invitation->connectToAppleSelected())
        signInToApple();
    else
        dispatchComplete();
}

// ---- Connecting ----

void ConnectToFacebookPopupsFlowTask::startWaiting()
{
    _waitingPopup = make<WaitingPopup>();
    _waitingPopup->show();
}

void ConnectToFacebookPopupsFlowTask::stopWaiting(Function<void()> next)
{
    auto waiting = std::exchange(_waitingPopup, nullptr);
    waiting ? waiting->close(next) : next();
}

void ConnectToFacebookPopupsFlowTask::connectToFacebook()
{
    startWaiting();
    auto connection = make<FacebookMobileConnectionTask>(true);
    // Continues in a new turn, because the connection still has other listeners to notify.
    connection->getCompleteSignal()->addOnce(this, [this] {
        logger.info("onConnectToFacebookSucceed");
        TimeoutHelper::invokeLater({this, &Flow::onConnectToFacebookCompletedImpl, true}, 1);
    });
    connection->getErrorSignal()->addOnce(this, [this](Text reason) {
        logger.error("onConnectToFacebookFailed. Reason={0}", reason);
        TimeoutHelper::invokeLater({this, &Flow::onConnectToFacebookCompletedImpl, false}, 1);
    });
    try {
        connection->execute();
    } catch (const Error& error) {
        logger.error("Error Connecting to Facebook {0}", error.stackText());
        onConnectToFacebookCompletedImpl(false);
    }
}

void ConnectToFacebookPopupsFlowTask::onConnectToFacebookCompletedImpl(bool succeed)
{
    logger.info("onConnectToFacebookCompletedImpl. succeed: {0}", succeed);
    // Without the native extension, the connection completes although it isn't connected.
    bool isConnected = succeed && FacebookService::instance->isUserConnected();
    stopWaiting({this, isConnected ? &Flow::openFacebookSucceedPopup : &Flow::openFacebookFailedPopup});
}

void ConnectToFacebookPopupsFlowTask::signInToApple()
{
    startWaiting();
    auto signIn = make<AppleSignInTask>();
    auto endLater = [this](Function<void()> next) { TimeoutHelper::invokeLater({this, &Flow::stopWaiting, next}, 1); };
    signIn->getCompleteSignal()->addOnce(this, [this, signIn, endLater] {
        logger.info("onSignInToAppleTaskCompleted");
        if (signIn->canceled)
            endLater({this, &Flow::dispatchComplete});
        else
            endLater({this, &Flow::openAppleSucceedPopup});
    });
    signIn->getErrorSignal()->addOnce(this, [this, endLater](Text reason) {
        logger.error("onSignInToAppleTaskFailed. Reason={0}", reason);
        endLater({this, &Flow::openAppleFailedPopup});
    });
    try {
        signIn->execute();
    } catch (const Error& error) {
        logger.error("{0}", error.stackText());
        stopWaiting({this, &Flow::openAppleFailedPopup});
    }
}

// ---- The result ----

void ConnectToFacebookPopupsFlowTask::openSucceedPopup(bool isApple)
{
    auto login = as<MobileApplicationLoginResponse>(ApplicationPm::instance->applicationLoginResponse());
    // The bonuses are shown once. A player who connects again in this run gets none.
    auto popup =
        make<FacebookConnectSucceedPopup>(login ? std::exchange(login->fbConnectReceivedBonuses, nullptr) : nullptr);
    popup->connectToAppleMode = isApple;
    popup->getCompleteSignal()->addOnce(this, [this] {
        if (!AccountTakeover::restartIfPlayerChanged())
            dispatchComplete();
    });
    popup->show();
}

void ConnectToFacebookPopupsFlowTask::openFailedPopup(bool isApple)
{
    auto popup = make<FacebookConnectFailedPopup>();
    popup->connectToAppleMode = isApple;
    popup->getCompleteSignal()->addOnce(
        this, [this, popup] { popup->connectPressed() ? invite() : dispatchComplete(); });
    popup->show();
}
