#pragma once

#include "v00/ui/roulette/controls/RouletteView.h"
#include "v00/ui/table/TablePopups.h"

// What stands around the cloth.

class RouletteCompleteBetReason;
class RouletteGameData;
class TableCountdown;
class TimeoutInfo;

// The chips to choose from: "chipButton0", "chipButton1" ..., each with a "chip", and pressed while it is chosen.
class RouletteBetControlPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

    // 0 at a table that offers none.
    PROPERTY double selectedAmount() const { return _amounts.empty() ? 0 : _amounts[_selected]; }

private:
    void takeAmounts();
    void select(int index);
    void update();

    std::vector<Ref<SmartButton>> _buttons;
    std::vector<double> _amounts;
    size_t _selected = 0;
};

// "totalBetPanel", with "totalBetLabel" and "lastWinLabel".
class RouletteTotalBetPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void update();
    void showWin(Ref<RouletteGameData> gameData);

    Ref<RaraClip> _clip;
};

// Where the player's bets are closed: by "spinButton", or by the end of "countdown". After that "hurryButton" asks the
// others to get done.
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
    // The game in which the player waits for the others.
    double _awaitedGameId = NaN;
};

// "informationBar": a frame for each thing that it says, some with a "valueLabel".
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

// "repeatButton", with "amountLabel": offers the bets of the last game, while there are no new ones.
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

// "history", with the holders "entry0" for the latest number, "entry1" ...
class RouletteResultHistoryPanel : public RouletteView {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;

private:
    void takeNumbers();
    void onResult(Ref<RouletteGameData> gameData);
    void show();

    Ref<List<Ref<RaraClip>>> _holders;
    // The latest last.
    std::vector<int> _numbers;
};

// "devDataArea", for test players: "dataLabel" tells of the snapshot, and "overrideButton" asks for the
// next number.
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
