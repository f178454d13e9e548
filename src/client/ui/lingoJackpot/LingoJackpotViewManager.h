#pragma once

#include "gameBase/IocBean.h"

class LingoJackpotView;
class RaraClip;
class RoomLoginResponse;
class SlotRoomLoginResponse;

// Creates a view for each lingo jackpot in the room's login response, as soon as the room's main clip has been created.
class LingoJackpotViewManager : public Object, public virtual IocBean {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<LingoJackpotViewManager> instance;
    void iocInit() override;
    void iocDestroy() override;

    PROPERTY Ref<List<Ref<LingoJackpotView>>> views() const { return _views; }
    // Returns the view of the jackpot with this id, or null if there is none.
    Ref<LingoJackpotView> getView(double jackpotId) const;
    PROPERTY Ref<RaraClip> component() const { return nullptr; }

private:
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void createViews();

    const Ref<List<Ref<LingoJackpotView>>> _views = make<List<Ref<LingoJackpotView>>>();
    Ref<SlotRoomLoginResponse> _roomLoginResponse;
};
