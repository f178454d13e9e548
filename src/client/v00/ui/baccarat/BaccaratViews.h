#pragma once

#include "v00/ui/cards/CardTableViews.h"
#include "v00/ui/table/TablePopups.h"

// The views of the baccarat table.

class BaccaratGameData;
class ChipStack;
class TableSeatView;

// The clip "betPanel", where the player chooses a chip. A touch on a field of the table then bets it.
class BaccaratBetControlPanel : public CardChipRack {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void setOpen(bool open);

protected:
    void onChip(int index) override;

private:
    void repeatBets();
    bool canRepeatBets() const;
    void update();

    Ref<RaraClip> _clip;
    Ref<SmartButton> _clearButton, _rebetButton;
};

class BaccaratHandView : public CardHandView {
    CLASS()
public:
    explicit BaccaratHandView(Ref<RaraClip> mainClip = nullptr);

protected:
    Text scoreText() override;
};

// The cards of both sides in the clips "playerHand" and "bankerHand", and the clip "winner", which has the labels
// "#None", "#Player", "#Banker" and "#Tie".
class BaccaratDealerView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Deals one of the first four cards, face down. Returns false if all of them have been dealt.
    bool dealFirstCards(Ref<BaccaratGameData> game, bool animate);
    // Does the next of these steps: turn over the Player's cards, turn over the Banker's cards, deal the third cards.
    // Returns false if no step was left.
    bool playOn(Ref<BaccaratGameData> game, bool animate);
    void showWinner(Text winner);
    void sweep();

private:
    std::vector<Ref<BaccaratHandView>> _hands;
    Ref<RaraClip> _winner;
};

// The seats "seat0", "seat1" and so on. The signed-in player has the one in the middle.
class BaccaratPlayersView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Shows the players of the game, and the new likes that they have received from each other.
    void seat(Ref<BaccaratGameData> game);
    void showBalances();
    // Highlights the seats of the winners, or ends this if `highlight` is false.
    void highlightWinners(bool highlight);
    // Returns the seat of the player with this id, or null if there is none.
    Ref<TableSeatView> seatOf(double userId) const;
    Ref<TableSeatView> getAppUserView() const { return _seats[_seats.size() / 2]; }

private:
    std::vector<Ref<TableSeatView>> _seats;
};

// The fields of the table on which players bet. Their clips are named "group_" and the server's name of the field, such
// as "group_Tie". A field has a button "area", a "glow" that is shown if it wins, and the chip stacks "own" and
// "others".
class BaccaratBetGroupPanel : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void setOpen(bool open);

    void showBets(Ref<BaccaratGameData> game, bool animate);
    void showWinningGroups(Ref<BaccaratGameData> game);
    // Shows how the dealer takes lost bets and pays the others. Afterwards, collect() moves the chips to the players.
    void settle(Ref<BaccaratGameData> game);
    void collect();
    void sweep();

private:
    struct Group {
        Text name;
        Ref<RaraClip> glow;
        Ref<SmartButton> area;
        Ref<ChipStack> own, others;
        // The bets of the other players by user id. The stack `others` shows their sum.
        std::map<double, double> shares{};
    };

    void placeBet(Text groupName);
    void showOwnBets(bool animate);
    void setShare(Group& group, double userId, double amount, bool animate);

    Ref<RaraClip> _tray;
    std::vector<Group> _groups;
};

// The base class for messages and buttons of the table that are only shown at times.
class BaccaratNotice : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void setShown(bool shown);

protected:
    explicit BaccaratNotice(Text clipName) : _clipName(std::move(clipName)) {}

private:
    Text _clipName;
    Ref<RaraClip> _clip;
};

// The message that is shown between the last bet and the first card.
class BaccaratResultPendingMessage : public BaccaratNotice {
    CLASS()
public:
    BaccaratResultPendingMessage() : BaccaratNotice("resultPendingMessage") {}
};

// The message that is shown until the next game begins.
class BaccaratPendingMessageView : public BaccaratNotice {
    CLASS()
public:
    BaccaratPendingMessageView() : BaccaratNotice("pendingMessage") {}
};

// The button with which the player skips the dealing of the cards. It is shown while they are dealt.
class BaccaratSkipButton : public BaccaratNotice {
    CLASS()
public:
    BaccaratSkipButton() : BaccaratNotice("skipButton") {}
    void process(Ref<RaraClip> mainClip) override;
};

class BaccaratBetTimer : public CardBetTimer {
    CLASS()
public:
    BaccaratBetTimer();
};

// Shows the sum of the player's bets in the clip "totalBet".
class BaccaratTotalBetView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void update();

private:
    Ref<RaraClip> _clip;
};

// Shows the table's limits and messages, and the last winners in the clip "history", as the beads "bead0", "bead1" and
// so on. Its property "rows" is the number of beads in a column. When the history is full, the oldest column is
// removed.
class BaccaratInformationBar : public CardInformationBar {
    CLASS()
public:
    BaccaratInformationBar();
    void process(Ref<RaraClip> mainClip) override;
    void addToHistory(Text winner);
    void showLimitReached();

private:
    Ref<RaraClip> _history, _limitNotice;
    std::vector<Text> _winners;
};

class BaccaratChangeBetLevelButton : public TableBetLevelButton {
    CLASS()
public:
    BaccaratChangeBetLevelButton();
};

// Shows the state of the game to test players. A touch starts or stops sending the game log to the server.
class BaccaratDevDataArea : public CardDevDataArea {
    CLASS()
public:
    BaccaratDevDataArea();

protected:
    void onTouched() override;
};

class BaccaratPlayerKickedOutPopup : public TableKickedOutPopup {
    CLASS()
};
