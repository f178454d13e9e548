/*
 * Runs the music of a tournament and times the spoken comments. tickSound plans a random moment,
 * waits for it, and plans the next one after playing. The pause between comments rests on
 * canPlayVoiceoverNow and onPlayedVoiceover, so code that plays the voice has to ask the first and
 * report to the second. Times are milliseconds from CoreUtils::getTimer2.
 */
#include "v00/ui/slot/acetournament/AceTournamentSoundManager.h"

#include "com/kelvark/CoreUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/sound/SoundPlayer.h"
#include "common/utils/TimeSpan.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "platform/clock/Clock.h"
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"
#include "v00/ui/slot/acetournament/AceTournamentViewManager.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"

static Ref<SlotRoomAceTournamentPm> model() { return SlotRoomAceTournamentPm::instance; }

void AceTournamentSoundManager::destroy()
{
    AceTournamentSounds::destroyInstance();
    instance = nullptr;
}

void AceTournamentSoundManager::init()
{
    auto settings = AceTournamentViewManager::readSettings();
    nextRandomSoundMinTimeInMS = settings->valueOf("nextRandomSoundMinTimeInMS").toInt();
    nextRandomSoundMaxTimeInMS = settings->valueOf("nextRandomSoundMaxTimeInMS").toInt();
    randomSoundMinTimeBeforeTournamentEndInMS = settings->valueOf("randomSoundMinTimeBeforeTournamentEndInMS").toInt();
    if (Value interval = settings->valueOf("voiceoverMinInterval"); interval.isNumber())
        voiceoverMinInterval = interval.toInt();
}

void AceTournamentSoundManager::onTournamentStarted()
{
    // The time since the start, such as 4000 if it was four seconds ago. Below 1000, and for a
    // start still to come, the music begins at 0.
    double offset = -TimeSpan::computeMillisLeft(model()->tournamentData()->startTime);
    offset = offset < 1000 ? 0 : offset;
    auto sounds = AceTournamentSounds::instance();
    sounds->Background->play(offset);
    sounds->BackgroundOverlay->play(offset);
    sounds->BackgroundOverlay->mute(0);
}

void AceTournamentSoundManager::onTournamentEnded()
{
    AceTournamentSounds::instance()->Background->stop(0.1);
    AceTournamentSounds::instance()->BackgroundOverlay->stop(0.1);
}

// Judges by the difference wrapped to 32 bits, so it also works when the timer passes the largest
// int: for a time of 2147483647 and a timer of -2147483647 the difference is 2, so the time has
// come.
static bool hasCome(int time) { return toInt32(double(CoreUtils::getTimer2()) - time) >= 0; }

void AceTournamentSoundManager::planRandomSound()
{
    double range = double(nextRandomSoundMaxTimeInMS) - nextRandomSoundMinTimeInMS;
    // With limits of 10000 and 30000 and a random number of 0.5, the comment is due 20000 ms from
    // now.
    nextRandomSoundTime = toInt32(Clock::the().random() * range + nextRandomSoundMinTimeInMS + CoreUtils::getTimer2());
}

void AceTournamentSoundManager::tickSound(Ref<AceTournamentData> data, Ref<AceTournamentStatus> status)
{
    if (status != AceTournamentStatus::Playing)
        return;
    if (nextRandomSoundTime == 0)
        planRandomSound();
    // A comment that is due but blocked keeps its planned time, so the first tick that allows it
    // plays it.
    if (!hasCome(nextRandomSoundTime) || !canPlayVoiceoverNow()
        || TimeSpan::computeMillisLeft(data->endTime) <= randomSoundMinTimeBeforeTournamentEndInMS)
        return;
    AceTournamentSounds::instance()->RandomInTournament->play();
    onPlayedVoiceover();
    planRandomSound();
}

int AceTournamentSoundManager::getNextMinTimeToPlayVoiceover() const
{
    return toInt32(double(lastVoiceoverPlayTime) + voiceoverMinInterval);
}

// After a comment at 10000 with the default interval, the next is allowed from 13000.
bool AceTournamentSoundManager::canPlayVoiceoverNow() const { return hasCome(getNextMinTimeToPlayVoiceover()); }
void AceTournamentSoundManager::onPlayedVoiceover() { lastVoiceoverPlayTime = CoreUtils::getTimer2(); }
