#pragma once

#include "gameBase/IocBean.h"

class LingoJackpotData;
class LingoJackpotView;
class RaraClip;
class RoomLoginResponse;
class SpinResponse;

// The room's lingo jackpots, which the player wins by collecting symbols. The login to the room and each new spin
// update them. The functions return null if they find nothing.
class SlotRoomLingoJackpotPm : public Object, public virtual IocBean {
    CLASS()
public:
    // The shared instance, or null if the player isn't in a slot room.
    static inline Ref<SlotRoomLingoJackpotPm> instance;
    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    // Takes over the jackpots from the answer to a new spin. A respin changes nothing. If an answer contains no
    // jackpots, there are none for the rest of the visit.
    void onSpinResponse(Ref<SpinResponse> response);

    // The room's jackpots, or null if there are none.
    PROPERTY Ref<List<Ref<LingoJackpotData>>> lingoJackpots() const { return _lingoJackpots; }
    bool isActive() const { return _lingoJackpots && !_lingoJackpots->isEmpty(); }
    Ref<LingoJackpotData> getJackpotData(double jackpotId) const;

    // ---- For scripts ----
    void registerView(Ref<LingoJackpotView> view);
    // Returns a new list with the views of the jackpots.
    PROPERTY Ref<List<Ref<LingoJackpotView>>> lingoJackpotViews() const;
    Ref<RaraClip> findViewByProgramName(Text programName) const;

private:
    // Passes the current prizes of the room's jackpots on to the lobby.
    void updateApplicationPm();

    Ref<List<Ref<LingoJackpotData>>> _lingoJackpots;
    const Ref<List<Ref<LingoJackpotView>>> _lingoJackpotViews = make<List<Ref<LingoJackpotView>>>();
};
