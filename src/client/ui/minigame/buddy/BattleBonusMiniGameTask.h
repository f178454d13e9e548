#pragma once

#include "common/gui/Destroyable.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class BattleBonusEndPanel;
class BattleBonusHitter;
class BattleBonusMiniGameData;
class BattleBonusSounds;
class Buddy;
class BuddyView;
class ITask;
class MiniGameData;
class RaraClip;
class RaraClipsImageCache;
class SmartButton;
class TaskSequence;

// The player's buddy against another player's. Who wins is settled; only the look of the fight is drawn here.
class BattleBonusMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // Only of a battle that could not be shown to its end: the others play theirs themselves.
    Ref<MiniGameData> prizedMiniGameData() override { return _unplayedPrize; }
    void destroy() override;

    // The player's, and the opponent's.
    UNLISTED std::pair<int, int> calculateLastBrickIndices() const;
    double getOpponentAttackPower() const;

protected:
    void grantImpl() override;

private:
    void downloadWinningPaks();
    void playIntroduction();
    void showGame();
    void initGamePanel();
    void startPlayerShuffle();
    void startOpponentShuffle();
    void onOpponentHit();
    void onHitClicked();
    void onGameEnded();
    void performWinSequence();
    void performLoseSequence();
    void showChallengeOrComplete() { completeAfterChallenges(challengesOfRecord()); }

    Ref<BattleBonusMiniGameData> _data;
    Ref<SmartButton> _hitButton;
    Ref<RaraClip> _hitHint, _youWonMessage;
    Ref<BattleBonusHitter> _player, _opponent;
    Ref<BattleBonusEndPanel> _endPanel;
    Ref<BattleBonusSounds> _sounds;
    Ref<RaraClipsImageCache> _images;
    Ref<MiniGameData> _unplayedPrize;
    bool _isPrizePlayed = false;
};

// "Background", "Shuffle", "Brick", "Hit" and "Lose", behind "com.orvanta.minigame.battleBonus.".
class BattleBonusSounds : public MiniGameSounds {
    CLASS()
public:
    explicit BattleBonusSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.battleBonus.") {}
};

// Each side's "Bricks", with "brick_0" to "brick_9", which play "#On".
class BattleBonusPointsBar : public Object {
    CLASS()
public:
    explicit BattleBonusPointsBar(Ref<RaraClip> mainView);
    void light(Text side, int brick);

private:
    const Ref<RaraClip> _mainView;
};

// Each side's "Panel", with "nameLabel", "profileImage" and "powerLabel".
class BattleBonusUpperPanel : public Object {
    CLASS()
public:
    explicit BattleBonusUpperPanel(Ref<RaraClip> mainView);
    void showPlayer(Text side, Text name, Text imageUrl, Ref<RaraClipsImageCache> images);
    void showPower(Text side, double power);

private:
    const Ref<RaraClip> _mainView;
};

// One side of the fight, "player" or "opponent": its "Shuffle" runs through the line-up, then its "Buddy" stands there.
class BattleBonusHitter : public Object, public virtual Destroyable {
    CLASS()
public:
    BattleBonusHitter(Text side, Ref<RaraClip> mainView, Ref<Buddy> buddy, Ref<List<Text>> lineUp, double attackPower,
        int lastBrickIndex, Ref<BattleBonusPointsBar> pointsBar, Ref<BattleBonusUpperPanel> upperPanel,
        Ref<BattleBonusSounds> sounds);

    void startShuffle();
    const Ref<Signal<>> shuffleCompleteSignal = make<Signal<>>();
    Ref<ITask> createHitAnimation();
    const Ref<Signal<>> attackCompleteSignal = make<Signal<>>();
    void celebrate();
    void destroy() override;

private:
    void showCandidate(int turn);
    void showBuddy();
    void lightBrick(int brick);

    const Text _side;
    const Ref<RaraClip> _mainView;
    const Ref<Buddy> _buddy;
    const Ref<List<Text>> _lineUp;
    const double _attackPower;
    const int _lastBrickIndex;
    const Ref<BattleBonusPointsBar> _pointsBar;
    const Ref<BattleBonusUpperPanel> _upperPanel;
    const Ref<BattleBonusSounds> _sounds;
    Ref<BuddyView> _view;
    Ref<TaskSequence> _running;
};

// Tells who has won, and offers the consolation coins.
class BattleBonusEndPanel : public Object {
    CLASS()
public:
    BattleBonusEndPanel(Ref<RaraClip> mainView, Ref<BattleBonusSounds> sounds, double coins, Text opponentName);
    void show(Function<void()> onDone);

private:
    const Ref<RaraClip> _mainView;
    const Ref<BattleBonusSounds> _sounds;
};
