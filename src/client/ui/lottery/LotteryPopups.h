#pragma once

#include "ui/common/ClipView.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class LotteryCountdownTimerPanel;
class LotteryGame;
class LotteryTicketsDataResponse;
class TicketMatchEntry;

// Shows the numbers drawn in a raffle, and what the player wins. Its clip contains "ball0", "ball1" ... with a
// "numberLabel" each, the prize table, "ticketCountLabel" and "skipButton". The outcome is shown in "won" with
// "winLabel", or in "lost", with the "collectButton".
class LotteryRaffleView : public ClipView {
    CLASS()
public:
    explicit LotteryRaffleView(Ref<LotteryGame> game) : _game(std::move(game)) {}

    // Uses the given clip, or else "com.orvanta.lottery.RaffleView" from the game's raffle package.
    void init(Ref<RaraClip> clip = nullptr);
    // Draws the numbers one by one. The "skipButton" shows the outcome at once.
    void start();
    void showOutcome();
    void destroy() override;
    // Dispatched once, when the player has collected the win or has confirmed that there is none.
    const Ref<Signal<>> completed = make<Signal<>>();

private:
    void showDraws(int count);
    void drawNext();
    void collect();

    const Ref<LotteryGame> _game;
    Ref<List<Ref<TicketMatchEntry>>> _rows;
    int _drawn = 0;
    bool _isSilencing = false, _isOver = false, _isCollected = false;
};

// Shows only the outcome of a raffle, in the clip "com.orvanta.lottery.GameCompletedPopup". Claims the game, no matter
// how the popup is closed.
class LotteryGameCompletedPopup : public CustomizedPopup {
    CLASS()
public:
    explicit LotteryGameCompletedPopup(Ref<LotteryGame> game);

protected:
    void dispatchComplete() override;

private:
    const Ref<LotteryGame> _game;
};

// Shows everything about a running game: what a LotteryCountdownTimerPanel shows; the player's tickets "ticket0",
// "ticket1" ... with a "numbersLabel" each, and "previousButton" and "nextButton", or "noTickets"; the last winners
// "winner0", "winner1" ...; "getTicketsButton" and "rulesButton".
class LotteryMainView : public ClipView {
    CLASS()
public:
    LotteryMainView(Ref<RaraClip> clip, Ref<LotteryGame> game);
    // Updates the countdown, and is called every second. Returns false when it is time for the raffle.
    bool tick();

private:
    void refresh() override;
    void loadTickets(int offset);
    void showTickets(Ref<LotteryTicketsDataResponse> page);

    Ref<LotteryGame> _game;
    const Ref<LotteryCountdownTimerPanel> _panel;
    const int _ticketRows;
    int _offset = 0, _knownTicketCount = -1;
};
