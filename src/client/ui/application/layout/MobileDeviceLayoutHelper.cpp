/*
 * Works out the size of the screen in millimetres and picks the layout that suits it. The pixel
 * density is the base of each conversion; it is determined on first use and then kept.
 * getDeviceGameLayout() builds the layouts from loaded art, scores them against the screen's
 * height and ratio, and keeps the winner. Until that art is available it returns null, and a later
 * call tries again. The device type before login needs no art, as it follows from the height
 * alone.
 */
#include "ui/application/layout/MobileDeviceLayoutHelper.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "platform/application/Application.h"
#include "platform/data/Uri.h"
#include "platform/extensions/Device.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(MobileDeviceLayoutHelper::record);

static constexpr const char* kConfiguration = "com.orvanta.common.GameConfiguration";

// ---- How dense the pixels are ----

static double externalPPI()
{
    // Zero stands for "unknown": computePPI() then falls back to the reported density.
    if (Platform::current->isEmulatorOrWindows())
        return 0;
    try {
        return DeviceInformation::the().xdpi();
    } catch (const std::exception& exception) {
        logger.error("Can't get xdpi. error={0}", Error::from(exception).stackText());
        return 0;
    }
}

// Reads the pixel density from the system's capabilities: "...&DP=72&..."
static double reportedPPI()
{
    Text capabilities = decodeLegacyEscapes(Application::the().capabilities());
    auto parts = capabilities.split("&DP=");
    // Without this entry the density is NaN, and so are the lengths computed from it.
    double reported = parts.size() > 1 ? wholeNumber(parts[1].view()) : NaN;
    logger.info("Device capabilities: {0}, ReportedPPI= {1}", capabilities, reported);
    return reported;
}

double MobileDeviceLayoutHelper::computePPI()
{
    double external = externalPPI();
    logger.info("Device ppi: ExternalPPI= {0}", external);
    double reported = reportedPPI();
    // A density of 10 or less isn't believed, which also covers the 0 of a failed query.
    return external > 10 ? external : reported;
}

double MobileDeviceLayoutHelper::getDevicePPI()
{
    // NaN also means "not determined yet", so an unknown density is looked up again on each call.
    if (std::isnan(_ppi))
        _ppi = computePPI();
    // A hook can supply another density. Without one, the stored value is returned.
    return notifyAspect<"MobileDeviceLayoutHelper.getDevicePPI", double>(this, _ppi).value_or(_ppi);
}

void MobileDeviceLayoutHelper::initDevicePPI()
{
    double ppi = getDevicePPI();
    GameProperties::putProperty(GameProperties::DEVICE_PPI, ppi);
    logger.info("Init DevicePPI: {0}", ppi);
}

double MobileDeviceLayoutHelper::pixelsToMilimeters(double pixels) { return pixels / getDevicePPI() * 2.54 * 10; }

// ---- Which layout ----

Ref<GameLayoutType> MobileDeviceLayoutHelper::getDeviceGameLayoutTypeBeforeLogin()
{
    double height = StageHelper::virtualStageHeight();
    bool isWide = StageHelper::virtualStageWidth() > height;
    // The height is the short side of a wide stage but the long side of an upright one, hence two
    // thresholds. At 400 pixels per inch, a wide stage 1080 high measures 68.58 mm and counts as a
    // phone. If the density is unknown, the comparison with NaN is false, which also gives Phone.
    return pixelsToMilimeters(height) >= (isWide ? 80 : 150) ? GameLayoutType::Tablet : GameLayoutType::Phone;
}

Ref<GameLayout> MobileDeviceLayoutHelper::getDeviceGameLayout()
{
    // The first layout found is kept, even if the stage changes its size afterwards.
    if (_deviceGameLayout)
        return _deviceGameLayout;
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    double mmHeight = pixelsToMilimeters(height);
    logger.info("Device Size (px): Height= {0}, Width={1}", height, width);
    logger.info("Device ppi: {0}", getDevicePPI());
    logger.info("Device Size (mm): Height= {0}, Width={1}", mmHeight, pixelsToMilimeters(width));
    _deviceGameLayout = findBestLayout(mmHeight, width / height);
    if (_deviceGameLayout)
        logger.info("Device GameLayout is: {0}", _deviceGameLayout->type->name());
    return _deviceGameLayout;
}

Ref<GameLayout> MobileDeviceLayoutHelper::findBestLayout(double mmHeight, double screenRatio)
{
    if (!_gameLayouts && !buildLayouts(screenRatio))
        return nullptr;
    // buildLayouts() adds only the "pc" layout on Windows, so there is nothing to compare.
    if (Platform::current->isWindows())
        return _gameLayouts->first();
    Ref<GameLayout> best;
    double bestScore = -1;
    for (auto layout : _gameLayouts) {
        double score = layout->getLayoutMatchScore(mmHeight, screenRatio);
        // On equal scores the earlier layout stays, so the phone's wins over the tablet's.
        if (score >= 0 && score > bestScore) {
            best = layout;
            bestScore = score;
        }
    }
    if (best)
        return best;
    logger.error("Couldn't find Game Layout for this Height and ScreenRatio: {0},{1}, using fallback layout", mmHeight,
        screenRatio);
    return _gameLayouts->first();
}

// Returns false if no loaded package describes layouts.
bool MobileDeviceLayoutHelper::buildLayouts(double screenRatio)
{
    if (!RaraPakLibrary::containsLinkage(kConfiguration))
        return false;
    auto configuration = GuiUtils::createClip(kConfiguration)->getClientProperty("json_deviceLayoutConfiguration");
    auto all = configuration.as<MapBase>();
    // A square stage has ratio 1 and uses the portrait section.
    auto section = all ? all->valueOf(screenRatio > 1 ? "landscape" : "portrait").as<MapBase>() : nullptr;
    auto layouts = make<List<Ref<GameLayout>>>();
    auto add = [&](const char* name, Ref<GameLayoutType> type) {
        // A kind without a description is left out. The order of the add() calls matters, because
        // the first layout in the list is the fallback.
        auto json = section ? section->valueOf(name).as<MapBase>() : nullptr;
        if (!json)
            return;
        auto layout = GameLayout::fromJson(json);
        layout->type = type;
        layouts->push(layout);
    };
    if (Platform::current->isWindows()) {
        add("pc", GameLayoutType::Web);
    } else {
        add("phone", GameLayoutType::Phone);
        add("tablet", GameLayoutType::Tablet);
    }
    // _gameLayouts stays null here, so the next call tries again. Once it is set, the list has at
    // least one element, which the calls of first() rely on.
    if (layouts->isEmpty())
        return false;
    _gameLayouts = layouts;
    return true;
}
