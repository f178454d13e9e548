/*
 * Shows the deployments from the boot response and sends the tester's choice to the server if the
 * list was opened. Each way out leads to close(), which ends the task: the timer goes there
 * directly, and the buttons go through confirm(), which may first wait for the server's new module
 * library. Opening the list or switching the cache option hides the timer, so from then on the
 * tester has to confirm.
 */
#include "ui/application/demo/ApplicationDeploymentChooser.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SimpleList.h"
#include "common/gui/SmartButton.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationBootLogin.h"
#include "data/app/ApplicationDeployment.h"
#include "data/app/ModuleLibrary.h"
#include "modules/DeviceHelpers.h"
#include "platform/display/TextField.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(ApplicationDeploymentChooser::record);

using Chooser = ApplicationDeploymentChooser;

constexpr auto kDeleteCache = "delete_mobile_cache";

static Value storedPlayerId() { return HostCookieManager::getAppCookie()->read("USER_ID", -1); }

// ---- The deployment ----

ApplicationDeploymentChooser::ApplicationDeploymentChooser(Ref<RaraClip> view) : _view(view) { view->setVisible(true); }

void ApplicationDeploymentChooser::executeImpl(Ref<ExecutionContext>)
{
    _startTime = CoreUtils::getTimer2();
    logger.info("Chooser Starting!");
    auto boot = ApplicationBootLoginResponse::Response;
    // Without a boot response the list is built from an empty value, so the chooser still opens.
    auto deployments = listOf<ApplicationDeployment>(boot ? Value(boot->applicationDeployments) : Value());
    _list = SimpleList::init(_view->fishRaraClip("applicationList"), deployments, "name",
        {this, [this](Ref<SimpleListSelectionEvent> event) { choose(event->item.as<ApplicationDeployment>()); }});
    // Must follow the creation of the list, because choose() hides the list's view. Preselecting
    // the first deployment doesn't set _deploymentsChanged, so confirming it without an edit sends
    // nothing.
    choose(deployments->isEmpty() ? nullptr : deployments->first());
    showPlayerAndVersion();
    offerCacheSwitch();

    onClick("applicationEditButton", {this, &Chooser::edit});
    onClick("okButton", {this, &Chooser::confirm});
    // The flag has to be in the shared map before confirm() is called, because confirm() can
    // complete the task at once.
    onClick("patchButton", {this, [this] {
                                ScriptingUtils::sharedHashMap()->put(AssetPatchManager::kShowList, true);
                                confirm();
                            }});
    _timer = _view->fishRaraClip("timer");
    // The clip may still reach its end while it is hidden, so its visibility decides here whether
    // the chooser closes.
    _timer->addEventListener("complete", {this, [this] { _timer->visible() ? close() : void(); }});
    _timer->gotoAndPlayFrame(0);
}

// Adds the action only if the view has a button with this name, so a layout may leave buttons out.
void ApplicationDeploymentChooser::onClick(Text buttonName, Function<void()> action)
{
    if (auto button = _view->fishSmartButton(buttonName))
        button->clicked()->add(action);
}

void ApplicationDeploymentChooser::showPlayerAndVersion()
{
    // A stored id such as "12,345" is shown as "12-345". If no id is stored, the label shows -1.
    ContainerUtils::updateSmartTextField(
        _view, "playerIdLabel", "Player Id: " + storedPlayerId().toText().replaceAll(",", "-"));
    Text version = "Version: " + HostVarsManager::getApplicationVersion();
    if (OrvixEnvironment::isNotInProduction())
        version += " " + HostVarsManager::getString("buildTime", "-err-");
    ContainerUtils::updateSmartTextField(_view, "versionLabel", version);
}

void ApplicationDeploymentChooser::offerCacheSwitch()
{
    ContainerUtils::setVisible(_view, "designersOptions", OrvixEnvironment::current->isLabMode());
    auto button = _view->fishSmartButton("toggleCacheButton");
    if (!button)
        return;
    // The button starts pressed if no choice has been stored yet. Each click stores the new state
    // at once, without waiting for confirm().
    button->setPressed(HostCookieManager::getAppCookie()->read(kDeleteCache, true).toBoolean());
    button->clicked()->add(this, [this, button] {
        button->setPressed(!button->pressed());
        HostCookieManager::getAppCookie()->write(kDeleteCache, button->pressed());
        _timer->setVisible(false);
    });
}

// Called with null if there are no deployments, which shows "none" in white. Red marks a
// deployment that isn't a public release. Hiding the list here also folds it up after the tester
// has picked an entry.
void ApplicationDeploymentChooser::choose(Ref<ApplicationDeployment> deployment)
{
    _chosen = deployment;
    ContainerUtils::setText(_view, "applicationLabel", deployment ? deployment->name : "none")
        ->setColor(!deployment || deployment->publicRelease ? ColorKeys::white : ColorKeys::red);
    _list->view()->setVisible(false);
}

void ApplicationDeploymentChooser::edit()
{
    // Opening the list already counts as a change. If the tester then picks nothing, confirm()
    // still sends the deployment that was preselected.
    _deploymentsChanged = true;
    _timer->setVisible(false);
    _list->view()->setVisible(!_list->view()->visible());
}

void ApplicationDeploymentChooser::confirm()
{
    // _chosen is null if there was nothing to choose from, and the request below needs its id.
    if (!_deploymentsChanged || !_chosen)
        return close();
    _view->fishRaraClip("loadingClip")->gotoAndPlay("#Show");
    auto request = make<GenericData>()
                       ->add("userId", storedPlayerId())
                       ->add("version", HostVarsManager::getApplicationVersion())
                       ->add("application", _chosen->id);
    // The canvas edition sends the same request to another facade than the other platforms do. The
    // task stays open until onUpdated() is called.
    make<OrvixRPC>(
        Platform::current->isCanvas() ? "webLobbyFacade" : "mobileLobbyFacade", "updateApplicationDeployments", request)
        ->addCallback({this, &Chooser::onUpdated})
        ->call();
}

void ApplicationDeploymentChooser::onUpdated(Ref<ModuleLibrary> library)
{
    logger.info("Module Library after update: {0} {1}", library->id, library->name);
    // Stored before close(), so that whoever reacts to the end of the task finds the new library.
    ApplicationBootLoginResponse::Response->moduleLibrary = library;
    close();
}

void ApplicationDeploymentChooser::close()
{
    logger.info("Chooser Completed! deduction time={0}", CoreUtils::getTimer2() - _startTime);
    // From now on, neither the timer nor the response to a second click can end the task again.
    endCallbacks(this);
    _list->destroy();
    _view->setVisible(false);
    dispatchComplete();
}
