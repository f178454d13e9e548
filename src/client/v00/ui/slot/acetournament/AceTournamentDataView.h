#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestRows.h"
#include "v00/ui/slot/tournaments/ContestPanel.h"

class AceTournamentData;
class AceTournamentDataView;
class CountdownTimer;
class ITextField;
class RaraPak;

// The row of one place, or the player's own. The player's score includes what has just been caught.
class AceTournamentPlayerEntryView : public ContestRowView {
    CLASS()
public:
    // -1 for the player's own.
    AceTournamentPlayerEntryView(Ref<RaraClip> clip, int playerIndex, Ref<AceTournamentDataView> dataView);

    const int playerIndex;
    bool isOnlyAppUserEntry() const { return playerIndex == -1; }
    // Null clears it.
    void updateView(Ref<AceTournamentPlayerData> player);
    void clearView() { clear(); }

private:
    void cheer(double gain);
    void onCountedUp();

    const Ref<AceTournamentDataView> _dataView;
};

// A panel of an ace tournament: its prize pool, time and players. One that the machine's art doesn't hold is made from
// the tournament's package, and docked if it says where.
class AceTournamentDataView : public ContestPanel {
    CLASS()
public:
    explicit AceTournamentDataView(int index);
    void init();
    void updateView();
    void clearView();
    void destroy() override;

    // Null when there is no panel of that index.
    PROPERTY Ref<RaraClip> viewRaraClip() const { return _view; }
    PROPERTY Ref<DisplayObject> view() override;
    // What it showed before the last update.
    PROPERTY Ref<AceTournamentData> prevTournamentData() const { return _prevTournamentData; }
    PROPERTY Ref<RaraPak> roomPak() const;
    // The row in which that player stood before the last update; null for none.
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
    // -1 for none.
    double endTime = -1;
};

// The latest news, for a few seconds each, in the lines "entry_0", "entry_1" ... of a clip. A line has a frame for each
// kind of news, with a "messageLabel".
class AceTournamentFeedView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Without a clip it shows nothing.
    explicit AceTournamentFeedView(Ref<RaraClip> clip);

    void addNewFirstPlaceEntry(Ref<AceTournamentPlayerData> player) { add("#FirstPlace", player); }
    void addNewWinPlaceEntry(Ref<AceTournamentPlayerData> player) { add("#WinPlace", player); }
    void addBigWinEntry(Ref<AceTournamentPlayerData> player) { add("#BigWin", player); }
    // The order of the least win that is news.
    int bigWinScaleOrder;

    // Takes away what is no news any more.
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
    // The newest first.
    std::vector<Item> _news;
};
