#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout/LayoutHelper.h"
#include "v00/ui/slot/matches/IMatchBoosterTarget.h"

class HashSet;
class ITextField;
class MatchData;
class MatchPlayerRole;
class MatchUserResult;
class RaraClip;
class TickupHelper;
class VisibilityHelper;

// Shows one player of a match: the picture, name, score, spins left, and a mark if this player is leading.
class MatchPlayerView :
    public Object,
    public virtual Destroyable,
    public virtual LayoutableAsset,
    public virtual IMatchBoosterTarget {
    CLASS()
public:
    explicit MatchPlayerView(Ref<MatchPlayerRole> role) : _role(role) {}

    void setView(Ref<RaraClip> view, bool visible);
    PROPERTY void setOpponent(Ref<MatchPlayerView> opponent) { _opponent = opponent; }
    // Shows the player's data from this match. If `installListeners` is true, the view is updated during the match that
    // is played in the room.
    void initialize(Ref<MatchData> matchData, bool installListeners);
    void clearSignals();
    void destroy() override;

    void updateInitialData(Ref<MatchData> matchData);
    void updateOpponentData(Ref<MatchData> matchData);
    // Animates the difference between the displayed score and the latest known one. Does nothing while a previous
    // animation runs.
    void updateScoreToLastKnown();
    // Updates the marks that show which of the two players is leading.
    void updateLeaderIndicator(bool animate);
    // From now on, the winner has the mark. Who has run out of time can have lost with the higher score.
    UNLISTED void showWinner(Ref<MatchUserResult> result);

    PROPERTY Ref<VisibilityHelper> leaderIndicator() const { return _leaderIndicator; }
    PROPERTY Ref<RaraClip> component() const { return _view; }
    PROPERTY double visualScore() const;
    PROPERTY Ref<DisplayObject> bounds() override { return _bounds; }

    void onTargetAnimationStarting() override { _isReceivingBooster = true; }
    // Returns the object to which a prize from the booster wheel flies: a marked place in the clip, or else the whole
    // panel.
    Ref<DisplayObject> getBoosterParticlesTarget() override;
    Ref<TaskSequence> getIncreaseSpinsLeftTask(int deltaSpins) override;
    void onTargetAnimationEnded() override { _isReceivingBooster = false; }

private:
    bool isAppUser() const;
    bool isLeading() const;
    void onSpinRequest();
    void onScoreVisuallyUpdating();
    void showGain(double delta);
    void onScoreAnimationEnded();
    bool indicateBooster(Ref<MatchData> matchData);
    void showSpinsLeft(int spins);

    // The boosters that were already shown, identified by player and spin.
    static inline Ref<HashSet> displayedMatchBoosters;

    Ref<ITextField> playerNameLabel;
    Ref<RaraClip> profileImage, scoreLabelMC, spinsLeftLabelMC, scoreDeltaMC, winScoreIndicator, boosterIndication;
    Ref<TickupHelper> scoreLabel, spinsLeftLabel, scoreDelta;
    Ref<VisibilityHelper> _leaderIndicator;
    double lastKnownScore = 0;
    Ref<RaraClip> _view;
    const Ref<MatchPlayerRole> _role;
    Ref<MatchPlayerView> _opponent;
    Ref<DisplayObject> _boosterParticlesTarget, _bounds;
    // Null while the match runs.
    Ref<MatchUserResult> _result;
    bool _visuallyUpdatingScore = false, _isReceivingBooster = false, _followsRoom = false;
    Ref<TaskSequence> _spinsIncrease;
};

// Shows the two players of a match beside the reels.
class MatchPlayersView : public Object, public virtual Destroyable {
    CLASS()
public:
    void init();
    // Creates the views for a match. Called again for each match.
    void initialize(Ref<MatchData> matchData, bool installListeners);
    void clearSignals();
    // Releases the space beside the reels after a match.
    UNLISTED void giveSideBack();
    void destroy() override;

    // The views of the user and of the opponent, and the clip that contains both. They are null until there is a match.
    PROPERTY Ref<MatchPlayerView> player0() const { return _player0; }
    PROPERTY Ref<MatchPlayerView> player1() const { return _player1; }
    PROPERTY Ref<RaraClip> component() const { return _view; }
    PROPERTY Ref<RaraClip> view() const { return _view; }
    PROPERTY Rectangle viewBounds() const;

    // Creates views for the panels "player0" and "player1" of the clip, and makes each the other's opponent.
    UNLISTED static std::pair<Ref<MatchPlayerView>, Ref<MatchPlayerView>> createPair(
        Ref<RaraClip> clip, Ref<MatchData> matchData, bool installListeners);

private:
    void place();
    void fit();

    Ref<MatchPlayerView> _player0, _player1;
    Ref<RaraClip> _mainView, _view;
    Ref<DisplayObject> _bounds;
};
