#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class RaraJackpotData;
class RaraJackpotDataResponse;
class SpinResponse;

// The room's jackpot of stars, as the last spin or poll told of it.
class SlotRoomRaraJackpotPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomRaraJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    // Until then it takes no data.
    void setActiveJackpotOnRoomLogin(Ref<RaraJackpotData> jackpotData);
    // The room has one, whether or not its game runs.
    bool isJackpotActive() const { return bool(raraJackpotData); }
    Ref<RaraJackpotData> getRaraJackpotData() const { return raraJackpotData; }

    // Which one spins and polls ask about; 0 for whichever the room has now.
    PROPERTY double requestRaraJackpotId() const { return _requestRaraJackpotId; }
    PROPERTY void setRequestRaraJackpotId(double id);
    void clearRequestJackpotId();

    HANDLES void onSpinResponse(Ref<SpinResponse> response);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRaraJackpotDataResponse(Ref<RaraJackpotDataResponse> response);
    void visuallyUpdateAppUserData();

    // After all new data, also that of a spin.
    const Ref<Signal<>> raraJackpotDataPollingDataArrived = make<Signal<>>();
    const Ref<Signal<>> visuallyUpdateAppUserDataSignal = make<Signal<>>();
    // Only scripts dispatch it.
    const Ref<Signal<>> raraJackpotCompletedByUser = make<Signal<>>();

private:
    void update(Ref<RaraJackpotData> data);
    void stopPolling();

    Ref<RaraJackpotData> raraJackpotData;
    double _requestRaraJackpotId = 0;
    // Late answers about these are refused.
    const Ref<List<double>> raraJackpotDataOldIds = make<List<double>>();
    int lastSpinResponseTime = 0;
};
