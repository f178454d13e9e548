#pragma once

#include "common/tasks/AbstractTask.h"
#include "ui/common/ClipView.h"
#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"

class CashRaceDefinition;
class CashRaceGameData;
class CashRaceGroupData;
class CashRaceLike;
class CashRaceWinnerLikes;
class FeatureSign;
class HashSet2;
class TaskExecutionQueue;
class TaskSequence;
class TouchEvent;

// Shows the groups of a cash race in the rows "row0", "row1" and so on of a clip. A row has "rankLabel", "nameLabel",
// "scoreLabel", "progressBar", "prizeLabel", "own" and a "likeButton". If there are more groups than rows, the first
// groups and the player's own one are shown. When the rank of a group changes, its row slides to the new place.
class CashRaceStandings : public ClipView {
    CLASS()
public:
    CashRaceStandings(Ref<RaraClip> clip, Ref<CashRaceDefinition> definition);
    void showGame(Ref<CashRaceGameData> game);

private:
    void showGroup(int row, const CashRaceGroupData& group);
    void like(int row);

    const Ref<CashRaceDefinition> _definition;
    Ref<CashRaceGameData> _game;
    const Ref<List<Ref<RaraClip>>> _rows;
    // The y coordinates of the rows, from the first place to the last.
    std::vector<double> _heights;
    // The index of the group that each row shows, or -1 for an empty row.
    std::vector<int> _groups;
};

// Shows a race in the room, with the clip "com.orvanta.cashRace.RoomView" of the race's package. The clip has
// "ownRankLabel", "ownBar", a "timer" or "waiting", and a "button" that opens the "panel" with the standings and
// "prizePoolLabel". "likeNews" appears when another player sends a like.
class CashRaceView : public ClipView {
    CLASS()
public:
    // Creates a view for a race. Without a holder, it is placed in a feature bar of the room. Without a game, it begins
    // with the room's current one. If onlyShows is true, the player can't click the view.
    explicit CashRaceView(Ref<CashRaceDefinition> definition, Ref<RaraClip> holder = nullptr,
        Ref<CashRaceGameData> game = nullptr, bool onlyShows = false);
    // Creates the view's clip. Has to be called when the race's package was loaded after the room.
    void initOnPakLoaded();
    void destroy() override;

    PROPERTY double gameDefinitionId() const;
    // The queue in which the view's CashRaceSpinTasks run, one after the other.
    PROPERTY Ref<TaskExecutionQueue> updateQueue() const { return _updateQueue; }
    void processLike(Ref<CashRaceWinnerLikes> winnerLikes);

    // Appends the steps that update the view to this game. Null means that there is no game.
    void appendUpdate(Ref<TaskSequence> steps, Ref<CashRaceGameData> game, bool sourceIsSpin);

private:
    void refresh() override;
    void onStageTouch(Ref<TouchEvent> event);
    void showGame(Ref<CashRaceGameData> game);
    // Lets the stars that the player has won fly to the view. Returns false if there were none.
    bool launchStars(const CashRaceGameData& game);
    void showLikes(const CashRaceGameData& game, Ref<List<Ref<CashRaceLike>>> likes, HashSet2& shown);

    const Ref<CashRaceDefinition> _definition;
    const Ref<RaraClip> _holder;
    const bool _onlyShows;
    const Ref<TaskExecutionQueue> _updateQueue;
    Ref<CashRaceGameData> _game;
    Ref<FeatureSign> _sign;
    Ref<CashRaceStandings> _standings;
    const Ref<HashSet2> _shownLikes;
    double _endedGameId = NaN;
};

// Updates a CashRaceView to the new state of its race, and shows the result if the race is over. Always completes.
class CashRaceSpinTask : public AbstractTask {
    CLASS()
public:
    CashRaceSpinTask(Ref<CashRaceView> view, Ref<CashRaceGameData> game, bool sourceIsSpin);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const Ref<CashRaceView> _view;
    const Ref<CashRaceGameData> _game;
    const bool _sourceIsSpin;
};

// Marks the symbols that win a star with the clip "com.orvanta.cashRace.Star" of the race's package.
class CashRaceReelSymbolDecorator : public AbstractReelSymbolDecorator {
    CLASS()
public:
    explicit CashRaceReelSymbolDecorator(Ref<CashRaceDefinition> definition) : _definition(std::move(definition)) {}

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    PROPERTY Text id() override;

private:
    const Ref<CashRaceDefinition> _definition;
};
