#include "starpak/externalCommands/SoundCommands.h"

#include "common/gui/SmartButton.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/sound/GameSoundMixer.h"
#include "common/utils/ClipUtils.h"
#include "gameBase/GameGlobalVolume.h"

using Request = void (GameSoundMixer::*)(Ref<GameSoundMixerSource>);

static void ask(Request request)
{
    try {
        (GameSoundMixer::instance().get()->*request)(GameSoundMixerSource::ChangeGameSoundsCommand);
    } catch (const std::exception& error) {
        DebugMessagePopup::showBigPopup(Error::from(error).stackText());
    }
}

static void resume() { ask(&GameSoundMixer::requestIdle); }

void ChangeGameSoundsCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (_mode == RESUME)
        return resume();
    ask(&GameSoundMixer::requestPause);
    if (ClipUtils::getPropertyBoolean(clip, "resumeOnRemovedFromStage", true))
        clip->addEventListener("removedFromStage", &resume);
}

static void toggle(Ref<SmartButton> button)
{
    button->setPressed(!button->pressed());
    GameGlobalVolume::setGlobalSoundVolume(button->pressed() ? 0 : 1);
}

void VolumeMuteToggleButtonCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "VolumeMuteToggleButtonCommand"))
        return;
    auto button = SmartButton::fromClip(clip);
    button->setPressed(GameGlobalVolume::globalSoundVolume() == 0);
    button->clickedWithButton()->add(&toggle);
}
