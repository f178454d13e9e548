/*
 * Supports the display of wins: it vibrates the device, names and times win sounds, reads win
 * settings from an art clip and runs display sequences. Vibration and settings each load a
 * property map in init(), and the static lookups turn a missing map or key into an empty value, so
 * the getters need no special case for absent art. Sound timing and sequences are tied to the room
 * through slotRoomSignals. Where a method asks notifyAspect, a true result replaces its own body.
 */
#include "GameProperties.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/Room.h"
#include "data/slot/SpinResult.h"
#include "data/slot/WinScale.h"
#include "platform/log/Log.h"
#include "platform/sound/Sound.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/vibration/VibrationService.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/win/GameControllerUtils.h"
#include "v00/ui/slot/win/GenericWinConfiguration.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"
#include "v00/ui/slot/win/WinSoundPlaybackHelper.h"
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

// Accepts a null object so that lookups can be chained: without a clip the map is null, the entry
// in it is null, and a number in that entry is NaN.
static Value valueIn(const Ref<MapBase>& object, const Text& key) { return object ? object->valueOf(key) : Value(); }
static Ref<MapBase> objectIn(const Ref<MapBase>& object, const Text& key) { return valueIn(object, key).as<MapBase>(); }

static double numberIn(const Ref<MapBase>& object, const Text& key)
{
    // NaN keeps a missing setting apart from a configured 0. It is unequal even to itself, so a
    // caller can't find it with ==.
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

// ---- SlotVibrationHelper ----

static constinit Log vibrationLogger(SlotVibrationHelper::record);

void SlotVibrationHelper::init()
{
    if (notifyAspect<"SlotVibrationHelper.init">(this))
        return;
    instance = this;
    _configuration = propertiesOf(GuiUtils::createClipIfExists("com.orvanta.wins.VibrationConfiguration"));
    // A missing clip or key compares unequal to true. After init(), an enabled helper therefore
    // has the map that play() reads from.
    _enabled = valueIn(_configuration, "Enabled") == Value(true);
    vibrationLogger.debug("Slot Vibration Helper is {0}Active", _enabled ? "" : "not ");
}

void SlotVibrationHelper::vibrate(Ref<VibrationEvent> event)
{
    if (notifyAspect<"SlotVibrationHelper.vibrate">(this, event) || !_enabled)
        return;
    // A std::exception raised while the pattern is read or sent ends in the log and doesn't
    // interrupt the caller.
    try {
        play(event->name());
    } catch (const std::exception& error) {
        vibrationLogger.debug("Error in vibrate: " + Error::from(error).stackText());
    }
}

void SlotVibrationHelper::play(const Text& eventName)
{
    vibrationLogger.debug("Vibrate in event: " + eventName);
    auto durations = _configuration->valueOf(eventName).to<Ref<ListBase>>();
    if (!durations) {
        vibrationLogger.debug("No pattern for event: " + eventName);
        return;
    }
    auto pattern = make<List<int>>();
    Text shown = "Vibrate with pattern: ";
    for (int i = 0; i < durations->size(); ++i) {
        // The order of the list is kept: 200, 100, 200 is logged as "200/ 100/ 200/ ".
        pattern->push(durations->valueAt(i).toInt());
        shown = shown + pattern->last() + "/ ";
    }
    VibrationService::instance()->vibrate(pattern);
    vibrationLogger.debug(shown);
}

void SlotVibrationHelper::stopVibration()
{
    if (notifyAspect<"SlotVibrationHelper.cancel">(this) || !_enabled)
        return;
    VibrationService::instance()->cancel();
    vibrationLogger.debug("Stop vibration");
}

void SlotVibrationHelper::destroy()
{
    if (!notifyAspect<"SlotVibrationHelper.destroy">(this))
        _configuration = nullptr;
}

// ---- The sounds of wins ----

Text GameControllerUtils::findBestSound(Ref<SpinResult> spinResult)
{
    return findBestSoundByScale(spinResult->getWinScale());
}

// Derives the sound's name from the name of the scale, so a scale named "Big" gives "WinBig". None
// and Epic give an empty text, which the caller has to expect.
Text GameControllerUtils::findBestSoundByScale(Ref<WinScale> winScale)
{
    return winScale == WinScale::None || winScale == WinScale::Epic ? Text() : "Win" + winScale->name();
}

void WinSoundPlaybackHelper::init()
{
    instance = this;
    slotRoomSignals->winSoundPlaybackStarting()->add({this, &WinSoundPlaybackHelper::onWinSoundPlaybackStarting});
}

void WinSoundPlaybackHelper::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    auto audio = sound->sound();
    // The time is taken when the signal arrives. Without audio both fields become -1, which
    // hasWinSoundFinished() reports as finished at once.
    _lastStartTime = audio ? CoreUtils::getTimer2() : -1;
    _lastLength = audio ? toInt32(audio->length()) : -1;
}

bool WinSoundPlaybackHelper::hasWinSoundFinished() const
{
    // The end itself still counts as playing: with a start at 5000 and a length of 1200, the
    // result is false at 6200 and true at 6201. Before the first sound both fields are 0, so the
    // result is true once the timer is above 0.
    return _lastLength == -1 || CoreUtils::getTimer2() - _lastStartTime > _lastLength;
}

// ---- GenericWinConfiguration ----

void GenericWinConfiguration::init()
{
    if (notifyAspect<"GenericWinConfiguration.init">(this))
        return;
    auto clip = GuiUtils::createClipIfExists("com.orvanta.wins.WinConfiguration");
    configuration = propertiesOf(clip);
    // Depends on the clip alone. A clip without properties still enables the configuration, and
    // the getters then return null or NaN.
    _isEnable = bool(clip);
}

// Later calls of the getters don't fail: with the map gone, their own lookups give null or NaN.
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
    // The scale's name is the key, so the entries in the art have to be spelled exactly like the
    // names of the scales.
    return objectIn(configuration, winScale->name());
}

double GenericWinConfiguration::getTickupDurationByWinScale(Ref<WinScale> winScale)
{
    if (notifyAspect<"GenericWinConfiguration.getTickupDurationByWinScale">(this, winScale))
        return replacedResult<double>();
    // Goes through the getter above and not straight to the map, so a replaced
    // getConfigurationByWinScale() also affects this value. The other getters for a scale do the
    // same.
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
    // This entry lies in the same map as those of the scales. It holds the values that don't
    // depend on a scale.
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
    // Each target has its own entry, so index 2 reads "Target2".
    auto values = objectIn(getBigWinsConfiguration(), Text("Target") + targetIndex);
    Text scaleKey = GameProperties::getPlatform()->isCanvasOrWindows() ? "targetScaleWeb" : "targetScale";
    // The suffix is added to the platform's key: a portrait room on canvas or Windows reads
    // "targetScaleWeb_Portrait", and on other platforms "targetScale_Portrait". With no room
    // manager the plain key is used. There is no fallback from one key to another, so a missing
    // one gives NaN.
    if (SlotRoomManager::instance && SlotRoomManager::instance->room()->isPortrait())
        scaleKey += "_Portrait";

    // The built-in code returns an object even for an unknown index. Its numbers are then NaN, so
    // a null check doesn't reveal the missing entry.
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
    // The way down has a duration and an easing but no scale of its own in the art.
    animation->scaleDownDuration = numberIn(values, "scaleDownDuration");
    animation->scaleDownEase = easingIn(values, "scaleDownEase");
    return animation;
}

// ---- WinningResultDisplayManager ----

static constinit Log displayLogger(WinningResultDisplayManager::record);

void WinningResultDisplayManager::play(Ref<TaskSequence> sequence)
{
    // Put in front of the caller's steps, so that the start is announced by the sequence itself
    // before the first of them.
    sequence->prependMethod({slotRoomSignals->winDisplayStarting(), &Signal<>::dispatch});
    sequence->setName(Text("WinningResultDisplayManager (") + CoreUtils::getTimer2() + ")");
    sequence->setVerbose(true);
    sequence->setSkipsFailures(true);
    sequence->getCompleteSignal()->addOnce({this, &WinningResultDisplayManager::onSequenceCompleted});
    // The listener and this entry have to be in place before execute(): a sequence that completes
    // at once would otherwise go unnoticed or stay in the list after its end.
    _playing->push(sequence);
    sequence->execute();
}

void WinningResultDisplayManager::onSequenceCompleted()
{
    // The signal doesn't tell which sequence has completed, so all that no longer run are removed.
    // With two overlapping displays, the first to end leaves the other in the list, yet
    // winDisplayStopped is dispatched for each completion.
    std::erase_if(_playing->items(), [](auto& sequence) { return !sequence->isRunning(); });
    slotRoomSignals->winDisplayStopped()->dispatch(WinDisplayStopReason::SequenceCompleted);
}

void WinningResultDisplayManager::destroy()
{
    displayLogger.info("#$# Destroying");
    // Each sequence leaves the list before it is destroyed, so the loop ends even if destroying
    // one changes the list.
    while (!_playing->isEmpty())
        _playing->pop()->destroy();
}
