#pragma once

#include "gameBase/IocBean.h"

class ChallengeData;
class RoomLoginResponse;
class SpinResponse;

// Which challenges belong to the room that the player is in. Their records are with the ChallengePm.
class SlotRoomChallengePm : public Object, public virtual IocBean {
    CLASS()
public:
    static inline Ref<SlotRoomChallengePm> instance;

    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> spinResponse);

    void initOnRoomLogin(Ref<List<Ref<ChallengeData>>> challengeDataList);
    // Never adds one to the room. Those of the old version leave it when the list lacks them.
    void updateChallenges(Ref<List<Ref<ChallengeData>>> challengeDataList);
    void replaceChallengeInRoom(double removeChallengeId, Ref<ChallengeData> addChallengeData);
    // With "oldChallengeId" and "newChallengeId".
    PROPERTY Ref<Signal<Ref<Record>>> challengeWasReplaced() const { return _replaced; }

    Ref<ChallengeData> getChallengeDataById(double challengeId) const;
    PROPERTY Ref<List<Ref<ChallengeData>>> challengeDataList() const;
    bool shouldShowProgressPopup() const;

private:
    // Null until a login brings some.
    Ref<List<double>> _ids;
    Ref<Signal<Ref<Record>>> _replaced = make<Signal<Ref<Record>>>();
};
