#pragma once

#include "gameBase/IocBean.h"

class RaraClip;
class CashRaceView;
class CashRaceWinnerLikes;

// The views of the room's cash races.
class CashRaceViewManager : public Object, public virtual IocBean {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<CashRaceViewManager> instance;

    void iocInit() override;
    void iocDestroy() override;
    void processClip(Ref<RaraClip> mainClip);

    // Null in a room without races.
    PROPERTY Ref<List<Ref<CashRaceView>>> views() const { return _views; }
    Ref<CashRaceView> getViewByDefinition(double gameDefinitionId) const;

private:
    void onPollDataArrived();
    void onWinnerLikeArrived(Ref<CashRaceWinnerLikes> winnerLikes);
    void onGameDefinitionFullyAcked(double gameDefinitionId);

    Ref<List<Ref<CashRaceView>>> _views;
};
