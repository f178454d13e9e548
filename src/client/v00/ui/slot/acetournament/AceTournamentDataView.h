#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestRows.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class AceTournamentData;
class AceTournamentDataView;
class CountdownTimer;
class ITextField;
class RaraPak;

// A row in a panel of an ace tournament, for one rank or for the user. The user's score includes the flying objects
// that were just caught.
class AceTournamentPlayerEntryView : public ContestRowView {
    CLASS()
public:
    // Creates the view of one row. `playerIndex` is -1 for the user's own row.
    AceTournamentPlayerEntryView(Ref<RaraClip> clip, int playerIndex, Ref<AceTournamentDataView> dataView);

    const int playerIndex;
    bool isOnlyAppUserEntry() const { return playerIndex == -1; }
    // Shows the player. Null clears the row.
    void updateView(Ref<AceTournamentPlayerData> player);
    void clearView() { clear(); }

private:
    void cheer(double gain);
    void onCountedUp();

    const Ref<AceTournamentDataView> _dataView;
};

// A panel of an ace tournament that shows the prize pool, the time and the players. If the machine's main clip doesn't
// contain the panel, it is created from the tournament's package, and docked if it has a layout configuration.
class AceTournamentDataView : public ContestPanel {
    CLASS()
public:
    explicit AceTournamentDataView(int index);
    void init();
    void updateView();
    void clearView();
    void destroy() override;

    // The clip of this panel. Null if the art has no panel with this index.
    PROPERTY Ref<RaraClip> viewRaraClip() const { return _view; }
    PROPERTY Ref<DisplayObject> view() override;
    // The data that was displayed before the last update.
    PROPERTY Ref<AceTournamentData> prevTournamentData() const { return _prevTournamentData; }
    PROPERTY Ref<RaraPak> roomPak() const;
    // Returns the row that showed the player before the last update, or null.
    Ref<AceTournamentPlayerEntryView> previousEntryOf(double userId) const;

private:
    void setPrizePool(double prizePool);
    void setEndTime(double time);

    Ref<RaraClip> _view;
    Ref<TickupHelper> prizePoolLabel;
    Ref<ITextField> totalPlayersLabel, timeRemainingLabel;
    Ref<CountdownTimer> countdownTimer;
    const Ref<List<Ref<AceTournamentPlayerEntryView>>> playerEntries = make<List<Ref<AceTournamentPlayerEntryView>>>();
    Ref<AceTournamentData> tournamentData, _prevTournamentData;
    // The time to which the panel counts down, or -1 if there is none.
    double endTime = -1;
};

// Displays news of the tournament, each for a few seconds, in the lines "entry_0", "entry_1" ... of a clip. A line has
// a frame for each kind of news, with a "messageLabel".
class AceTournamentFeedView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Displays the news in `clip`. If it is null, nothing is displayed.
    explicit AceTournamentFeedView(Ref<RaraClip> clip);

    void addNewFirstPlaceEntry(Ref<AceTournamentPlayerData> player) { add("#FirstPlace", player); }
    void addNewWinPlaceEntry(Ref<AceTournamentPlayerData> player) { add("#WinPlace", player); }
    void addBigWinEntry(Ref<AceTournamentPlayerData> player) { add("#BigWin", player); }
    // Wins of at least this size are reported as news. The value is the order() of a WinScale.
    int bigWinScaleOrder;

    // Removes old news.
    void expire();
    void clearView();
    void destroy() override { clearView(); }

private:
    struct Item {
        Text label, playerName;
        int time;
    };
    void add(Text label, Ref<AceTournamentPlayerData> player);
    void draw();

    Ref<List<Ref<RaraClip>>> _lines;
    // The displayed news, the latest first.
    std::vector<Item> _news;
};
