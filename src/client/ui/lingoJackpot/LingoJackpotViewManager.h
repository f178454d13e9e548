#pragma once

#include "gameBase/IocBean.h"

class LingoJackpotView;
class RaraClip;
class RoomLoginResponse;
class SlotRoomLoginResponse;

// Makes a view for each lingo jackpot of the room's login, once the main stage has its clip.
class LingoJackpotViewManager : public Object, public virtual IocBean {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<LingoJackpotViewManager> instance;
    void iocInit() override;
    void iocDestroy() override;

    PROPERTY Ref<List<Ref<LingoJackpotView>>> views() const { return _views; }
    // Null when there is none.
    Ref<LingoJackpotView> getView(double jackpotId) const;
    PROPERTY Ref<RaraClip> component() const { return nullptr; }

private:
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    void createViews();

    const Ref<List<Ref<LingoJackpotView>>> _views = make<List<Ref<LingoJackpotView>>>();
    Ref<SlotRoomLoginResponse> _roomLoginResponse;
};
