#pragma once

#include "runtime/Runtime.h"

class AceTournamentData;
class AceTournamentStatus;

// The music of an ace tournament, and its speaker's remarks, which keep their distance.
class AceTournamentSoundManager : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<AceTournamentSoundManager> instance;
    ON_INIT void innerInit() { instance = this; }
    ON_DESTROY void destroy();
    // In the room of an ace tournament only.
    void init();

    // The music goes on from where it would be by now.
    void onTournamentStarted();
    void onTournamentEnded();

    // Makes a remark when one is due.
    void tickSound(Ref<AceTournamentData> tournamentData, Ref<AceTournamentStatus> tournamentStatus);
    void clear() { nextRandomSoundTime = 0; }
    // All times are milliseconds since the application started. 0 while none is planned.
    int nextRandomSoundTime = 0;

    // ---- For all who let the speaker talk ----
    int getNextMinTimeToPlayVoiceover() const;
    bool canPlayVoiceoverNow() const;
    void onPlayedVoiceover();

private:
    void planRandomSound();

    int nextRandomSoundMinTimeInMS = 0, nextRandomSoundMaxTimeInMS = 0;
    int randomSoundMinTimeBeforeTournamentEndInMS = 0;
    // Duration in milliseconds.
    int voiceoverMinInterval = 3000;
    int lastVoiceoverPlayTime = 0;
};
