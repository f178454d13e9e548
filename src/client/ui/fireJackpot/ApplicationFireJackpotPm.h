#pragma once

#include "runtime/Runtime.h"

class AppLoginFireJackpot;
class ApplicationLoginResponseMessage;
class FireJackpotLobbyData;
class ProgressiveJackpotData;

// The fire jackpots of all rooms, as the server sent them with the last login. The functions that search for one return
// the first match, or null.
class ApplicationFireJackpotPm : public Object {
    CLASS()
public:
    using Progressives = List<Ref<ProgressiveJackpotData>>;

    static constexpr const char* FIRE_JACKPOT_BET_PROGRESSIVE_MODEL = "FireJackpot.BetProgressiveJackpot";
    static constexpr const char* FIRE_JACKPOT_PLAYER_PROGRESSIVE_MODEL = "FireJackpot.PlayerProgressiveJackpot";

    static inline Ref<ApplicationFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);

    Ref<List<Ref<FireJackpotLobbyData>>> getJackpotsForRoom(double roomId) const;
    Ref<FireJackpotLobbyData> getJackpotById(double id) const;
    Ref<FireJackpotLobbyData> getJackpotByProgramName(Text programName) const;

    // ---- Progressive values ----
    // These two functions read a name from the id of the data: that of the jackpot, and that of the reward. They return
    // null if the id doesn't contain it.
    static Text extractFireJackpotNameFromProgressiveData(Ref<ProgressiveJackpotData> data);
    static Text extractRewardNameFromProgressiveData(Ref<ProgressiveJackpotData> data);
    // Adds to each of these prizes the amount with which it starts (the seed). This amount depends on the current total
    // bet.
    void updatePlayerProgressiveJackpots(Ref<FireJackpotLobbyData> fireJackpot, Ref<Progressives> progressiveJackpots);
    void updateBetProgressiveData(Ref<Progressives> betProgressiveJackpots);

private:
    Ref<AppLoginFireJackpot> _appLoginFireJackpot;
};
