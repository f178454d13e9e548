#pragma once

#include "v00/ui/cards/CardTableViews.h"
#include "v00/ui/table/TablePopups.h"

// What the player of baccarat sees and touches.

class BaccaratGameData;
class ChipStack;
class TableSeatView;

// "betPanel": the player chooses a chip there, to place it by touching a field.
class BaccaratBetControlPanel : public CardChipRack {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void setOpen(bool open);

protected:
    void onChip(int index) override;

private:
    void repeatBets();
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

// "playerHand" and "bankerHand", and the "winner", whose labels are the server's names of the outcomes.
class BaccaratDealerView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // Each takes one step, and answers whether there was one left. Two cards each, face down:
    bool dealFirstCards(Ref<BaccaratGameData> game, bool animate);
    // The Player's are turned over, then the Banker's; then come the third cards.
    bool playOn(Ref<BaccaratGameData> game, bool animate);
    void showWinner(Text winner);
    void sweep();

private:
    std::vector<Ref<BaccaratHandView>> _hands;
    Ref<RaraClip> _winner;
};

// "seat0", "seat1" ...; the player has the one in the middle.
class BaccaratPlayersView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;

    // With the likes that are new.
    void seat(Ref<BaccaratGameData> game);
    void showBalances();
    // Lights those who have won, or nobody.
    void highlightWinners(bool highlight);
    // Null for one who doesn't sit here.
    Ref<TableSeatView> seatOf(double userId) const;
    Ref<TableSeatView> getAppUserView() const { return _seats[_seats.size() / 2]; }

private:
    std::vector<Ref<TableSeatView>> _seats;
};

// The fields to bet on: "group_" and the server's name of each. A field has a button "area", a "glow" for when it has
// won, and the stacks "own" and "others".
class BaccaratBetGroupPanel : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void setOpen(bool open);

    void showBets(Ref<BaccaratGameData> game, bool animate);
    void showWinningGroups(Ref<BaccaratGameData> game);
    // The dealer takes what is lost, and adds to what has won; then the players take it all.
    void settle(Ref<BaccaratGameData> game);
    void collect();
    void sweep();

private:
    struct Group {
        Text name;
        Ref<RaraClip> glow;
        Ref<SmartButton> area;
        Ref<ChipStack> own, others;
        // What each of the others has in that stack, by their ids.
        std::map<double, double> shares{};
    };

    void placeBet(Text groupName);
    void showOwnBets(bool animate);
    void setShare(Group& group, double userId, double amount, bool animate);

    Ref<RaraClip> _tray;
    std::vector<Group> _groups;
};

// A clip that is seen or not.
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

// Between the last bet and the first card.
class BaccaratResultPendingMessage : public BaccaratNotice {
    CLASS()
public:
    BaccaratResultPendingMessage() : BaccaratNotice("resultPendingMessage") {}
};

// While the game has not opened yet.
class BaccaratPendingMessageView : public BaccaratNotice {
    CLASS()
public:
    BaccaratPendingMessageView() : BaccaratNotice("pendingMessage") {}
};

// While the cards are dealt.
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

// "totalBet"
class BaccaratTotalBetView : public TableView {
    CLASS()
public:
    void process(Ref<RaraClip> mainClip) override;
    void update();

private:
    Ref<RaraClip> _clip;
};

// Also the "history" of the games seen at this table: "bead0", "bead1" ... in columns of its property "rows", each with
// the labels of the winner. When it is full, the oldest column goes.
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

// A touch switches the relay of the game log.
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
