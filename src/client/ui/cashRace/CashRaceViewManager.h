#pragma once

#include "gameBase/IocBean.h"

class RaraClip;
class CashRaceView;
class CashRaceWinnerLikes;

// Creates and updates the views of the room's cash races.
class CashRaceViewManager : public Object, public virtual IocBean {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<CashRaceViewManager> instance;

    void iocInit() override;
    void iocDestroy() override;
    void processClip(Ref<RaraClip> mainClip);

    // The views of all cash races in the room, or null if it has none.
    PROPERTY Ref<List<Ref<CashRaceView>>> views() const { return _views; }
    Ref<CashRaceView> getViewByDefinition(double gameDefinitionId) const;

private:
    void onPollDataArrived();
    void onWinnerLikeArrived(Ref<CashRaceWinnerLikes> winnerLikes);
    void onGameDefinitionFullyAcked(double gameDefinitionId);

    Ref<List<Ref<CashRaceView>>> _views;
};
