#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/bonusGames/BonusGameModels.h"
#include "v00/ui/slot/bonusGames/IBonusGameMediator.h"

class LuckyBoxChooseBoxRequest;
class LuckyBoxGame;
class LuckyBoxResponse;
class RaraClip;
class RoomContextBase;

// Tells the server which box the player has chosen in the bonus game.
class LuckyBoxGameCommand : public BonusGameCommand {
    CLASS()
public:
    HANDLES void onChooseBoxRequest(Ref<LuckyBoxChooseBoxRequest> request);
};

// The model of the bonus game in which the player opens boxes.
class LuckyBoxGamePm : public BonusGamePm {
    CLASS()
public:
    PROPERTY Ref<LuckyBoxGame> game();
    // Opens a box. Boxes are counted from 0.
    void chooseBox(int boxNumber);
    HANDLES void onResponse(Ref<LuckyBoxResponse> response);
};

// A bonus game in which the player opens boxes, level by level, until the server ends the game. It uses three clips of
// the machine: "LuckyBoxStartGamePopup" with an "okButton"; "LuckyBoxGame" with "levelLabel", "winLabel", "newsLabel"
// and the buttons "box0" ..., each with a "lid" ("#Closed", "#Win", "#Empty") and a "prizeLabel";
// "LuckyBoxEndGamePopup" with "winLabel" and an "okButton".
class LuckyBoxMediator : public AbstractTask, public virtual IBonusGameMediator {
    CLASS()
public:
    // Adds the game to a machine whose room state is an NYCRoomState. Called by scripts, because none of the built-in
    // machines has this game.
    static void addGameTo(Ref<RoomContextBase> context);

    void onSpinEndedWithBonus() override { _isNew = true; }
    void restoreState() override { _isNew = false; }
    void setup(Ref<Container> container) override { _container = std::move(container); }
    void dispose() override;
    double winAmount() override { return _winAmount; }

    INJECT Ref<LuckyBoxGamePm> pm;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showClip(Text role);
    void showBoard();
    void showLevel();
    void showBoxes();
    void choose(int boxNumber);
    void onAnswered();
    void showEnd();

    Ref<Container> _container;
    Ref<RaraClip> _view;
    Ref<List<Ref<RaraClip>>> _boxes;
    int _shownLevel = 0;
    // The box that is being opened, or -1.
    int _opening = -1;
    bool _isNew = false;
    double _winAmount = 0;
};
