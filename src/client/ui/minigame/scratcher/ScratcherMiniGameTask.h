#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

class MiniGameSessionClaimResponse;
class Tween;

// A scratch card. The player uncovers cells until the winning symbol has appeared often enough. Then the remaining
// cells are uncovered too, and the player gets coins or another mini-game.
class ScratcherMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // Called when the game runs without art. Completes without crediting the coins, which is left to the feature that
    // has awarded the card.
    void executeWithoutPopupImpl(Ref<ITask>) override { onScratcherComplete(); }
    Ref<MiniGameData> prizedMiniGameData() override { return _prizedMiniGame; }
    void destroy() override;

    // downloadPakAhead() starts to download the package of the mini-game that can be won. updateBalance() credits the
    // coins, and adds them to the displayed balance. Only scripts call these functions.
    void downloadPakAhead();
    void updateBalance(double winAmount);

protected:
    // ---- Implemented by the two kinds of scratch cards ----
    virtual void initOwnControls() = 0;
    // Uncovers a cell that the player has touched.
    virtual void uncover(Ref<ScratcherSymbol> cell) = 0;
    virtual void finishCard() = 0;
    virtual void onCollectButtonClicked() = 0;

    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;
    void disableCells();
    // Appends the last steps of the game, which highlight the winning symbol and show the end panel.
    void appendEnding(TaskSequence& steps);
    void flyCoinsAndComplete();
    void onScratcherComplete();

    Ref<ScratcherMiniGameData> _data;
    const Ref<List<Ref<ScratcherSymbol>>> _cells = make<List<Ref<ScratcherSymbol>>>();
    // The panels that show what each symbol pays, or null if the art has none.
    Ref<ScratcherLegend> _legend;
    Ref<ScratcherSounds> _sounds;

private:
    void showGame();
    void initControls();
    void onCellClicked(Ref<ScratcherSymbol> cell);
    bool isOver() const;
    Ref<ITask> showWin();
    void showEndPanel();
    void onClaimed(Ref<MiniGameSessionClaimResponse> response);

    int _winningSymbolCount = 0;
    Ref<SmartButton> _collectButton;
    Ref<Tween> _tickup;
    Ref<MiniGameData> _prizedMiniGame;
};
