#pragma once

#include "gameBase/IocBean.h"

class BaseOrvixRPCObject;
class ChallengeData;
class RoomLoginResponse;
class SpinResponse;

// The challenges in the player's current room. Their data are stored in ChallengePm.
class SlotRoomChallengePm : public Object, public virtual IocBean {
    CLASS()
public:
    static inline Ref<SlotRoomChallengePm> instance;

    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void onSpinResponse(Ref<SpinResponse> spinResponse);

    void initOnRoomLogin(Ref<List<Ref<ChallengeData>>> challengeDataList);
    // Stores the latest data of these challenges, but doesn't add a challenge to the room. Challenges whose
    // `newVersion` is false are removed from the room if they aren't in the list.
    void updateChallenges(Ref<List<Ref<ChallengeData>>> challengeDataList);
    void replaceChallengeInRoom(double removeChallengeId, Ref<ChallengeData> addChallengeData);
    // Dispatched when a challenge was replaced, with a record that contains "oldChallengeId" and "newChallengeId".
    PROPERTY Ref<Signal<Ref<Record>>> challengeWasReplaced() const { return _replaced; }

    // Returns the challenges in the answer to a spin or a room's login, or null if it contains no list. An empty list
    // has another meaning.
    UNLISTED static Ref<List<Ref<ChallengeData>>> challengesIn(BaseOrvixRPCObject& answer);
    Ref<ChallengeData> getChallengeDataById(double challengeId) const;
    PROPERTY Ref<List<Ref<ChallengeData>>> challengeDataList() const;
    bool shouldShowProgressPopup() const;

private:
    // The ids of the room's challenges, or null until the room has some.
    Ref<List<double>> _ids;
    Ref<Signal<Ref<Record>>> _replaced = make<Signal<Ref<Record>>>();
};
