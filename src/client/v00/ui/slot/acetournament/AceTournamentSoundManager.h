#pragma once

#include "runtime/Runtime.h"

class AceTournamentData;
class AceTournamentStatus;

// Plays the music of an ace tournament, and the speaker's comments, with pauses between them.
class AceTournamentSoundManager : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<AceTournamentSoundManager> instance;
    ON_INIT void innerInit() { instance = this; }
    ON_DESTROY void destroy();
    // Reads from the tournament's package how often the speaker comments. Called only in the room of an ace tournament.
    void init();

    // Starts the music. If the tournament began earlier, the music starts at the corresponding position.
    void onTournamentStarted();
    void onTournamentEnded();

    // Plays one of the speaker's comments if it is due.
    void tickSound(Ref<AceTournamentData> tournamentData, Ref<AceTournamentStatus> tournamentStatus);
    void clear() { nextRandomSoundTime = 0; }
    // When the next comment is due, in milliseconds since the application started. 0 if none is planned.
    int nextRandomSoundTime = 0;

    // ---- Coordination of everything that plays the speaker's voice ----
    int getNextMinTimeToPlayVoiceover() const;
    bool canPlayVoiceoverNow() const;
    void onPlayedVoiceover();

private:
    void planRandomSound();

    int nextRandomSoundMinTimeInMS = 0, nextRandomSoundMaxTimeInMS = 0;
    int randomSoundMinTimeBeforeTournamentEndInMS = 0;
    // The minimum time between two comments, in milliseconds.
    int voiceoverMinInterval = 3000;
    int lastVoiceoverPlayTime = 0;
};
