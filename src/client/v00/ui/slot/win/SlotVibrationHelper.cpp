/*
 * Looks up a vibration pattern by event name in the properties of an art clip and hands it to the
 * vibration service. init() has to run first: it publishes the instance, loads the properties and
 * decides whether vibrate() and stopVibration() do anything. Each public method asks notifyAspect
 * first, and a true result skips the built-in code.
 */
#include "v00/ui/slot/win/SlotVibrationHelper.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/vibration/VibrationService.h"

static Value valueIn(const Ref<MapBase>& object, const Text& key) { return object ? object->valueOf(key) : Value(); }

static Ref<MapBase> propertiesOf(const Ref<RaraClip>& clip)
{
    return clip ? clip->getClientProperty("json_properties").as<MapBase>() : nullptr;
}

static constinit Log vibrationLogger(SlotVibrationHelper::record);

void SlotVibrationHelper::init()
{
    if (notifyAspect<"SlotVibrationHelper.init">(this))
        return;
    instance = this;
    _configuration = propertiesOf(GuiUtils::createClipIfExists("com.orvanta.wins.VibrationConfiguration"));
    // Only a value equal to true counts, so a missing clip or key leaves the helper off. After
    // init(), enabled thus implies that play() has a property map.
    _enabled = valueIn(_configuration, "Enabled") == Value(true);
    vibrationLogger.debug("Slot Vibration Helper is {0}Active", _enabled ? "" : "not ");
}

void SlotVibrationHelper::vibrate(Ref<VibrationEvent> event)
{
    if (notifyAspect<"SlotVibrationHelper.vibrate">(this, event) || !_enabled)
        return;
    try {
        play(event->name());
    } catch (const std::exception& error) {
        vibrationLogger.debug("Error in vibrate: {0}", Error::from(error).stackText());
    }
}

void SlotVibrationHelper::play(const Text& eventName)
{
    vibrationLogger.debug("Vibrate in event: {0}", eventName);
    auto durations = _configuration->valueOf(eventName).to<Ref<ListBase>>();
    if (!durations) {
        vibrationLogger.debug("No pattern for event: {0}", eventName);
        return;
    }
    auto pattern = make<List<int>>();
    Text shown = "Vibrate with pattern: ";
    for (int i = 0; i < durations->size(); ++i) {
        // Durations of 0, 100 and 50 are sent in that order and logged as "0/ 100/ 50/ ".
        pattern->push(durations->valueAt(i).toInt());
        shown = shown + pattern->last() + "/ ";
    }
    VibrationService::instance()->vibrate(pattern);
    vibrationLogger.debug("{0}", shown);
}

void SlotVibrationHelper::stopVibration()
{
    // The hook is named cancel, so a replacement has to be registered under that name and not
    // under stopVibration.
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
