/*
 * Puts the boot splash on the stage and keeps a text log of the start. The constructor logs its
 * first line, builds the splash and creates the log field last. From then on events drive the
 * code: a resize of the stage repeats the layout, each frame moves the progress until its time is
 * over, and repeated clicks on the hidden button bring up the log. destroy() takes away the
 * listeners for resizing and frames together with the splash.
 */
#include "OrvantaMobileBootHelper.h"

#include "SplashMc.h"
#include "common/geom/Dimension.h"
#include "common/utils/HostVarsManager.h"
#include "platform/clock/Clock.h"
#include "platform/data/DateFields.h"
#include "platform/display/MouseEvent.h"
#include "platform/display/Stage.h"
#include "platform/display/TextField.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "platform/loop/Loop.h"

static constinit Log logger(OrvantaMobileBootHelper::record);

constexpr double kFrameRate = 48;
// The progress follows the clock alone, not the work done: it takes this many milliseconds to
// reach BOOT_MAX_PERCENTAGE.
constexpr double kProgressMs = 4000;
constexpr int kClicksToShowLog = 25;

Ref<Dimension> OrvantaMobileBootHelper::OPTIMAL_SCREEN_SIZE() { return make<Dimension>(1920, 1080); }

OrvantaMobileBootHelper::OrvantaMobileBootHelper(Ref<Stage> nativeStage, Ref<Container> parent)
    : _nativeStage(std::move(nativeStage)), _parent(std::move(parent))
{
    info("Starting...   " + defaultDateText(Clock::the().now()));
    Loop::the().setFrameRate(kFrameRate);
    _nativeStage->setColor(0);
    addSplash();
    _logField = createLogField();
}

void OrvantaMobileBootHelper::addSplash()
{
    _splash = make<SplashMc>();
    _splash->setName("NativeSplash_Clip");
    _parent->addChild(_splash);
    // Position everything once now, since the listener below reports only later changes. layout()
    // uses _splash, so the splash must exist by this point.
    layout();
    _nativeStage->addEventListener("resize", {this, &OrvantaMobileBootHelper::layout});
    _progressBar = as<SplashProgressBar>(_splash->getChildByName("progressBar"));
    _progressLabel = as<TextField>(_splash->getChildByName("progressLabel"));
    // showProgress() uses both parts without a check, so the progress starts only if both were
    // found.
    if (_progressBar && _progressLabel)
        startProgress();
    _splash->getChildByName("debugButton")
        ->addEventListener(MouseEvent::CLICK, {this, &OrvantaMobileBootHelper::onDebugClick});
}

static bool isPortrait()
{
    try {
        Text brand = HostVarsManager::getBrand();
        return brand == "corvalle" || brand == "mirtaz";
    } catch (const std::exception&) {
        // The launch configuration can't be read.
        return false;
    }
}

void OrvantaMobileBootHelper::layout()
{
    auto size = OPTIMAL_SCREEN_SIZE();
    // Each call of OPTIMAL_SCREEN_SIZE() makes a new object, so the swap affects this layout only.
    if (isPortrait())
        std::swap(size->width, size->height);
    double width = _nativeStage->stageWidth(), height = _nativeStage->stageHeight();
    // The smaller ratio lets the whole design fit. A stage of 2400 x 1080 gives 1.25 and 1 in
    // landscape, so the scale is 1 and the spare width stays at the sides.
    double scale = std::min(width / size->width, height / size->height);
    _parent->setX(width / 2);
    _parent->setY(height / 2);
    _parent->setScaleX(scale);
    _parent->setScaleY(scale);
    // The parent's origin is now the middle of the stage, so half the design size to the left and
    // up is the corner of the design, in units before scaling.
    auto debugButton = _splash->getChildByName("debugButton");
    debugButton->setX(-size->width / 2);
    debugButton->setY(-size->height / 2);
}

void OrvantaMobileBootHelper::startProgress()
{
    _progressStartTime = Clock::the().milliseconds();
    showProgress(0);
    _splash->addEventListener("enterFrame", {this, &OrvantaMobileBootHelper::updateProgress});
}

void OrvantaMobileBootHelper::updateProgress()
{
    double elapsed = toInt32(double(Clock::the().milliseconds()) - _progressStartTime);
    double percent = std::floor(elapsed / kProgressMs * 100);
    // After 1000 ms, percent is 25 and the splash shows 25 * 20 / 100 = 5. The frame that finds
    // 100 or more changes nothing on the screen and only stops the listening.
    if (percent >= 100)
        _splash->removeEventListener("enterFrame", {this, &OrvantaMobileBootHelper::updateProgress});
    else
        showProgress(toInt32(std::round(percent * BOOT_MAX_PERCENTAGE / 100)));
}

void OrvantaMobileBootHelper::showProgress(int percentage)
{
    percentage = std::min(percentage, BOOT_MAX_PERCENTAGE);
    _progressBar->gotoAndStop(percentage);
    _progressLabel->setText(Text::of(percentage) + "%");
    // Set by name, because the parent is known here only as a Container.
    _parent->setReflectedProperty("ORVANTA_BOOT_PERCENTAGE", percentage);
}

Ref<TextField> OrvantaMobileBootHelper::createLogField() const
{
    return make<TextField>(1000, 1000, _logText, TextFormat{"", 16, 0xffffff});
}

void OrvantaMobileBootHelper::onDebugClick()
{
    // The counter isn't reset, so the 25th click adds the field, and so does the 50th.
    if (++_debugClicks % kClicksToShowLog == 0)
        _nativeStage->addChild(_logField);
}

void OrvantaMobileBootHelper::log(const Text& message, const char* level)
{
    Text line = "[OrvantaMobileBoot] " + defaultDateText(Clock::the().now()) + " [" + level + "] " + message;
    logger.info("{0}", line);
    _logText = _logText + line + "\n";
    // The constructor logs before it creates the field. Such lines are kept in _logText, from
    // which the field is filled later.
    if (_logField)
        _logField->setText(_logText);
}

void OrvantaMobileBootHelper::onFileLoadError(Text reason, bool showOnScreen)
{
    error("Error Loading File, reason: " + reason);
    writeErrorFile();
    // A new field takes the text as it is now, so it also shows whether writeErrorFile()
    // succeeded.
    if (showOnScreen)
        _nativeStage->addChild(createLogField());
}

void OrvantaMobileBootHelper::writeErrorFile()
{
    try {
        auto file = File::documents()->resolve("orvanta-boot-error.txt");
        info("Writing log file to : " + file->nativePath());
        // The file gets the lines up to its own path. The line about success or failure comes
        // afterwards and isn't in it.
        file->writeText(_logText);
        info("Log file written to : " + file->nativePath());
    } catch (const std::exception& exception) {
        Error cause = Error::from(exception);
        error("Could not write log file " + cause.message() + "\n" + cause.stackText());
    }
}

void OrvantaMobileBootHelper::destroy()
{
    _nativeStage->removeEventListener("resize", {this, &OrvantaMobileBootHelper::layout});
    _splash->removeFromParent();
    // The listener is still there if the splash goes before the progress has ended.
    _splash->removeEventListener("enterFrame", {this, &OrvantaMobileBootHelper::updateProgress});
    _logField->removeFromParent();
}
