#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Geometry.h"

class Bitmap;
class NumberTickupHelper;
class RaraClip;
class RaraJackpotPlayer;
class SoundDefinition;
class Texture;

// The sounds in the room package of the rara jackpot, for which players collect stars.
class RaraJackpotRoomSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    // The instance, created by the first call. Its sounds are null until init() is called.
    PROPERTY static Ref<RaraJackpotRoomSounds> instance();
    void init();
    void destroy() override;

    Ref<SoundDefinition> StarsFlying, ScoreBarGoUp, ScoreBarSlideDown, JackpotWon, ScoreBarPlayerImageMove;

private:
    static inline Ref<RaraJackpotRoomSounds> _instance;
    Ref<List<Ref<SoundDefinition>>> _sounds;
};

// The clip "scoreBar", which shows how many stars have been collected. It plays "#Won" and rests at "#Idle". All its
// parts are optional: a "fill" whose frames go from empty to full, a "scoreLabel" and a "targetLabel", the
// "starsTarget" to which stars fly, and a "playerBadge" that plays "#Move" with a picture in its "imageHolder".
class RaraJackpotScoreBar : public Object, public virtual Destroyable {
    CLASS()
public:
    RaraJackpotScoreBar(Ref<RaraClip> mainClip, double initialScore, double targetScore);

    // Counts up to the new score. Lower scores are ignored until the next jackpot, because responses can arrive out of
    // order.
    void updateJackpotScore(double currentScore, double targetScore, double seconds, Ref<Signal<>> completeSignal,
        Ref<Signal<>> updateSignal);
    PROPERTY int visualProgressPercent() const;
    void onJackpotWon(Function<void()> callback);
    void slideDownAndReset(double seconds);

    bool isCanPlayNewPlayerImage() const;
    void replaceAndMovePlayerImage(Ref<Bitmap> picture);
    // Returns the point to which stars fly, in the coordinates of the virtual stage.
    Point getReelSymbolRaraGhostTarget() const;
    void destroy() override;

private:
    void showScore();

    Ref<RaraClip> _bar, _fill, _badge;
    const Ref<NumberTickupHelper> _score;
    Ref<NumberTickupHelper> _scoreLabel;
    // The highest score that was reported for the current jackpot.
    double _highestScore;
    double _targetScore;
    Ref<Texture> _picture;
};

// A row of the leaderboard, with "nameLabel", "rankLabel", "scoreLabel", a "picture", and a "gain" that plays "#Show"
// when the player has won stars. Its clip shows "#Empty", "#Filled", or, when all rows are filled, "#Playing".
class RaraJackpotDataEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates the view of one row. `index` is -1 for the user's own row.
    RaraJackpotDataEntryView(int index, Ref<RaraClip> clip, bool isAppUser);

    // Shows the player. `previous` is the same player's data from the last update. Both may be null.
    void updateEntry(Ref<RaraJackpotPlayer> player, Ref<RaraJackpotPlayer> previous);
    void moveStateToPlaying();
    void clearData();
    void destroy() override;

    const int index;
    bool hasData = false;
    // Count the displayed score and rank to their new values. They exist even if the clip has no labels.
    Ref<NumberTickupHelper> scoreLabel, rankLabel;

private:
    const Ref<RaraClip> _clip;
    const bool _isAppUser;
};

// The differences between the user's displayed and latest values.
class RaraJackpotPlayerDataChanges : public Object {
    CLASS()
public:
    double scoreChange = 0, rankChange = 0;

    PROPERTY bool anyChange() const { return scoreChange != 0 || rankChange != 0; }
    Text toString() const override { return Text("[score ") + scoreChange + ", rank " + rankChange + "]"; }
};
