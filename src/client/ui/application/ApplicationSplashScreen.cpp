/*
 * Drives the splash screen's clip: progress, messages, banner, buttons and closing animation.
 * Startup progress arrives by signal and goes through moveTo() to a tickup helper, whose updates
 * reach the bar in showProgress(); a value that arrives during a movement can wait in
 * nextProgress. startProgressFromStart() creates that helper and starts a slow movement, both in
 * the constructor and for another login attempt. playOutro() only plays the closing part, while
 * dispose() removes the clip and releases its library's media.
 */
#include "ui/application/ApplicationSplashScreen.h"

#include "BootSpriteHelper.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/NumberTickupHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/TouchHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "runtime/Retire.h"
#include "services/mail/MailService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ITextField.h"
#include "ui/application/demo/ApplicationDeploymentChooser.h"

static constinit Log logger(ApplicationSplashScreen::record);

// While the progress is unknown, the bar moves slowly to this percentage within this time.
constexpr int kCreepsTo = 75;
constexpr double kCreepingSeconds = 20;
constexpr double kProgressSeconds = 2;
constexpr double kSecondsToFull = 0.3;
constexpr double kSecondsToFullInOutro = 0.2;

// Equals kSecondsToFullInOutro, so that the bar has time to fill when there is no closing
// animation.
constexpr int kWithoutOutroMs = 200;
constexpr int kWithoutChooserMs = 2000;
constexpr int kUntilSupportButtonMs = 40000;
constexpr int kUntilLogFileMs = 2000;

// Forty steps of 0.98 leave about 45 percent of the first scale, the smallest that showBanner()
// can reach.
constexpr double kBannerShrinks = 0.98;
constexpr int kMostBannerSteps = 40;

ApplicationSplashScreen::ApplicationSplashScreen(Ref<RaraClip> clip)
    : _clip(clip), _progressBar(clip->getRaraClip("progressBar")),
      _reconnectingMC(clip->fishRaraClip("reconnectingMC")), _loadPhasePanel(clip->fishRaraClip("loadPhasePanel")),
      _progressLabel(as<ITextField>(clip->fishSmartTextField("progressLabel"))),
      _bannerHolder(as<Container>(clip->fish("bannerHolder"))),
      startProgress(BootSpriteHelper::getBootFinalPercentage())
{
    // The layout depends on the size of the stage, so it is done when the clip is added and again
    // after each resize.
    StageHelper::onAddedToStage(_clip, {this, &ApplicationSplashScreen::layout});
    StageHelper::resize()->add(this, &ApplicationSplashScreen::layout);
    if (auto debugButton = _clip->fish("debugButton")) {
        _debugButton = make<TouchHelper>(debugButton);
        _debugButton->clicked()->add(this, &ApplicationSplashScreen::onDebugButtonTouched);
    }
    if (_loadPhasePanel)
        _loadPhasePanel->setVisible(false);
    ContainerUtils::hideObject(clip, "deploymentsChooser");
    if (_bannerHolder)
        _bannerHolder->removeChildren();
    // Hidden but still needed: showBanner() takes its position as the upper limit for the banner.
    ContainerUtils::hideObject(_clip, "bannerBorder");
    initSupportButton();
    initMessagePanel();
    // Must come before the subscription below, because onStartupProgress() uses the tickup helper
    // that is created here.
    startProgressFromStart();
    GameSignals::instance->applicationStartupProgress->add(this, &ApplicationSplashScreen::onStartupProgress);
}

void ApplicationSplashScreen::initSupportButton()
{
    _supportButton = _clip->fishSmartButton("supportButton");
    if (!_supportButton)
        return;
    _supportButton->clicked()->add(this, [] { MailService::instance->sendSupportMail("Splash Screen"); });
    _supportButton->setVisible(false);
    // The clip can bring its own delay in milliseconds; otherwise 40 seconds apply.
    double delay = _clip->getClientProperty("show_support_button_time", kUntilSupportButtonMs).toNumber();
    TimeoutHelper::invokeLater({this, &ApplicationSplashScreen::showSupportButton}, delay);
}

void ApplicationSplashScreen::showSupportButton()
{
    if (_supportButton)
        _supportButton->setVisible(true);
}

void ApplicationSplashScreen::initMessagePanel()
{
    // Without this panel the label stays null, and updateText() leaves out the message.
    auto panel = _clip->getRaraClip("messagePanel");
    if (!panel)
        return;
    panel->setVisible(OrvixEnvironment::current->isForDevelopers());
    _messageLabel = ContainerUtils::updateSmartTextField(panel, "messageLabel", "");
}

void ApplicationSplashScreen::layout()
{
    auto size = GameProperties::getNativeDesignStageSize();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    Text scaleKey = Platform::current->isMobile() ? "MobileScaleFactor" : "WebScaleFactor";
    // The smaller ratio makes the design fit both ways: 1000 by 500 on a stage of 800 by 450 gives
    // min(0.8, 0.9) = 0.8. The clip's own factor, 1 if absent, is applied on top.
    double scale =
        std::min(width / size->width, height / size->height) * _clip->getClientProperty(scaleKey, 1).toNumber();
    _clip->setX(width / 2);
    _clip->setY(height / 2);
    _clip->setScaleX(scale);
    _clip->setScaleY(scale);
}

// ---- Progress --------------------------------------------------------------------------------------------

void ApplicationSplashScreen::startProgressFromStart()
{
    // Forced, because showProgress() otherwise ignores a value below the one shown. This also has
    // to precede moveTo(), which compares with currentProgress.
    showProgress(startProgress, true);
    // Otherwise a value left waiting by the previous attempt could be taken up when the new
    // movement ends.
    nextProgress = 0;
    DestroyUtils::destroy(_progressTickup);
    _progressTickup = make<NumberTickupHelper>(startProgress);
    _progressTickup->getUpdateSignal()->add(this, &ApplicationSplashScreen::onTickupUpdated);
    _progressTickup->getCompleteSignal()->add(this, &ApplicationSplashScreen::onTickupCompleted);
    moveTo(kCreepsTo, kCreepingSeconds);
    hideReconnecting();
}

void ApplicationSplashScreen::onStartupProgress(int progress)
{
    moveTo(progress, kProgressSeconds);
    hideReconnecting();
}

void ApplicationSplashScreen::moveTo(int progress, double seconds)
{
    // The boot splash has already filled a part of the bar.
    double share = std::floor(progress / 100.0 * (100 - startProgress) + startProgress);
    if (share <= currentProgress)
        return;
    // Completion doesn't wait for a running movement. Lower values do, and only the latest of them
    // is kept.
    if (progress >= 100)
        _progressTickup->tickup(progress, kSecondsToFull);
    else if (!_progressTickup->isTickupRunning())
        _progressTickup->tickup(progress, seconds);
    else
        nextProgress = progress;
}

void ApplicationSplashScreen::onTickupUpdated() { showProgress(_progressTickup->value(), false); }

void ApplicationSplashScreen::onTickupCompleted()
{
    // If 90 arrived during the slow movement to 75, the bar goes on to 90 from here. A waiting
    // value that the bar has already reached is dropped.
    if (nextProgress > currentProgress)
        _progressTickup->tickup(nextProgress, kProgressSeconds);
}

void ApplicationSplashScreen::showProgress(double progress, bool forced)
{
    progress = std::floor(progress);
    // Works in whole percents, so updates within the same percent don't touch the clip, and the
    // bar only moves back when forced.
    if (!forced && progress <= currentProgress)
        return;
    currentProgress = progress;
    // The last frame is totalFrames() - 1: with 100 frames, 100 percent shows frame 99.
    _progressBar->gotoAndStopFrame(std::min(toInt32(progress), _progressBar->totalFrames() - 1));
    _progressLabel->setText(Text::of(progress) + "%");
    logger.debug("Updated Progress to %{0}", progress);
}

void ApplicationSplashScreen::playOutro(Function<void()> callback)
{
    // After a quick start, the boot splash still covers the screen.
    BootSpriteHelper::hideSplashFromNativeStage();
    // Bypasses moveTo() and its comparison, so the bar is sent to 100 whatever it shows now.
    _progressTickup->tickup(100, kSecondsToFullInOutro);
    if (_clip->hasLabel("#HideLoader"))
        ClipUtils::gotoAndPlay(_clip, "#HideLoader", callback);
    else
        TimeoutHelper::invokeLater(callback, kWithoutOutroMs);
}

// ---- Messages --------------------------------------------------------------------------------------------

void ApplicationSplashScreen::updateText(Text message)
{
    _progressBar->stop();
    if (_messageLabel)
        _messageLabel->setText(message);
}

void ApplicationSplashScreen::showReconnecting() { _reconnectingMC->gotoAndPlayIfExists("#Show"); }

void ApplicationSplashScreen::hideReconnecting()
{
    // Nothing is subscribed without this clip, which is why showReconnecting() uses it unchecked.
    if (!_reconnectingMC)
        return;
    _reconnectingMC->gotoAndStopIfExists("#Init");
    // Listens for one message. The next progress or login attempt resets the animation and listens
    // again.
    GameSignals::instance->reconnectingMessage->addOnce(this, &ApplicationSplashScreen::showReconnecting);
}

void ApplicationSplashScreen::showLoadPhase(Text text)
{
    if (_loadPhasePanel)
        ContainerUtils::updateSmartTextField(_loadPhasePanel, "messageLabel", text);
}

void ApplicationSplashScreen::showApplicationDeploymentChooser(Function<void()> onChooserCompleted)
{
    if (_loadPhasePanel) {
        _loadPhasePanel->setVisible(true);
        _loadPhasePanel->gotoAndPlayIfExists("#Show");
        GameSignals::instance->loadPhase->add(this, &ApplicationSplashScreen::showLoadPhase);
    }
    auto view = _clip->fishRaraClip("deploymentsChooser");
    // A clip without the chooser doesn't block the start: after two seconds the function is called
    // as if the choice had been made.
    if (!view) {
        showLoadPhase("Deployment Chooser Missing!");
        TimeoutHelper::invokeLater(onChooserCompleted, kWithoutChooserMs);
        return;
    }
    showLoadPhase("Deployment Chooser...");
    _deploymentChooser = make<ApplicationDeploymentChooser>(view);
    // Subscribed before execute(), so that a chooser that completes at once isn't missed.
    _deploymentChooser->getCompleteSignal()->addOnce(onChooserCompleted);
    _deploymentChooser->execute();
}

void ApplicationSplashScreen::showBanner(Ref<RaraClip> banner)
{
    auto bounds = banner->fish("bounds");
    if (!bounds) {
        DebugMessagePopup::showSmallPopup("Application Loader missing 'bounds'");
        return;
    }
    bounds->setVisible(false);
    // The loop below measures the height upwards from the origin of the parent, which is only
    // right if the bounds lie at y = 0. A deviation of 1 is tolerated.
    if (std::abs(bounds->y()) > 1) {
        DebugMessagePopup::showSmallPopup("Application Loader 'bounds' must reside on (0,0)");
        return;
    }
    double scale = ClipUtils::parseScaleByFrame(banner);
    banner->setScaleX(scale);
    banner->setScaleY(scale);
    Point bottom{StageHelper::virtualStageWidth() / 2.0, double(StageHelper::virtualStageHeight())};
    // Puts the banner at the middle of the stage's lower edge, converted to the holder's
    // coordinates.
    GuiUtils::addChildAtLocation(_bannerHolder, banner, StageHelper::virtualToLocal(_bannerHolder, bottom));

    double highest = GuiUtils::convertPoint(_clip->fish("bannerBorder"), _bannerHolder).y;
    // Calculated anew for each step, because the top edge moves down as the banner shrinks. A
    // smaller y is higher on the screen.
    auto top = [&] { return GuiUtils::convertPoint(bounds->parent(), _bannerHolder, {0, -bounds->height()}).y; };
    for (int i = 0; i < kMostBannerSteps && top() < highest; ++i) {
        scale *= kBannerShrinks;
        banner->setScaleX(scale);
        banner->setScaleY(scale);
    }
    banner->gotoAndPlayIfExists("#ShowBanner");
}

// ---- Mails -------------------------------------------------------------------------------------------------

void ApplicationSplashScreen::onDebugButtonTouched()
{
    int touchesForMail = OrvixEnvironment::isProduction() ? 25 : 5;
    // The counter isn't reset, so in production the 25th touch, the 50th and so on each request a
    // mail.
    if (++_debugButtonTouches % touchesForMail != 0)
        return;
    _clip->setAlpha(0.5);
    // The file is also sent if the game starts in the meantime.
    TimeoutHelper::invokeLater({lasting(this), &ApplicationSplashScreen::sendLogFile}, kUntilLogFileMs);
}

void ApplicationSplashScreen::sendLogFile()
{
    // The clip may be gone after the delay, but the log is sent all the same.
    if (_clip)
        _clip->setAlpha(1);
    logger.info("About to send log file in splash");
    MailService::instance->sendLogFile();
}

// ---- The end -------------------------------------------------------------------------------------------------

void ApplicationSplashScreen::dispose()
{
    // If another splash screen is registered by now, it stays.
    if (instance == this)
        instance = nullptr;
    if (!_clip)
        return;
    // The buttons and the chooser work on parts of the clip, so they are destroyed before it.
    DestroyUtils::destroyAll(arrayOf(_progressTickup, _supportButton, _debugButton, _deploymentChooser));
    _clip->removeFromParent();
    _clip->dispose();
    RaraPakLibrary::disposeLibraryMedia(pakName);
    retire(this);
}
