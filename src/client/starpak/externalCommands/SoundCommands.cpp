/*
 * Turns a clip's command into a request to the sound mixer. Pausing and resuming name the same
 * source and differ only in the mixer method passed to one helper, which shows a standard
 * exception as a problem instead of letting it reach the clip.
 */
#include "starpak/externalCommands/SoundCommands.h"

#include "HostGame.h"
#include "common/sound/GameSoundMixer.h"
#include "common/utils/ClipUtils.h"

using Request = void (GameSoundMixer::*)(Ref<GameSoundMixerSource>);

static void ask(Request request)
{
    try {
        (GameSoundMixer::instance().get()->*request)(GameSoundMixerSource::ChangeGameSoundsCommand);
    } catch (const std::exception& error) {
        HostGame::the().showProblem(Error::from(error).stackText());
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
