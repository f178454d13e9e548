/*
 * Sets the program's volume, fades later changes and saves the choice. The chosen volume, the
 * volume reached in a fade and the muting are kept apart, and apply() combines the last two into
 * the output.
 */
#include "gameBase/GameGlobalVolume.h"

#include "common/persistent/HostCookieManager.h"
#include "platform/sound/Sound.h"
#include "platform/tween/Tween.h"

static constexpr double kFadeSeconds = 0.5;

void GameGlobalVolume::setGlobalSoundVolume(double volume)
{
    // The first volume applies at once, because there is no earlier one to fade from:
    // _globalSoundVolume is still NaN.
    if (!isInitialized) {
        isInitialized = true;
        apply(volume);
    } else if (volume != _globalSoundVolume) {
        // Two fades at the same time would disturb each other.
        if (tweenHelper)
            Tween::killTweensOf(tweenHelper);
        tweenHelper = make<Record>();
        tweenHelper->set("volume", _globalSoundVolume);
        Tween::to(tweenHelper, kFadeSeconds, {{"volume", volume}})->updated->add([] {
            apply(tweenHelper->get("volume").toNumber());
        });
    }
    // Assigned only now, because the comparison and the start of the fade need the old value. From
    // here on the getter returns the target, even while the fade is running.
    _globalSoundVolume = volume;
    HostCookieManager::getAppCookie()->write("Volume", volume);
}

void GameGlobalVolume::setSilenced(bool silenced)
{
    _isSilenced = silenced;
    // Applies the volume again so that the change is heard at once. At 0.8, muting outputs 0, and
    // unmuting brings back 0.8 or whatever a fade has reached by then.
    apply(_currentVolume);
}

void GameGlobalVolume::apply(double volume)
{
    // Stored even while muted, so a fade continues silently.
    _currentVolume = volume;
    SoundOutput::the().setVolume(_isSilenced ? 0 : volume);
}
