#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"

class Bitmap;
class NumberTickupHelper;
class RaraClip;
class RaraJackpotPlayer;
class SoundDefinition;
class Texture;

// The sounds in the rara jackpot's room package.
class RaraJackpotRoomSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    // Made when it is first asked for; its sounds are null before init().
    PROPERTY static Ref<RaraJackpotRoomSounds> instance();
    void init();
    void destroy() override;

    Ref<SoundDefinition> StarsFlying, ScoreBarGoUp, ScoreBarSlideDown, JackpotWon, ScoreBarPlayerImageMove;

private:
    static inline Ref<RaraJackpotRoomSounds> _instance;
    Ref<List<Ref<SoundDefinition>>> _sounds;
};

// The "scoreBar" of the main clip, which plays "#Won" and rests at "#Idle". All its parts are optional: a "fill" whose
// frames go from empty to full, a "scoreLabel" and a "targetLabel", the "starsTarget" to which stars fly, and a
// "playerBadge" that plays "#Move" with a picture in its "imageHolder".
class RaraJackpotScoreBar : public Object, public virtual Destroyable {
    CLASS()
public:
    RaraJackpotScoreBar(Ref<RaraClip> mainClip, double initialScore, double targetScore);

    // Within one jackpot it never sinks, though answers come out of order.
    void updateJackpotScore(double currentScore, double targetScore, double seconds, Ref<Signal<>> completeSignal,
        Ref<Signal<>> updateSignal);
    PROPERTY int visualProgressPercent() const;
    void onJackpotWon(Function<void()> callback);
    void slideDownAndReset(double seconds);

    bool isCanPlayNewPlayerImage() const;
    void replaceAndMovePlayerImage(Ref<Bitmap> picture);
    // On the virtual stage.
    Point getReelSymbolRaraGhostTarget() const;
    void destroy() override;

private:
    void showScore();

    Ref<RaraClip> _bar, _fill, _badge;
    const Ref<NumberTickupHelper> _score;
    Ref<NumberTickupHelper> _scoreLabel;
    // The highest score that this jackpot was told to have.
    double _highestScore;
    double _targetScore;
    Ref<Texture> _picture;
};

// A row of the leaderboard: "nameLabel", "rankLabel", "scoreLabel", a "picture", and a "gain" that plays "#Show" when
// the player has won stars. It stands at "#Empty", at "#Filled", or, once all rows are taken, at "#Playing".
class RaraJackpotDataEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    // The player's own has the index -1.
    RaraJackpotDataEntryView(int index, Ref<RaraClip> clip, bool isAppUser);

    // With the same player's row of the time before. Both may be null.
    void updateEntry(Ref<RaraJackpotPlayer> player, Ref<RaraJackpotPlayer> previous);
    void moveStateToPlaying();
    void clearData();
    void destroy() override;

    const int index;
    bool hasData = false;
    // What is shown; they hold it also where the art has no label.
    Ref<NumberTickupHelper> scoreLabel, rankLabel;

private:
    const Ref<RaraClip> _clip;
    const bool _isAppUser;
};

// How the player's own row differs from what is shown.
class RaraJackpotPlayerDataChanges : public Object {
    CLASS()
public:
    double scoreChange = 0, rankChange = 0;

    PROPERTY bool anyChange() const { return scoreChange != 0 || rankChange != 0; }
    Text toString() const override { return Text("[score ") + scoreChange + ", rank " + rankChange + "]"; }
};
