/*
 * Turns configuration maps into size rules for parts of the screen, and applies those rules to the
 * current stage. Missing numbers are read as NaN and stay NaN through the arithmetic, where they
 * make comparisons false; much of the code relies on that. AssetLayout computes the scale for one
 * object, while GameLayout collects such rules and scores how well they suit a screen. Lengths in
 * millimetres come from the DeviceLayoutHelper instance, which has to be set before a scale is
 * computed.
 */
#include "ui/application/layout/GameLayout.h"

#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "platform/log/Log.h"
#include "ui/application/layout/DeviceLayoutHelper.h"

static constinit Log logger(GameLayout::record);

Text GameLayoutType::name() const
{
    // Indexed by ordinal, so the order has to match that of the constants. A new constant needs an
    // entry here and in deviceType().
    static constexpr const char* names[] = {"WidePhone", "Tablet", "Web"};
    return names[ordinal()];
}

Text GameLayoutType::deviceType() const
{
    static constexpr const char* types[] = {"phone", "tablet", "pc"};
    return types[ordinal()];
}

// These functions return null or NaN ("not set") if the member is missing.
static Ref<MapBase> section(const Ref<MapBase>& config, const char* name)
{
    return config->valueOf(name).as<MapBase>();
}
static double number(const Ref<MapBase>& config, const char* name)
{
    // Only a missing member becomes NaN. A written 0 stays 0 and counts as set.
    Value value = config->valueOf(name);
    return value.isNull() ? NaN : value.toNumber();
}

// ---- AssetLayout ----

AssetLayout::AssetLayout(double fixedLengthInScale, double fixedLengthInMM, double minLengthInMM, double maxLengthInMM)
    : fixedLengthScale(fixedLengthInScale), minLengthMM(minLengthInMM), _fixedLengthMM(fixedLengthInMM),
      _maxLengthMM(maxLengthInMM)
{
    // The layout is created all the same. getAssetTargetScale() then uses the share of the stage
    // and ignores the fixed millimetres.
    if (!std::isnan(fixedLengthInScale) && !std::isnan(fixedLengthInMM))
        DebugMessagePopup::showSmallPopup("You can only configure AssetLayout with Scale Or MM", 0, true);
}

Ref<AssetLayout> AssetLayout::fromJson(Ref<MapBase> config)
{
    if (!config)
        return nullptr;
    return make<AssetLayout>(number(config, "fixedLengthInScale"), number(config, "fixedLengthInMM"),
        number(config, "minLengthInMM"), number(config, "maxLengthInMM"));
}

double AssetLayout::getAssetTargetScale(double lengthPx, bool vertical) const
{
    // The part of the stage that the object takes up now. With a stage height of 1000, a length of
    // 100 gives 0.1, so a fixedLengthScale of 0.2 results in a scale of 2. With a fixed length of
    // 30 mm instead, an object that now measures 20 mm gets 1.5.
    double share = lengthPx / (vertical ? StageHelper::virtualStageHeight() : StageHelper::virtualStageWidth());
    double lengthMM = DeviceLayoutHelper::getInstance()->pixelsToMilimeters(lengthPx);
    double scale = std::isnan(fixedLengthScale) ? _fixedLengthMM / lengthMM : fixedLengthScale / share;
    // Keeps the size if no length is set, or if the physical size of the screen is unknown.
    if (std::isnan(scale))
        scale = 1;
    // Limits that aren't set or don't apply on this device are NaN, so these comparisons are false.
    if (double least = minLengthMM / lengthMM; least > scale)
        scale = least;
    // The maximum is applied last, so it wins if the limits contradict each other. For an object
    // of 20 mm at scale 1, a minimum of 30 mm raises the scale to 1.5, and a maximum of 25 mm then
    // lowers it to 1.25.
    if (double most = _maxLengthMM / lengthMM; most < scale)
        scale = most;

    logger.info("1. AssetLayout of {0}:: targetScale={1}, scaleOfStage={2}", assetName, scale, scale * share);
    logger.info("2. AssetLayout of {0}:: lengthPx={1}, lengthMM={2}, minLengthMM={3}, maxLengthMM={4}, "
                "fixedLengthScale={5}",
        assetName, lengthPx, lengthMM, minLengthMM, _maxLengthMM, fixedLengthScale);
    return scale;
}

// Returns the scale at which the object just reaches its minimum length, or NaN if no minimum is
// set.
double AssetLayout::getAssetMinScale(double lengthPx) const
{
    return minLengthMM / DeviceLayoutHelper::getInstance()->pixelsToMilimeters(lengthPx);
}

// ---- LobbyLayout ----

LobbyLayout::LobbyLayout(Ref<AssetLayout> controlPanelLayout) { setControlPanelLayout(std::move(controlPanelLayout)); }

// Writes the name into the given object, not into a copy. A layout that is set for two parts is
// logged under the name it got last.
static Ref<AssetLayout> named(Ref<AssetLayout> layout, const char* name)
{
    if (layout)
        layout->assetName = name;
    return layout;
}

void LobbyLayout::setControlPanelLayout(Ref<AssetLayout> layout)
{
    _controlPanelLayout = named(layout, "LobbyControlPanel");
}

// ---- GameLayout ----

Ref<GameLayout> GameLayout::fromJson(Ref<MapBase> config)
{
    auto layout = make<GameLayout>();
    layout->setTopBarLayoutLandscape(AssetLayout::fromJson(section(config, "topBarLandscape")));
    layout->setTopBarLayoutPortrait(AssetLayout::fromJson(section(config, "topBarPortrait")));
    double popupScale = number(config, "popupScale");
    // Zero counts as missing here, unlike for the other numbers.
    layout->popupScale = popupScale == 0 || std::isnan(popupScale) ? 1 : popupScale;
    auto lobby = section(config, "lobby");
    layout->lobbyLayout = make<LobbyLayout>(lobby ? AssetLayout::fromJson(section(lobby, "controlPanel")) : nullptr);
    // A missing limit replaces the member's default with NaN, which makes getLayoutMatchScore()
    // leave it out.
    layout->minDeviceHeightInMM = number(config, "minDeviceHeightInMM");
    layout->maxScreenRatio = number(config, "maxScreenRatio");
    return layout;
}

Ref<AssetLayout> GameLayout::topBarLayout() const
{
    return StageHelper::deviceOrientation() == StageOrientation::Landscape ? _topBarLayoutLandscape
                                                                           : _topBarLayoutPortrait;
}

void GameLayout::setTopBarLayoutLandscape(Ref<AssetLayout> layout)
{
    _topBarLayoutLandscape = named(layout, "TopBar_Landscape");
}

void GameLayout::setTopBarLayoutPortrait(Ref<AssetLayout> layout)
{
    _topBarLayoutPortrait = named(layout, "TopBar_Portrait");
}

double GameLayout::getLayoutMatchScore(double mmHeight, double screenRatio) const
{
    Text name = type ? type->name() : nullptr;
    logger.info("getLayoutMatchScore for {0} start: mmHeight={1}, screenRatio={2}", name, mmHeight, screenRatio);
    // Each quotient is at most 1 if the screen keeps to the limit. With a minimum height of 80 mm
    // and a maximum ratio of 2, a screen of 100 mm with ratio 1.5 gives 0.8 and 0.75, so the score
    // is 0.775.
    double height = minDeviceHeightInMM / mmHeight;
    double ratio = screenRatio / maxScreenRatio;
    double score = (height + ratio) / 2;
    // A NaN quotient can't reject the layout, because its comparison is false. The mean would be
    // NaN too, so the branches below use the other quotient alone, or 1 if there is none. An
    // unknown screen height therefore acts like a missing limit.
    if (height > 1 || ratio > 1)
        score = -1;
    else if (std::isnan(height) && std::isnan(ratio))
        score = 1;
    else if (std::isnan(height))
        score = ratio;
    else if (std::isnan(ratio))
        score = height;
    logger.info("GameLayout {0} score: {1}, (heightDelta:ratioDelta)={2}:{3}", name, score, height, ratio);
    return score;
}
