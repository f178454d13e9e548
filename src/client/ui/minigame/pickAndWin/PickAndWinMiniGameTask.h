#pragma once

#include "ui/minigame/pickAndWin/PickAndWinViews.h"

class PickAndWinMiniGameData;
class PrizedMiniGamesHelper;

// The player opens gift boxes. Whichever box is touched contains the next prize on the server's list.
class PickAndWinMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    static constexpr int BOXES_VISUAL_COUNT = 8;
    static constexpr int MAX_EMITTER_CONCURRENTLY = 4;

    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void destroy() override;

    // updatePicksLeftView(), updateMultiplierView() and updateTotalWinView() show the current numbers. The gift boxes
    // call them when a prize has arrived.
    void updatePicksLeftView();
    void updateMultiplierView();
    void updateTotalWinView(bool animate);
    PROPERTY int multiplier() const { return _multiplier; }
    PROPERTY Ref<PickAndWinSounds> sounds() const { return _sounds; }

protected:
    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;

private:
    bool startsBackgroundLate() const;
    void showGame();
    void initBoxesPanel();
    void onEmitterAction(Ref<EmitterAction> action);
    void allowPicks(bool allowed);
    bool hasBoxesLeft() const;

    void onBoxClicked(Ref<PickAndWinGiftBox> box);
    // Adds the prize to the result. Returns true if the player has now collected all symbols that are needed to win
    // another mini-game.
    bool applyPrize(const PickAndWinPrize& prize);
    void playPrizedMiniGame();
    void addWinOf(Ref<PrizedMiniGamesHelper> games);

    void finishGame();
    Ref<ITask> showNonPickedBoxes();
    void showEndPanel(Ref<Signal<>> done);
    void pay();

    Ref<PickAndWinMiniGameData> _data;
    Ref<RaraClip> _boxesPanel;
    const Ref<List<Ref<PickAndWinGiftBox>>> _boxes = make<List<Ref<PickAndWinGiftBox>>>();
    Ref<PickAndWinIdleAnimationManager> _idleAnimations;
    Ref<PickAndWinGiftEndPanel> _endPanel;
    Ref<TickupHelper> _winTickup;
    Ref<PickAndWinSounds> _sounds;
    int _picksLeft = 0;
    int _multiplier = 1;
    double _winWithoutMultiplier = 0;
    int _picksCount = 0;
    int _miniGameSymbolCount = 0;
    bool _shouldFinish = false;
    int _workingEmitterCount = 0;
};
