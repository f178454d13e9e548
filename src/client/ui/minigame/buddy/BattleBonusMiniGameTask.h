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

// A fight between the player's buddy (a character of the player's team) and that of another player. The server has
// already decided who wins; the client only shows the fight.
class BattleBonusMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // The mini-game that the player has won in the battle but not played, because the battle was ended early. Otherwise
    // null.
    Ref<MiniGameData> prizedMiniGameData() override { return _unplayedPrize; }
    void destroy() override;

    // Each side's points are shown as a row of bricks that light up. Returns the index of the last brick that lights up
    // for the player, and of the last one for the opponent.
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

// The sounds of the battle: "Background", "Shuffle", "Brick", "Hit" and "Lose".
class BattleBonusSounds : public MiniGameSounds {
    CLASS()
public:
    explicit BattleBonusSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.battleBonus.") {}
};

// Shows each side's points as bricks that light up. The clips "playerBricks" and "opponentBricks" contain "brick_0" to
// "brick_9", which play "#On".
class BattleBonusPointsBar : public Object {
    CLASS()
public:
    explicit BattleBonusPointsBar(Ref<RaraClip> mainView);
    void light(Text side, int brick);

private:
    const Ref<RaraClip> _mainView;
};

// Shows the name, picture and power of each side. The clips "playerPanel" and "opponentPanel" contain "nameLabel",
// "profileImage" and "powerLabel".
class BattleBonusUpperPanel : public Object {
    CLASS()
public:
    explicit BattleBonusUpperPanel(Ref<RaraClip> mainView);
    void showPlayer(Text side, Text name, Text imageUrl, Ref<RaraClipsImageCache> images);
    void showPower(Text side, double power);

private:
    const Ref<RaraClip> _mainView;
};

// One side of the fight, "player" or "opponent". First, the clip "playerShuffle" or "opponentShuffle" shows the buddies
// of that side in turn. Then the buddy that fights appears in "playerBuddy" or "opponentBuddy".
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

// Shown if the player has lost: tells who has won, and offers consolation coins.
class BattleBonusEndPanel : public Object {
    CLASS()
public:
    BattleBonusEndPanel(Ref<RaraClip> mainView, Ref<BattleBonusSounds> sounds, double coins, Text opponentName);
    void show(Function<void()> onDone);

private:
    const Ref<RaraClip> _mainView;
    const Ref<BattleBonusSounds> _sounds;
};
