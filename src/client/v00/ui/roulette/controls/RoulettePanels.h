#pragma once

#include "v00/ui/roulette/controls/RouletteView.h"
#include "v00/ui/table/TablePopups.h"

// The controls and panels around the roulette board.

class RouletteCompleteBetReason;
class RouletteGameData;
class TableCountdown;
class TimeoutInfo;

// Lets the player choose the chip to bet with. The buttons are "chipButton0", "chipButton1" and so on, each with a clip
// "chip". The button of the chosen chip stays pressed.
class RouletteBetControlPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

    // Returns the value of the chosen chip, or 0 if the table has no bet amounts.
    PROPERTY double selectedAmount() const { return _amounts.empty() ? 0 : _amounts[_selected]; }

private:
    void takeAmounts();
    void select(int index);
    void update();

    std::vector<Ref<SmartButton>> _buttons;
    std::vector<double> _amounts;
    size_t _selected = 0;
};

// Shows the sum of the player's bets, and the last win, in the clip "totalBetPanel".
class RouletteTotalBetPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void update();
    void showWin(Ref<RouletteGameData> gameData);

    Ref<RaraClip> _clip;
};

// Ends the player's betting when "spinButton" is clicked or the "countdown" has elapsed. After a click on "spinButton",
// "hurryButton" asks the server not to wait for the other players.
class RoulettePlayerBetArea : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void update();
    void onSpinClicked();
    void onHurryClicked();
    void onTick(int secondsLeft);
    void onTimeOver();
    void completeBets(Ref<RouletteCompleteBetReason> reason);

    Ref<SmartButton> _spinButton, _hurryButton;
    Ref<TableCountdown> _countdown;
    // The id of the game in which the player waits for the others.
    double _awaitedGameId = NaN;
};

// Tells the player about the state of the game. The clip "informationBar" has a frame for each message. Some have a
// "valueLabel".
class RouletteInformationBar : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void say(Text label, Value value = nullptr);
    void sayStatus();
    void onBetsClosed(Ref<RouletteCompleteBetReason> reason);
    void onBetPointedAt(Text hint);
    void onLimitReached();
    void onResult(Ref<RouletteGameData> gameData);

    Ref<RaraClip> _clip;
    Ref<TimeoutInfo> _return;
};

// The button "repeatButton", which places the bets of the last game again. It is visible until the player bets.
class RepeatBetPromptPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    bool canRepeat() const;
    void update();
    void repeat();

    Ref<SmartButton> _button;
};

// Shows the last winning numbers in the clip "history", whose holder "entry0" shows the latest, "entry1" the one before
// and so on.
class RouletteResultHistoryPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void takeNumbers();
    void onResult(Ref<RouletteGameData> gameData);
    void show();

    Ref<List<Ref<RaraClip>>> _holders;
    // The winning numbers from the oldest to the latest.
    std::vector<int> _numbers;
};

// The clip "devDataArea", which only test players see. "dataLabel" shows the state of the game, and "overrideButton"
// lets them choose the next winning number.
class RouletteDevDataArea : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    void update(Ref<RouletteGameData> gameData);

private:
    void askForNumber();
    void overrideNumber(Text number);

    Ref<RaraClip> _clip;
};

class RouletteChangeBetLevelButton : public TableBetLevelButton {
    CLASS()
public:
    RouletteChangeBetLevelButton();
    void process(Ref<RaraClip> clip) override { processClip(clip); }
    void processClip(Ref<RaraClip> mainClip);

private:
    void update();
};
