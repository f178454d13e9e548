/*
 * Shows the first coins in a popup and lets them fly to the top bar when its button is clicked.
 * Loading the package leads to init(), which fills the clip. The displayed balance is zeroed
 * before the popup appears and taken from the model again once it is hidden. The model's balance
 * is only read here, so closing the popup brings back the real amount.
 */
#include "v00/ui/slot/tutorial/TutorialWelcomePopup.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/VersionNumberUtils.h"
#include "data/promotion/PromotionData.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/PromotionPm.h"
#include "pm/UserPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/GameTutorialSounds.h"

// Leaves the coins time to arrive at the top bar.
static constexpr int kCloseDelayMs = 1500;

TutorialWelcomePopup::TutorialWelcomePopup()
{
    // The flag is true from version 11.0.30 on, that version included.
    _closePopupOnBackButton =
        HostVarsManager::getApplicationVersionNumeric() >= VersionNumberUtils::toNumeric("11.0.30");
}

void TutorialWelcomePopup::showImpl()
{
    initOnRaraPakInGpu(
        BrandHelper::replaceVelocityStringsInUrl("gpu/${brand_or_core}/application/tutorial-welcome-popup.starpak"),
        {this, &TutorialWelcomePopup::init}, true, kPatienceMs);
}

void TutorialWelcomePopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.tutorial.WelcomePopup");
    welcomeBonusLabel = ContainerUtils::updateSmartTextField(
        popup, "welcomeBonusLabel", NumberFormatUtils::formatNumber(UserPm::instance->userBalanceModel()));
    playButton = popup->fishSmartButton("playButton", {this, &TutorialWelcomePopup::onPlayClicked});
}

void TutorialWelcomePopup::beforeShowPopup()
{
    // Only the display changes; init() reads the real amount from the model for the label.
    UserPm::instance->updateOnlyVisualBalance(0);
    if (auto promotion = PromotionPm::instance->promotion())
        promotion->markSeenByUser();
    GameTutorialSounds::instance()->WelcomePopupOpen->play();
}

// Preloads the next popup, which offers to connect an account.
void TutorialWelcomePopup::popupShown()
{
    if (!Platform::current->isWindows())
        RaraPakAvailabilityTask::getTaskRace(
            LazyFeature::FacebookConnectPopup->urlsAsStrings(), AvailabilityLevel::RAM, 1)
            ->execute();
}

void TutorialWelcomePopup::onPlayClicked()
{
    // The button stops responding after the click, so at most one timer is pending and
    // _closeTimeout is enough to identify it.
    _closeTimeout = TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, kCloseDelayMs);
    playButton->setResponsive(false);
    GameTutorialSounds::instance()->WelcomePopupPlayClick->play();
    CoinsLauncherHelper::moveCoinsToTopBar(playButton->displayObject());
}

void TutorialWelcomePopup::popupHidden()
{
    // Cancels a close still waiting after a click; otherwise closePopup() would be called on a
    // popup that is already hidden.
    TimeoutHelper::clearTimeoutById(_closeTimeout);
    welcomeBonusLabel = nullptr;
    playButton = DestroyUtils::destroy(playButton);
    // If the popup was closed without its button, no coins have flown to the top bar.
    if (UserPm::instance)
        UserPm::instance->updateVisualBalanceFromModel();
}
