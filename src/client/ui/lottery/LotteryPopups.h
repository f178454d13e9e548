#pragma once

#include "ui/common/ClipView.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class LotteryCountdownTimerPanel;
class LotteryGame;
class LotteryTicketsDataResponse;
class TicketMatchEntry;

// The drawn numbers of a game and what they bring the player: "ball0" ... with a "numberLabel" each, the prize table,
// "ticketCountLabel", and at the end "won" with "winLabel" or "lost", and the "collectButton".
class LotteryRaffleView : public ClipView {
    CLASS()
public:
    explicit LotteryRaffleView(Ref<LotteryGame> game) : _game(std::move(game)) {}

    // On the clip "com.orvanta.lottery.RaffleView" of the game's raffle package, unless another is given.
    void init(Ref<RaraClip> clip = nullptr);
    // Draws the numbers one by one; "skipButton" goes to the end.
    void start();
    void showOutcome();
    void destroy() override;
    // Once, when the player has collected.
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

// The outcome of a raffle without its show, in the clip "com.orvanta.lottery.GameCompletedPopup". It claims the game
// however it is closed.
class LotteryGameCompletedPopup : public CustomizedPopup {
    CLASS()
public:
    explicit LotteryGameCompletedPopup(Ref<LotteryGame> game);

protected:
    void dispatchComplete() override;

private:
    const Ref<LotteryGame> _game;
};

// All about a running game: what a panel of the countdown shows; the player's tickets "ticket0" ... with
// "numbersLabel", "previousButton", "nextButton" or "noTickets"; the last winners "winner0" ...; "getTicketsButton"
// and "rulesButton".
class LotteryMainView : public ClipView {
    CLASS()
public:
    LotteryMainView(Ref<RaraClip> clip, Ref<LotteryGame> game);
    // Each second. Answers whether the game still runs.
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
