#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class FireJackpotRewardData;
class FireJackpotSounds;
class RaraPak;
class SmartButton;
class Tween;

// Where the popup's clip is: in the jackpot's room package, or in a package of its own.
class WinPopupType : public Enum {
    CLASS()
public:
    static Constant<WinPopupType> combined, separated;

    PROPERTY static Ref<WinPopupType> COMBINED() { return combined; }
    PROPERTY static Ref<WinPopupType> SEPARATED() { return separated; }
};

// Counts up a progressive reward that was won, and pays it exactly once, however the popup is closed.
class FireJackpotWinPopup : public BaseMessagePopup {
    CLASS()
public:
    // Creates the popup for a reward that was won. `sounds` may be null.
    FireJackpotWinPopup(Ref<FireJackpotRewardData> fireJackpotRewardData, Ref<FireJackpotSounds> sounds);
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void showImpl() override;
    void beforeClosePopup() override;
    void popupHidden() override;

private:
    void init();
    void initRewardArt();
    void onTickupCompleted();
    void onCollectClicked();
    void closeAfter(double seconds);

    const Ref<FireJackpotRewardData> _fireJackpotRewardData;
    const double _winAmount;
    Ref<FireJackpotSounds> _sounds;
    Ref<SmartButton> collectButton;
    Ref<RaraPak> _pak;
    Text winPopupPakName;
    Ref<WinPopupType> winPopupType;
    // How many seconds the popup stays open after counting. With -1, it waits for the player.
    double waitingDurationAfterTickupComplete = -1;
    Ref<Tween> _count;
};
