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
    // The leaders and those around the player, each once, by rank.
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

    // The places of those that so many rows show: the first ones, but that the last two rows are for the player and the
    // one above, when the player stands further down.
    static std::vector<int> pick(const std::vector<Standing>& all, int rowCount);
};

// One row of standings. Its art may have "rankLabel", "nameLabel", "scoreLabel", "prizeLabel" in "prizeMC", a holder
// "picture", and a "background" with the labels "#AppUser" and "#Other".
class ContestRowView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Without a cache of pictures, that of the room is used.
    explicit ContestRowView(Ref<RaraClip> clip, Ref<ProfilePicturesCache> pictures = nullptr);

    // The score counts up from the given one, if that is lower.
    UNLISTED void show(const Standing& standing, double fromScore = NaN, double seconds = 0.7);
    // Hides the row.
    void clear();
    // Comes to its own place from that of another row.
    void slideFrom(double y);

    PROPERTY Ref<RaraClip> mainClip() const { return _clip; }
    PROPERTY bool isAppUser() const { return _isAppUser; }
    // NaN while it is clear.
    PROPERTY double userId() const { return _userId; }
    PROPERTY double homeY() const { return _homeY; }
    // What is shown, or will be when it has been counted up.
    PROPERTY double score() const { return _score; }
    // Null where the art has none.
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

// The rows "player_0", "player_1" ... of a panel. Who changes places slides from the old row to the new one.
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

// A scrolling list of equal rows, made from the pattern "entry" as they come into sight.
class ContestList : public Object, public virtual EntryScrollPaneModel, public virtual Destroyable {
    CLASS()
public:
    using Filler = Function<void(Ref<RaraClip>, int)>;

    explicit ContestList(Ref<RaraClip> clip);
    // The row of that index comes to the middle.
    void show(int count, Filler fill, int centredIndex = 0);
    // A row with "rankLabel" and "prizeLabel".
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
