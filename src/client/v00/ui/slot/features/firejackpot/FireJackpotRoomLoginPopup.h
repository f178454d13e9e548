#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class CountdownTimer;
class FireJackpot;

// Tells a player who enters the room, or asks, of its fire jackpot.
class FireJackpotRoomLoginPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit FireJackpotRoomLoginPopup(Ref<FireJackpot> jackpot);
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // To the jackpot's end, in the holder's "endsInLabel"; it waits for start(). Where there is nothing to count it is
    // null, and the holder hidden.
    static Ref<CountdownTimer> createCountdown(Ref<RaraClip> holder, Ref<FireJackpot> jackpot);

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();

    const Ref<FireJackpot> _jackpot;
    Ref<CountdownTimer> _countdown;
};
