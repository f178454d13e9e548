#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class RaraJackpotDefinition;
class UserRaraJackpotsResponse;

// The rara jackpots that are on offer, with their pools: polled in the lobby, and told by the room that has one.
class RaraJackpotsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Definitions = List<Ref<RaraJackpotDefinition>>;

    static inline Ref<RaraJackpotsPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRaraJackpotPrizePoolResponse(Ref<UserRaraJackpotsResponse> response);

    // May be null.
    PROPERTY Ref<Definitions> jackpotDefinitions() const { return _jackpotDefinitions; }
    // After each poll and each change of a pool; not after a login.
    PROPERTY Ref<Signal<>> jackpotListUpdated() const { return _jackpotListUpdated; }
    // The first; null when there is none.
    Ref<RaraJackpotDefinition> getDefinitionById(double id) const;
    Ref<RaraJackpotDefinition> getDefinitionByProgramName(Text programName) const;
    Ref<Definitions> getDefinitionsByRoomId(double requestRoomId) const;

    // -1 for an unknown one.
    double getRaraJackpotPrizePool(double id) const;
    // Of the first that runs in the room.
    void updatePrizePool(double roomId, double prizePool);

private:
    void startPolling();

    Ref<Definitions> _jackpotDefinitions = make<Definitions>();
    const Ref<Signal<>> _jackpotListUpdated = make<Signal<>>();
};
