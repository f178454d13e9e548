#pragma once

#include "gameBase/IocBean.h"

class LingoJackpotData;
class LingoJackpotView;
class RaraClip;
class RoomLoginResponse;
class SpinResponse;

// The room's lingo jackpots, as its login or the last new spin told of them. What is looked for in vain is null.
class SlotRoomLingoJackpotPm : public Object, public virtual IocBean {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomLingoJackpotPm> instance;
    void iocInit() override;
    void iocDestroy() override;
    void onRoomLoginResponse(Ref<RoomLoginResponse> response);
    // A respin changes nothing. An answer without any ends them for this visit.
    void onSpinResponse(Ref<SpinResponse> response);

    // Null while the room has none.
    PROPERTY Ref<List<Ref<LingoJackpotData>>> lingoJackpots() const { return _lingoJackpots; }
    bool isActive() const { return _lingoJackpots && !_lingoJackpots->isEmpty(); }
    Ref<LingoJackpotData> getJackpotData(double jackpotId) const;

    // ---- For scripts ----
    void registerView(Ref<LingoJackpotView> view);
    // A copy.
    PROPERTY Ref<List<Ref<LingoJackpotView>>> lingoJackpotViews() const;
    Ref<RaraClip> findViewByProgramName(Text programName) const;

private:
    // So that the lobby shows the prizes that were reached here.
    void updateApplicationPm();

    Ref<List<Ref<LingoJackpotData>>> _lingoJackpots;
    const Ref<List<Ref<LingoJackpotView>>> _lingoJackpotViews = make<List<Ref<LingoJackpotView>>>();
};
