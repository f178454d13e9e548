/*
 * Reads the settings for displaying wins from the "json_properties" of a clip in the room's art.
 * init() has to run first: before it, and after destroy(), there is no map and the numeric getters
 * give NaN. A lookup goes from the root map to a section, named after a size of win or a topic
 * such as "BigWins", and from there to a key. Each method first calls notifyAspect, and a value
 * supplied by a hook is returned in place of the one from the art.
 */
#include "v00/ui/slot/win/GenericWinConfiguration.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/Room.h"
#include "data/slot/WinScale.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotRoomManager.h"

// Accepts a null map, so that lookups can be chained through sections that the art leaves out
// without a check at each step.
static Value valueIn(const Ref<MapBase>& object, const Text& key) { return object ? object->valueOf(key) : Value(); }
static Ref<MapBase> objectIn(const Ref<MapBase>& object, const Text& key) { return valueIn(object, key).as<MapBase>(); }

// Keeps a missing setting apart from a setting of 0. Callers have to test the result with isnan,
// because NaN is unequal to everything, even to itself.
static double numberIn(const Ref<MapBase>& object, const Text& key)
{
    Value value = valueIn(object, key);
    return value.isNull() ? NaN : value.toNumber();
}

static Ref<EasingMethod> easingIn(const Ref<MapBase>& object, const Text& key)
{
    return EasingMethod::from(valueIn(object, key).to<Text>());
}

static Ref<MapBase> propertiesOf(const Ref<RaraClip>& clip)
{
    return clip ? clip->getClientProperty("json_properties").as<MapBase>() : nullptr;
}

void GenericWinConfiguration::init()
{
    if (notifyAspect<"GenericWinConfiguration.init">(this))
        return;
    auto clip = GuiUtils::createClipIfExists("com.orvanta.wins.WinConfiguration");
    // Just the properties are kept. The clip itself is needed only while they are read.
    configuration = propertiesOf(clip);
    // Depends on the clip alone: a clip without properties still counts as enabled, and the
    // numeric getters then give NaN.
    _isEnable = bool(clip);
}

void GenericWinConfiguration::destroy()
{
    if (!notifyAspect<"GenericWinConfiguration.destroy">(this))
        configuration = nullptr;
}

bool GenericWinConfiguration::isEnable()
{
    return notifyAspect<"GenericWinConfiguration.isEnable", bool>(this).value_or(_isEnable);
}

Ref<MapBase> GenericWinConfiguration::getConfigurationByWinScale(Ref<WinScale> winScale)
{
    if (auto replaced =
            notifyAspect<"GenericWinConfiguration.getConfigurationByWinScale", Ref<MapBase>>(this, winScale))
        return *replaced;
    // A scale named "Mega" reads the section "Mega". The scale must not be null, since its name is
    // read even if there are no settings.
    return objectIn(configuration, winScale->name());
}

double GenericWinConfiguration::getTickupDurationByWinScale(Ref<WinScale> winScale)
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getTickupDurationByWinScale", double>(this, winScale))
        return *replaced;
    // The section comes from the method above and not from the map directly, so a hook that
    // replaces the section also changes this value. The other getters that take a WinScale work in
    // the same way.
    return numberIn(getConfigurationByWinScale(winScale), "tickupDuration");
}

double GenericWinConfiguration::getDelayBeforeAnimationStarts(Ref<WinScale> winScale)
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getDelayBeforeAnimationStarts", double>(this, winScale))
        return *replaced;
    return numberIn(getConfigurationByWinScale(winScale), "delayBeforeAnimationStarts");
}

double GenericWinConfiguration::getScale(Ref<WinScale> winScale)
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getScale", double>(this, winScale))
        return *replaced;
    return numberIn(getConfigurationByWinScale(winScale), "scale");
}

double GenericWinConfiguration::getScaleDuration(Ref<WinScale> winScale)
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getScaleDuration", double>(this, winScale))
        return *replaced;
    return numberIn(getConfigurationByWinScale(winScale), "scaleDuration");
}

double GenericWinConfiguration::getRisingDuration(Ref<WinScale> winScale)
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getRisingDuration", double>(this, winScale))
        return *replaced;
    return numberIn(getConfigurationByWinScale(winScale), "risingDuration");
}

Ref<MapBase> GenericWinConfiguration::getBigWinsConfiguration()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getBigWinsConfiguration", Ref<MapBase>>(this))
        return *replaced;
    // The getters below that read "BigWins" settings go through this method, so a hook here
    // reaches all of them.
    return objectIn(configuration, "BigWins");
}

double GenericWinConfiguration::getControlPanelHeight()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getControlPanelHeight", double>(this))
        return *replaced;
    return numberIn(getBigWinsConfiguration(), "controlPanelHeight");
}

double GenericWinConfiguration::getScaleBackDuration()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getScaleBackDuration", double>(this))
        return *replaced;
    return numberIn(getBigWinsConfiguration(), "scaleBackDuration");
}

double GenericWinConfiguration::getInstantScaleBackDuration()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getInstantScaleBackDuration", double>(this))
        return *replaced;
    return numberIn(getBigWinsConfiguration(), "instantScaleBackDuration");
}

double GenericWinConfiguration::getWinAnimationScale()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getWinAnimationScale", double>(this))
        return *replaced;
    return numberIn(getBigWinsConfiguration(), "winAnimationScale");
}

Ref<EasingMethod> GenericWinConfiguration::getScaleBackEase()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getScaleBackEase", Ref<EasingMethod>>(this))
        return *replaced;
    return easingIn(getBigWinsConfiguration(), "scaleBackEase");
}

double GenericWinConfiguration::getWinAnimationOffsetAboveWinPanel()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getWinAnimationOffsetAboveWinPanel", double>(this))
        return *replaced;
    // Neither key falls back to the other: if the art sets just "offsetAboveWinPanel_Web", the
    // result on a mobile device is NaN.
    bool isWeb = GameProperties::getPlatform()->isCanvasOrWindows();
    return numberIn(getBigWinsConfiguration(), isWeb ? "offsetAboveWinPanel_Web" : "offsetAboveWinPanel_Mobile");
}

Ref<GenericWinTargetConfiguration> GenericWinConfiguration::getRisingTargetConfiguration(int targetIndex)
{
    if (auto replaced =
            notifyAspect<"GenericWinConfiguration.getRisingTargetConfiguration", Ref<GenericWinTargetConfiguration>>(
                this, targetIndex))
        return *replaced;
    // Index 2 reads the section "Target2". The conversion to Text is needed, because adding an int
    // to a plain literal would move its pointer instead of appending the number.
    auto values = objectIn(getBigWinsConfiguration(), Text("Target") + targetIndex);
    Text scaleKey = GameProperties::getPlatform()->isCanvasOrWindows() ? "targetScaleWeb" : "targetScale";
    // Gives one of four keys, such as "targetScaleWeb_Portrait". There is no fallback to the key
    // without the suffix, so art for portrait rooms has to define its own scale. Without a room
    // manager, the key stays without the suffix. The duration and the easing below are the same
    // for all platforms and orientations.
    if (SlotRoomManager::instance && SlotRoomManager::instance->room()->isPortrait())
        scaleKey += "_Portrait";

    // An object is created even if the section is missing; its numbers are NaN then. Callers have
    // to check the fields, as a test of the object for null tells them nothing.
    auto target = make<GenericWinTargetConfiguration>();
    target->scale = numberIn(values, scaleKey);
    target->scaleDuration = numberIn(values, "targetScaleDuration");
    target->targetEase = easingIn(values, "targetEase");
    return target;
}

Ref<GenericWinTickupCompleteAnimationConfiguration> GenericWinConfiguration::getTickupCompleteAnimationConfiguration()
{
    if (auto replaced = notifyAspect<"GenericWinConfiguration.getTickupCompleteAnimationConfiguration",
            Ref<GenericWinTickupCompleteAnimationConfiguration>>(this))
        return *replaced;
    // This section lies beside "BigWins" and not in it, so a hook on getBigWinsConfiguration has
    // no effect here. As above, a missing section gives an object whose numbers are NaN.
    auto values = objectIn(configuration, "TickupCompleteAnimation");
    auto animation = make<GenericWinTickupCompleteAnimationConfiguration>();
    animation->scaleUpScale = numberIn(values, "scaleUpScale");
    animation->scaleUpDuration = numberIn(values, "scaleUpDuration");
    animation->scaleUpEase = easingIn(values, "scaleUpEase");
    animation->scaleDownDuration = numberIn(values, "scaleDownDuration");
    animation->scaleDownEase = easingIn(values, "scaleDownEase");
    return animation;
}
