#pragma once

#include "common/gui/Destroyable.h"

class Container;
class ContestRowView;
class ProfilePicturesCache;
class RaraClip;
class ScrollBar;
class ScrollPane;
class TournamentData;
class TournamentPlayer;

// A player's row in the standings of a tournament. It only has a clip while it is near the visible part of the list.
class TournamentLeaderBoardEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    static double getHeight() { return 84; }

    explicit TournamentLeaderBoardEntryView(Text source, Ref<ProfilePicturesCache> pictures = nullptr);

    // The y coordinate of this row in the scrolling list.
    double position = 0;
    void updateItem(Ref<TournamentPlayer> player, bool tournamentOver);

    // Creates the row's clip if there is none. Returns true if the caller has to add the new clip to the list.
    bool onEntryIsVisible();
    void onEntryIsHidden();
    // The row's clip, or null while the row is hidden.
    PROPERTY Ref<RaraClip> component() const;
    void destroy() override { onEntryIsHidden(); }

private:
    void draw();

    const Text _source;
    const Ref<ProfilePicturesCache> _pictures;
    Ref<TournamentPlayer> _player;
    bool _isTournamentOver = false;
    Ref<ContestRowView> _row;
};

// The standings of a tournament as a scrolling list. It takes the place of the clip "swipeListBounds" in the art.
class TournamentLeaderBoardView : public Object, public virtual Destroyable {
    CLASS()
public:
    TournamentLeaderBoardView(Ref<Container> container, Text source);

    // Shows the current standings. The first time, scrolls to the player's row, except at the end of the tournament.
    void update(Ref<TournamentData> data);
    PROPERTY Ref<ScrollPane> scrollPane() const { return _scrollPane; }
    void destroy() override;

private:
    void refreshVisibleRows();

    const Text _source;
    const Ref<Container> _list;
    Ref<ScrollPane> _scrollPane;
    Ref<ScrollBar> _scrollBar;
    const Ref<ProfilePicturesCache> _pictures;
    const Ref<List<Ref<TournamentLeaderBoardEntryView>>> _entries = make<List<Ref<TournamentLeaderBoardEntryView>>>();
    // The range of rows that have a clip, because they are near the visible part. `_nearTo` is the first row after it.
    int _nearFrom = 0, _nearTo = 0;
};
