#include "ui/application/facebook/ConnectToUserByTokenTask.h"

#include "Brand.h"
#include "Platform.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HashMap.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "gameBase/popups/WaitingPopup.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/lobby/AccountTakeover.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/application/facebook/ConnectToUserByTokenPopup.h"
#include "ui/stickerAlbum/CustomizedPopup.h"
#include "ui/topbar/SettingsPopup.h"

using Binding = ConnectToUserByTokenTask;

static bool isOffered() { return Brand::Harvale->isActive() && Platform::current->isEmulatorOrWindows(); }

// ---- Where it is offered ----

static void offerInTutorial(Ref<Array> arguments)
{
    auto tasks = arguments->valueAt(0).as<TaskSequence>();
    if (isOffered() && tasks)
        tasks->insertTaskAt(tasks->getTasks()->size() - 1, make<Binding>());
}

static void offerInSettings(Ref<AspectJoinPoint> loading)
{
    auto arguments = loading->data().as<ListBase>();
    auto task = arguments->valueAt(1).as<RaraPakAvailabilityTask>();
    if (isOffered() && task && arguments->valueAt(0).as<SettingsPopup>())
        task->setReflectedProperty("_pakName", ConnectToUserByTokenPopup::packageOf("settings-popup-windows"));
}

void ConnectToUserByTokenTask::install()
{
    SharedMap::registerInvoke(
        "SlotsTutorialManager.processFirstDisplayTasks", [](Ref<Array> arguments) { offerInTutorial(arguments); });
    SharedMap::registerInvoke("ConnectToUserByToken.show", [] { make<Binding>()->execute(); });
    ViewInitRequestCommand::register_("ConnectToUserByTokenButton", &Binding::initByRaraClip);
    // This aspect is notified for every popup.
    if (isOffered())
        ScriptingUtils::registerAspect("BaseMessagePopup.initOnTaskCompleted",
            [](Value joinPoint) { offerInSettings(joinPoint.as<AspectJoinPoint>()); });
}

void ConnectToUserByTokenTask::initByRaraClip(Ref<RaraClip> clip)
{
    SmartButton::fromClip(clip)->clicked()->add(clip, [clip] {
        SharedMap::invoke("ConnectToUserByToken.show");
        if (auto popup = BaseMessagePopup::getParentPopup(clip))
            popup->popupCloseRequest();
    });
}

// ---- The connection ----

void ConnectToUserByTokenTask::connect()
{
    if (!isOffered())
        return dispatchComplete();
    auto popup = make<ConnectToUserByTokenPopup>();
    popup->getCompleteSignal()->addOnce(this, &Binding::onIdEntered, popup);
    popup->show();
}

void ConnectToUserByTokenTask::onIdEntered(Ref<ConnectToUserByTokenPopup> popup)
{
    if (!popup->connectClicked)
        return dispatchComplete();
    _waitingPopup = make<WaitingPopup>();
    _waitingPopup->show();

    auto request = make<GenericData>()
                       ->add("facebookId", popup->facebookId)
                       ->add("clientVersion", HostVarsManager::getApplicationVersion())
                       ->add("timezoneOffset", AccountTakeover::timezoneOffset())
                       ->add("userName", TesterActions::userName());
    double userId = UserPm::instance->user->id;
    auto call = make<OrvixRPC>("mobileLobbyFacade", "connectDeviceByFacebookId", request);
    // The id is like a password here: it is enough to get access to the account.
    call->setIsRequestJsonPrintedToLog(false);
    call->setExtraData(userId);
    AccountTakeover::prepare(*call);
    call->addCallback({this, [this, userId](Ref<HashMap> answer) { onAnswer(answer, userId); }})
        ->onFailure({this, &Binding::onFailed})
        ->call();
}

void ConnectToUserByTokenTask::onAnswer(Ref<HashMap> answer, double userId)
{
    if (!answer->getValue("found").toBoolean())
        return onFailed();
    try {
        auto login = answer->getValue("response").as<ApplicationLoginResponse>();
        AccountTakeover::takeOver(login, AccountTakeover::isOfAnotherPlayer(login, userId));
    } catch (const Error& error) {
        Log(record).error("Can't switch to the other account: {0}", error.message());
        return onFailed();
    }
    Function<void()> end = {this, [this] {
                                if (!AccountTakeover::restartIfPlayerChanged())
                                    dispatchComplete();
                            }};
    _waitingPopup->close({this, &Binding::openSucceedPopup, end});
}

void ConnectToUserByTokenTask::onFailed() { _waitingPopup->close({this, &Binding::openFailedPopup}); }

void ConnectToUserByTokenTask::openSucceedPopup(Function<void()> onCloseFunction)
{
    make<CustomizedPopup>(ConnectToUserByTokenPopup::packageOf("facebook/connect-by-token-success-popup"),
        "com.orvanta.ConnectByTokenSucceedPopup")
        ->closeButton()
        ->label("welcomeLabel", UserPm::instance->user->firstName.toUpper())
        ->onComplete(onCloseFunction ? onCloseFunction : Function<void()>(this, &Binding::dispatchComplete))
        ->show();
}

void ConnectToUserByTokenTask::openFailedPopup()
{
    make<CustomizedPopup>(ConnectToUserByTokenPopup::packageOf("facebook/connect-by-token-error-popup"),
        "com.orvanta.ConnectByTokenFailedPopup")
        ->closeButton()
        ->onComplete({this, &Binding::dispatchComplete})
        ->show();
}
