#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class RaraJackpotData;
class RaraJackpotDataResponse;
class SpinResponse;

// The model of the room's rara jackpot, for which players collect stars with their spins. It has the data from the last
// spin or poll.
class SlotRoomRaraJackpotPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomRaraJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    // Sets the room's jackpot. Data that arrives earlier is ignored.
    void setActiveJackpotOnRoomLogin(Ref<RaraJackpotData> jackpotData);
    // Returns true if the room has a jackpot, even if its game isn't running.
    bool isJackpotActive() const { return bool(raraJackpotData); }
    Ref<RaraJackpotData> getRaraJackpotData() const { return raraJackpotData; }

    // The id of the jackpot that spins and polls request. 0 means the room's current one.
    PROPERTY double requestRaraJackpotId() const { return _requestRaraJackpotId; }
    PROPERTY void setRequestRaraJackpotId(double id);
    void clearRequestJackpotId();

    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRaraJackpotDataResponse(Ref<RaraJackpotDataResponse> response);
    void visuallyUpdateAppUserData();

    // Dispatched when new data of the jackpot has arrived from a poll or a spin.
    const Ref<Signal<>> raraJackpotDataPollingDataArrived = make<Signal<>>();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();
    // Reports that the player has completed the jackpot's game. Dispatched only by scripts.
    const Ref<Signal<>> raraJackpotCompletedByUser = make<Signal<>>();

private:
    void update(Ref<RaraJackpotData> data);
    void stopPolling();

    Ref<RaraJackpotData> raraJackpotData;
    double _requestRaraJackpotId = 0;
    // The ids of previous jackpots. Responses about them that arrive late are ignored.
    const Ref<List<double>> raraJackpotDataOldIds = make<List<double>>();
    int lastSpinResponseTime = 0;
};
