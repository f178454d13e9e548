#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class RaraJackpotData;

// Explains how a rara jackpot is played, for which the players of some rooms collect stars together.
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

// Shows the player's share of a rara jackpot that has ended, and who has won most. The server paid the share when it
// closed the jackpot, and any later response may have included it in the balance. So the popup doesn't add the coins,
// but asks the server for the balance.
class RaraJackpotEndedPopup : public BaseMessagePopup {
    CLASS()
public:
    // `completeSignal` is dispatched when the popup has closed. If it is null, the popup uses its own signal.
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
