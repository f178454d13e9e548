#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

class MiniGameSessionClaimResponse;
class Tween;

// A scratch card: the player uncovers cells until the winning symbol has come often enough. The rest is then shown, and
// the win is paid, or its game is claimed for the host to play.
class ScratcherMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // The coins are then left to whoever has awarded it.
    void executeWithoutPopupImpl(Ref<ITask>) override { onScratcherComplete(); }
    Ref<MiniGameData> prizedMiniGameData() override { return _prizedMiniGame; }
    void destroy() override;

    // For scripts.
    void downloadPakAhead();
    void updateBalance(double winAmount);

protected:
    // ---- What the two kinds do in their own ways ----
    virtual void initOwnControls() = 0;
    // Runs the cell's reveal.
    virtual void uncover(Ref<ScratcherSymbol> cell) = 0;
    virtual void finishCard() = 0;
    virtual void onCollectButtonClicked() = 0;

    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;
    void disableCells();
    // From the win's highlight on.
    void appendEnding(TaskSequence& steps);
    void flyCoinsAndComplete();
    void onScratcherComplete();

    Ref<ScratcherMiniGameData> _data;
    const Ref<List<Ref<ScratcherSymbol>>> _cells = make<List<Ref<ScratcherSymbol>>>();
    // Null when the art has no panels.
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
