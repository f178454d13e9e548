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

// The groups of a game as the rows "row0" ... of a clip: "rankLabel", "nameLabel", "scoreLabel", "progressBar",
// "prizeLabel", "own" and a "likeButton". Of more groups than rows it shows the first, and the player's own. A group
// keeps its row, which moves to its place.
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
    // By place.
    std::vector<double> _heights;
    // By row: the index of its group; -1 for none.
    std::vector<int> _groups;
};

// A race in the room: the clip "com.orvanta.cashRace.RoomView" of its package. Its sign has "ownRankLabel", "ownBar", a
// "timer" or "waiting", and a "button" that folds out the "panel" with the standings and "prizePoolLabel". A "likeNews"
// tells of likes.
class CashRaceView : public ClipView {
    CLASS()
public:
    // Without a holder it stands in a feature bar, and without a game it begins with the room's. One that only shows
    // takes no touches.
    explicit CashRaceView(Ref<CashRaceDefinition> definition, Ref<RaraClip> holder = nullptr,
        Ref<CashRaceGameData> game = nullptr, bool onlyShows = false);
    // For a package that comes after the room.
    void initOnPakLoaded();
    void destroy() override;

    PROPERTY double gameDefinitionId() const;
    // Its CashRaceSpinTasks, one after the other.
    PROPERTY Ref<TaskExecutionQueue> updateQueue() const { return _updateQueue; }
    void processLike(Ref<CashRaceWinnerLikes> winnerLikes);

    // The steps in which it comes to show that game; null is none.
    void appendUpdate(Ref<TaskSequence> steps, Ref<CashRaceGameData> game, bool sourceIsSpin);

private:
    void refresh() override;
    void onStageTouch(Ref<TouchEvent> event);
    void showGame(Ref<CashRaceGameData> game);
    // Answers whether any fly.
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

// Brings one view to a game, and shows the end of one that is over. It always completes.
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

// Marks the symbols that bring a star with the clip "com.orvanta.cashRace.Star" of the race's package.
class CashRaceReelSymbolDecorator : public AbstractReelSymbolDecorator {
    CLASS()
public:
    explicit CashRaceReelSymbolDecorator(Ref<CashRaceDefinition> definition) : _definition(std::move(definition)) {}

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    PROPERTY Text id() override;

private:
    const Ref<CashRaceDefinition> _definition;
};
