/*
 * Runs a new player's first steps as a sequence of tasks: a welcome popup, the Facebook connection
 * flow, then a hint on the spin button. The popup puts a balance of zero on display when it opens
 * and restores it from the model when it is hidden; in between, a click on its button sends coins
 * to the top bar. The hint holds back the player's click until its closing animation ends, then
 * executes it and completes the task. A non-null dimmer marks the time in which the hint can still
 * be dismissed.
 */
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/VersionNumberUtils.h"
#include "data/promotion/PromotionData.h"
#include "gameBase/popups/ContainerDimmer.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/PromotionPm.h"
#include "pm/UserPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/GameTutorialSounds.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/tutorial/SlotsTutorialManager.h"
#include "v00/ui/slot/tutorial/SpinTheReelsTutorialTask.h"
#include "v00/ui/slot/tutorial/TutorialWelcomePopup.h"

static constexpr double kDimmerStrength = 0.7;
// For the coins to arrive, in milliseconds.
static constexpr int kCloseDelay = 1500;

Ref<ITask> SlotsTutorialManager::getFirstDisplayTask()
{
    // A hook can supply another task, and then neither the sequence nor the shared event below is
    // used.
    if (notifyAspect<"SlotsTutorialManager.getFirstDisplayTask">(this))
        return replacedResult<Ref<ITask>>();
    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<TutorialWelcomePopup>());
    tasks->appendTask(FacebookService::instance->getConnectToFacebookPopupsFlowTask());
    tasks->appendTask(make<SpinTheReelsTutorialTask>());
    // Receivers get the sequence itself before it is returned, so they can still change its steps.
    SharedMap::invoke("SlotsTutorialManager.processFirstDisplayTasks", arrayOf(tasks));
    return tasks;
}

// ---- TutorialWelcomePopup ----

TutorialWelcomePopup::TutorialWelcomePopup()
{
    // The versions are compared as numbers, because as text 11.0.9 would sort after 11.0.30.
    _closePopupOnBackButton =
        HostVarsManager::getApplicationVersionNumeric() >= VersionNumberUtils::toNumeric("11.0.30");
}

void TutorialWelcomePopup::showImpl()
{
    initOnRaraPakInGpu(
        BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/tutorial-welcome-popup.starpak"),
        {this, &TutorialWelcomePopup::init});
}

void TutorialWelcomePopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.tutorial.WelcomePopup");
    // The amount comes from the model, so the zero that beforeShowPopup() puts on display does not
    // affect it.
    welcomeBonusLabel = ContainerUtils::updateSmartTextField(
        popup, "welcomeBonusLabel", NumberFormatUtils::formatNumber(UserPm::instance->userBalanceModel()));
    playButton = ContainerUtils::fishSmartButton(popup, "playButton", {this, &TutorialWelcomePopup::onPlayClicked});
}

void TutorialWelcomePopup::beforeShowPopup()
{
    UserPm::instance->updateOnlyVisualBalance(0);
    if (auto promotion = PromotionPm::instance->promotion())
        promotion->markSeenByUser();
    GameTutorialSounds::instance()->WelcomePopupOpen->play();
}

// The offer to connect an account comes next.
void TutorialWelcomePopup::popupShown()
{
    if (!Platform::current->isWindows())
        RaraPakAvailabilityTask::getTaskRace(
            LazyFeature::FacebookConnectPopup->urlsAsStrings(), AvailabilityLevel::RAM, 1)
            ->execute();
}

void TutorialWelcomePopup::onPlayClicked()
{
    // popupHidden() needs this id to stop the timer if the popup is closed another way within the
    // 1500 ms.
    _closeTimeout = TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, kCloseDelay);
    // A second click would start another timer, overwrite the first id and launch the coins again.
    playButton->setResponsive(false);
    GameTutorialSounds::instance()->WelcomePopupPlayClick->play();
    CoinsLauncherHelper::moveCoinsToTopBar(playButton->displayObject());
}

void TutorialWelcomePopup::popupHidden()
{
    TimeoutHelper::clearTimeoutById(_closeTimeout);
    welcomeBonusLabel = nullptr;
    playButton = DestroyUtils::destroy(playButton);
    // It may have been closed without its button, and then no coins have flown.
    if (UserPm::instance)
        UserPm::instance->updateVisualBalanceFromModel();
}

// ---- SpinTheReelsTutorialTask ----

void SpinTheReelsTutorialTask::executeImpl(Ref<ExecutionContext>)
{
    auto room = SlotRoomManager::instance;
    if (ApplicationGameView::currentView() == ApplicationGameView::Room && room)
        _spinButton = room->slotMainStage()->spinButton();
    if (_spinButton && _spinButton->component())
        _hint = _spinButton->component()->fishRaraClip("mobileSpinTutorial");
    // Outside a room, or without the button or its hint clip, _hint stays null and the task
    // completes before the click is hijacked.
    if (!_hint) {
        _spinButton = nullptr;
        dispatchComplete();
        return;
    }
    _spinButton->setHijackSpinClick({this, &SpinTheReelsTutorialTask::onSpinClicked});
    // Automatic spins begin without a click.
    room->signals()->spinRequest()->addOnce({this, &SpinTheReelsTutorialTask::hideHint});
    _dimmer = make<ContainerDimmer>(room->getMainStageClip(), kDimmerStrength);
    _dimmer->install();
    ClipUtils::gotoAndStopIfExists(_hint, "#ShowSpinTutorial");
}

void SpinTheReelsTutorialTask::onSpinClicked(Function<void()> click)
{
    _heldClick = click;
    hideHint();
}

void SpinTheReelsTutorialTask::hideHint()
{
    // A held click and an automatic spin both lead here. The dimmer is cleared on the first pass,
    // so a spin request raised by the replayed click does not start the closing animation again.
    if (!_dimmer)
        return;
    _spinButton->setHijackSpinClick(nullptr);
    std::exchange(_dimmer, nullptr)->uninstall();
    ClipUtils::gotoAndPlay(_hint, "#HideSpinTutorial", {this, &SpinTheReelsTutorialTask::onHintHidden});
}

void SpinTheReelsTutorialTask::onHintHidden()
{
    // hideHint() has already removed the hijacking, so the click is not held a second time. It
    // runs before the task reports completion.
    if (auto click = std::exchange(_heldClick, nullptr))
        click();
    _spinButton = nullptr;
    GuiUtils::removeFromParent(std::exchange(_hint, nullptr));
    dispatchComplete();
}
