#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"

class AceTournamentPlayerData;
class BetLeaderboardPlayer;
class ProfilePicturesCache;
class SlotLeaderboardData;
class SlotLeaderboardPlayer;
class TickupHelper;
class TournamentPlayer;

// A player's place in a contest of any kind.
struct Standing {
    double userId = 0;
    int rank = 0;
    Text name, imageUrl;
    double score = 0, winAmount = 0;
    bool isAppUser = false;

    static Standing of(const TournamentPlayer& player);
    static Standing of(const SlotLeaderboardPlayer& player);
    static Standing of(const BetLeaderboardPlayer& player);
    static Standing of(const AceTournamentPlayerData& player);
    // Returns the leaders and the players around the user, each of them once, sorted by rank.
    static std::vector<Standing> allOf(const SlotLeaderboardData& data);
    template <class Player> static std::vector<Standing> allOf(const Ref<List<Ref<Player>>>& players)
    {
        std::vector<Standing> all;
        if (players)
            for (auto player : players)
                if (player)
                    all.push_back(of(*player));
        return all;
    }

    // Returns the indexes of the standings to show in this number of rows. These are the first ones. If the user is
    // further down, the last two rows are for the user and the player one rank above.
    static std::vector<int> pick(const std::vector<Standing>& all, int rowCount);
};

// One row of standings. Its clip may have "rankLabel", "nameLabel", "scoreLabel", "prizeLabel" in "prizeMC", a
// "picture", and a "background" with the labels "#AppUser" and "#Other".
class ContestRowView : public Object, public virtual Destroyable {
    CLASS()
public:
    // `pictures` is the cache for the players' pictures. If it is null, the room's cache is used.
    explicit ContestRowView(Ref<RaraClip> clip, Ref<ProfilePicturesCache> pictures = nullptr);

    // Shows a player's place and score. The score counts up from fromScore, if that is lower than the new score.
    UNLISTED void show(const Standing& standing, double fromScore = NaN, double seconds = 0.7);
    // Empties and hides the row.
    void clear();
    // Lets the row slide from this position to its own place.
    void slideFrom(double y);

    PROPERTY Ref<RaraClip> mainClip() const { return _clip; }
    PROPERTY bool isAppUser() const { return _isAppUser; }
    // The id of the player in this row, or NaN while the row is empty.
    PROPERTY double userId() const { return _userId; }
    PROPERTY double homeY() const { return _homeY; }
    // The score that is shown, or that will be shown when it has been counted up.
    PROPERTY double score() const { return _score; }
    // The text fields for the score and the rank, or null if the clip has none.
    PROPERTY Ref<TickupHelper> scoreLabel() const { return _scoreLabel; }
    PROPERTY Ref<TickupHelper> rankLabel() const { return _rankLabel; }

    void destroy() override;

private:
    void showPicture(Text url);

    const Ref<RaraClip> _clip;
    Ref<ProfilePicturesCache> _pictures;
    Ref<TickupHelper> _scoreLabel, _rankLabel;
    const double _homeY;
    double _userId = NaN, _score = 0;
    bool _isAppUser = false;
};

// The rows "player_0", "player_1" and so on of a panel. When a player gets another place, the row slides from the old
// place to the new one.
class ContestRows : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ContestRows(Ref<RaraClip> panel, Ref<ProfilePicturesCache> pictures = nullptr);

    UNLISTED void show(const std::vector<Standing>& standings);
    void clear();
    PROPERTY Ref<List<Ref<ContestRowView>>> rows() const { return _rows; }
    void destroy() override;

private:
    const Ref<List<Ref<ContestRowView>>> _rows = make<List<Ref<ContestRowView>>>();
};

// A scrolling list of rows with equal heights. Rows are created from the clip "entry" when they become visible.
class ContestList : public Object, public virtual EntryScrollPaneModel, public virtual Destroyable {
    CLASS()
public:
    using Filler = Function<void(Ref<RaraClip>, int)>;

    explicit ContestList(Ref<RaraClip> clip);
    // Fills the list, and scrolls the row with centredIndex to the middle.
    void show(int count, Filler fill, int centredIndex = 0);
    // Shows a prize and the ranks that win it, in a row that has "rankLabel" and "prizeLabel".
    static void fillPrize(Ref<RaraClip> row, int minRank, int maxRank, double prize);
    void destroy() override;

    void attachScrollPane(Ref<EntryScrollPane>) override {}
    int getEntryCount() override { return _count; }
    Ref<Dimension> getEntrySize(int) override { return _entrySize; }
    Ref<RaraClip> getEntryRaraClip(int index) override;
    void onEntryRemovedFromView(int, Ref<RaraClip>) override {}
    void beforeEntryAddedToView(int, Ref<RaraClip>) override {}

private:
    Ref<EntryScrollPane> _pane;
    Ref<Dimension> _entrySize;
    int _count = 0;
    Filler _fill;
};
