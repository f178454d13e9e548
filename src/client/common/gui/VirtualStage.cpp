/*
 * Fits the game's content into the usable part of the display. The notch is determined once, in
 * the constructor; the sizes are calculated from the display's current size at each call. place()
 * turns them into a position and a rotation, so it must be called again when the display changes.
 */
#include "common/gui/VirtualStage.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "platform/application/Application.h"

VirtualStage::VirtualStage()
{
    // A hook that returns true replaces the detection.
    if (!notifyAspect<"VirtualStage.initNotchSize">(this))
        initNotchSize();
}

static double notchOfPhone(std::string_view model)
{
    static constexpr std::string_view wide[] = {"iPhone10,3", "iPhone10,6", "iPhone11,2", "iPhone11,4", "iPhone11,6",
        "iPhone12,1", "iPhone12,3", "iPhone12,5", "iPhone13,1", "iPhone13,2", "iPhone13,3", "iPhone13,4"};
    if (std::ranges::find(wide, model) != std::end(wide))
        return 90;
    return model == "iPhone11,8" ? 60 : 0;
}

void VirtualStage::initNotchSize()
{
    auto platform = GameProperties::getPlatform();
    double width = StageHelper::stage()->stageWidth(), height = StageHelper::stage()->stageHeight();
    double ratio = height / width;
    if (platform->isIOS()) {
        // For example "iPhone OS 14.2 iPhone13,2"
        auto system = Application::the().operatingSystem();
        // Takes what follows the last space, here "iPhone13,2", which gives 90. Models that aren't
        // listed give 0.
        _notchSize = notchOfPhone(system.substring(system.lastIndexOf(" ") + 1).view());
        _portraitModeUseNotchForTop = _notchSize > 0;
    } else if (platform->isAndroid() && ratio >= 2) {
        // A screen of 1080 x 2160 has the ratio 2 and gets 2160 / 27 = 80. The flag for the top
        // stays false, so an upright edition keeps its full height.
        _notchSize = height / 27;
    } else if (platform->isEmulator() && (ratio >= 2 || ratio <= 0.5)) {
        _notchSize = std::max(width, height) / 27;
        _portraitModeUseNotchForTop = true;
    }
}

static bool isNativelyUpright() { return GameProperties::getNativeDeviceOrientation() == StageOrientation::Portrait; }
static bool isHeldNatively()
{
    return StageHelper::deviceOrientation() == GameProperties::getNativeDeviceOrientation();
}

double VirtualStage::realHeight() const
{
    double height = StageHelper::stage()->stageHeight();
    return isNativelyUpright() && _portraitModeUseNotchForTop ? height - _notchSize : height;
}

double VirtualStage::realWidth() const
{
    double width = StageHelper::stage()->stageWidth();
    // The notch is left out on both sides, so that the content stays centred: 2400 with a notch of
    // 90 leaves 2220.
    if (!isNativelyUpright())
        return width - 2 * _notchSize;
    // The limit only applies to upright screens. The emulator's window is turned while it shows the game in landscape.
    bool isUpright = isHeldNatively() || isTurned();
    return _considerAspectRatioLimit && isUpright
        ? std::min(width, realHeight() / StageHelper::PORTRAIT_MIN_SCREEN_RATIO)
        : width;
}

bool VirtualStage::isTurned() const { return Platform::current->isAndroidOrIos() && !isHeldNatively(); }

// Turned content runs along the height of the display, so width and height change places.
int VirtualStage::stageWidth() const { return toInt32(isTurned() ? realHeight() : realWidth()); }
int VirtualStage::stageHeight() const { return toInt32(isTurned() ? realWidth() : realHeight()); }

void VirtualStage::place()
{
    bool isUpright = isNativelyUpright();
    setX(isUpright ? (StageHelper::stage()->stageWidth() - realWidth()) / 2 : _notchSize);
    // The stage turns around its upper left corner, so move it down by its height afterwards.
    setY((isUpright && _portraitModeUseNotchForTop ? _notchSize : 0) + (isTurned() ? realHeight() : 0));
    // This quarter turn moves the content's point (x, y) to (y, -x). With a real height of 2000,
    // the right edge at x = 2000 lands at -2000, and the shift by 2000 brings it back to the top.
    setRotation(isTurned() ? TURNED : 0);
}
