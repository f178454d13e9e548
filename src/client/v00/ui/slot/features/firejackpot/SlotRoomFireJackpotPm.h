#pragma once

#include "runtime/Runtime.h"

class FireJackpot;
class FireJackpotRewardData;
class FireJackpotSpinData;
class SlotRoomLoginResponse;
class SpinResponse;

// The room's fire jackpots, and what the last spin has won of them. What is looked for in vain is null.
// Not built yet: progressive values, the names of their symbols, and the signals of their own show of a win.
class SlotRoomFireJackpotPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

    // ---- The jackpots; both lists are null without any ----
    PROPERTY Ref<List<Ref<FireJackpot>>> fireJackpots();
    Ref<List<double>> getFireJackpotIds();
    bool isJackpotActive(Ref<FireJackpot> jackpot);
    Ref<FireJackpot> getFireJackpotById(double id);
    Ref<FireJackpot> getFireJackpotByName(Text programName);
    Ref<FireJackpot> getFireJackpotByRewardData(Ref<FireJackpotRewardData> fireJackpotRewardData);

    // ---- The last spin ----
    PROPERTY Ref<FireJackpotSpinData> fireJackpotSpinData() const { return _fireJackpotSpinData; }
    // The first of that jackpot's.
    Ref<FireJackpotRewardData> getWinningRewardForFireJackpot(Text fireJackpotProgramName);
    // After an answer that tells of them.
    PROPERTY Ref<Signal<Ref<FireJackpotSpinData>>> fireJackpotUpdated();

private:
    Ref<List<Ref<FireJackpot>>> _fireJackpots;
    Ref<FireJackpotSpinData> _fireJackpotSpinData;
    Ref<Signal<Ref<FireJackpotSpinData>>> _fireJackpotUpdated = make<Signal<Ref<FireJackpotSpinData>>>();
};
