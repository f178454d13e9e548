#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class RaraJackpotDefinition;
class UserRaraJackpotsResponse;

// The available rara jackpots with their prize pools. In a rara jackpot, the players of some rooms collect stars
// together until the prize pool is distributed. In the lobby, the server is polled for the prize pools. A room with a
// jackpot updates that jackpot itself.
class RaraJackpotsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    using Definitions = List<Ref<RaraJackpotDefinition>>;

    static inline Ref<RaraJackpotsPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRaraJackpotPrizePoolResponse(Ref<UserRaraJackpotsResponse> response);

    // The available jackpots, or null if the server has sent none.
    PROPERTY Ref<Definitions> jackpotDefinitions() const { return _jackpotDefinitions; }
    // Dispatched after each poll and each change of a prize pool, but not after a login.
    PROPERTY Ref<Signal<>> jackpotListUpdated() const { return _jackpotListUpdated; }
    // getDefinitionById() and getDefinitionByProgramName() find a jackpot by its id or name, and return null if there
    // is none. getDefinitionsByRoomId() returns all jackpots of a room.
    Ref<RaraJackpotDefinition> getDefinitionById(double id) const;
    Ref<RaraJackpotDefinition> getDefinitionByProgramName(Text programName) const;
    Ref<Definitions> getDefinitionsByRoomId(double requestRoomId) const;

    // Returns the prize pool of the jackpot with this id, or -1 if the id is unknown.
    double getRaraJackpotPrizePool(double id) const;
    // Changes the prize pool of the first jackpot in this room.
    void updatePrizePool(double roomId, double prizePool);

private:
    void startPolling();

    Ref<Definitions> _jackpotDefinitions = make<Definitions>();
    const Ref<Signal<>> _jackpotListUpdated = make<Signal<>>();
};
