#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraJackpotData;

// Tells how the jackpot of stars is played.
class RaraJackpotInfoPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit RaraJackpotInfoPopup(Text pakUrl);

protected:
    void showImpl() override;

private:
    void init();

    const Text _pakUrl;
};

// The player's share of a jackpot that has ended, and who won most. The server has paid it when it closed the jackpot,
// and any answer since may have had it in its balance: so it is never added here, but the balance asked for.
class RaraJackpotEndedPopup : public BaseMessagePopup {
    CLASS()
public:
    // The signal takes the place of its own.
    explicit RaraJackpotEndedPopup(Ref<RaraJackpotData> jackpotData, Ref<Signal<>> completeSignal = nullptr);

protected:
    void showImpl() override;
    void beforeClosePopup() override;

private:
    void init();
    void onCollectClicked();
    double winAmount() const;

    const Ref<RaraJackpotData> _jackpotData;
    bool _hasAskedForBalance = false;
};
