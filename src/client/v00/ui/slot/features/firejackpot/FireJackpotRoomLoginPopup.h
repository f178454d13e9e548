#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class CountdownTimer;
class FireJackpot;

// Explains the room's fire jackpot, when the player enters the room or asks for it.
class FireJackpotRoomLoginPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit FireJackpotRoomLoginPopup(Ref<FireJackpot> jackpot);
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // Creates a countdown to the jackpot's end in the holder's "endsInLabel". Call start() to begin. If the jackpot has
    // no end or there is no label, hides the holder and returns null.
    static Ref<CountdownTimer> createCountdown(Ref<RaraClip> holder, Ref<FireJackpot> jackpot);

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();

    const Ref<FireJackpot> _jackpot;
    Ref<CountdownTimer> _countdown;
};
