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

static Value valueIn(const Ref<MapBase>& object, const Text& key) { return object ? object->valueOf(key) : Value(); }
static Ref<MapBase> objectIn(const Ref<MapBase>& object, const Text& key) { return valueIn(object, key).as<MapBase>(); }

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
    configuration = propertiesOf(clip);
    _isEnable = bool(clip);
}

void GenericWinConfiguration::destroy()
{
    if (!notifyAspect<"GenericWinConfiguration.destroy">(this))
        configuration = nullptr;
}

bool GenericWinConfiguration::isEnable()
{
    return notifyAspect<"GenericWinConfiguration.isEnable">(this) ? replacedResult<bool>() : _isEnable;
}

Ref<MapBase> GenericWinConfiguration::getConfigurationByWinScale(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getConfigurationByWinScale">(this, winScale))
        return replacedResult<Ref<MapBase>>();
    return objectIn(configuration, winScale->name());
}

double GenericWinConfiguration::getTickupDurationByWinScale(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getTickupDurationByWinScale">(this, winScale))
        return replacedResult<double>();
    return numberIn(getConfigurationByWinScale(winScale), "tickupDuration");
}

double GenericWinConfiguration::getDelayBeforeAnimationStarts(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getDelayBeforeAnimationStarts">(this, winScale))
        return replacedResult<double>();
    return numberIn(getConfigurationByWinScale(winScale), "delayBeforeAnimationStarts");
}

double GenericWinConfiguration::getScale(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getScale">(this, winScale))
        return replacedResult<double>();
    return numberIn(getConfigurationByWinScale(winScale), "scale");
}

double GenericWinConfiguration::getScaleDuration(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getScaleDuration">(this, winScale))
        return replacedResult<double>();
    return numberIn(getConfigurationByWinScale(winScale), "scaleDuration");
}

double GenericWinConfiguration::getRisingDuration(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getRisingDuration">(this, winScale))
        return replacedResult<double>();
    return numberIn(getConfigurationByWinScale(winScale), "risingDuration");
}

Ref<MapBase> GenericWinConfiguration::getBigWinsConfiguration()
{
    if (notifyAspect<"GenericWinConfiguration.getBigWinsConfiguration">(this))
        return replacedResult<Ref<MapBase>>();
    return objectIn(configuration, "BigWins");
}

double GenericWinConfiguration::getControlPanelHeight()
{
    if (notifyAspect<"GenericWinConfiguration.getControlPanelHeight">(this))
        return replacedResult<double>();
    return numberIn(getBigWinsConfiguration(), "controlPanelHeight");
}

double GenericWinConfiguration::getScaleBackDuration()
{
    if (notifyAspect<"GenericWinConfiguration.getScaleBackDuration">(this))
        return replacedResult<double>();
    return numberIn(getBigWinsConfiguration(), "scaleBackDuration");
}

double GenericWinConfiguration::getInstantScaleBackDuration()
{
    if (notifyAspect<"GenericWinConfiguration.getInstantScaleBackDuration">(this))
        return replacedResult<double>();
    return numberIn(getBigWinsConfiguration(), "instantScaleBackDuration");
}

double GenericWinConfiguration::getWinAnimationScale()
{
    if (notifyAspect<"GenericWinConfiguration.getWinAnimationScale">(this))
        return replacedResult<double>();
    return numberIn(getBigWinsConfiguration(), "winAnimationScale");
}

Ref<EasingMethod> GenericWinConfiguration::getScaleBackEase()
{
    if (notifyAspect<"GenericWinConfiguration.getScaleBackEase">(this))
        return replacedResult<Ref<EasingMethod>>();
    return easingIn(getBigWinsConfiguration(), "scaleBackEase");
}

double GenericWinConfiguration::getWinAnimationOffsetAboveWinPanel()
{
    if (notifyAspect<"GenericWinConfiguration.getWinAnimationOffsetAboveWinPanel">(this))
        return replacedResult<double>();
    bool isWeb = GameProperties::getPlatform()->isCanvasOrWindows();
    return numberIn(getBigWinsConfiguration(), isWeb ? "offsetAboveWinPanel_Web" : "offsetAboveWinPanel_Mobile");
}

Ref<GenericWinTargetConfiguration> GenericWinConfiguration::getRisingTargetConfiguration(int targetIndex)
{
    if (notifyAspect<"GenericWinConfiguration.getRisingTargetConfiguration">(this, targetIndex))
        return replacedResult<Ref<GenericWinTargetConfiguration>>();
    auto values = objectIn(getBigWinsConfiguration(), Text("Target") + targetIndex);
    Text scaleKey = GameProperties::getPlatform()->isCanvasOrWindows() ? "targetScaleWeb" : "targetScale";
    if (SlotRoomManager::instance && SlotRoomManager::instance->room()->isPortrait())
        scaleKey += "_Portrait";

    auto target = make<GenericWinTargetConfiguration>();
    target->scale = numberIn(values, scaleKey);
    target->scaleDuration = numberIn(values, "targetScaleDuration");
    target->targetEase = easingIn(values, "targetEase");
    return target;
}

Ref<GenericWinTickupCompleteAnimationConfiguration> GenericWinConfiguration::getTickupCompleteAnimationConfiguration()
{
    if (notifyAspect<"GenericWinConfiguration.getTickupCompleteAnimationConfiguration">(this))
        return replacedResult<Ref<GenericWinTickupCompleteAnimationConfiguration>>();
    auto values = objectIn(configuration, "TickupCompleteAnimation");
    auto animation = make<GenericWinTickupCompleteAnimationConfiguration>();
    animation->scaleUpScale = numberIn(values, "scaleUpScale");
    animation->scaleUpDuration = numberIn(values, "scaleUpDuration");
    animation->scaleUpEase = easingIn(values, "scaleUpEase");
    animation->scaleDownDuration = numberIn(values, "scaleDownDuration");
    animation->scaleDownEase = easingIn(values, "scaleDownEase");
    return animation;
}
