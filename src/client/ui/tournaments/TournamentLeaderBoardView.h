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

// A player's row in the standings of a tournament. It has a clip only while it is near what is seen.
class TournamentLeaderBoardEntryView : public Object, public virtual Destroyable {
    CLASS()
public:
    static double getHeight() { return 84; }

    explicit TournamentLeaderBoardEntryView(Text source, Ref<ProfilePicturesCache> pictures = nullptr);

    // In the list.
    double position = 0;
    void updateItem(Ref<TournamentPlayer> player, bool tournamentOver);

    // Answers whether its component is new, and has to be placed.
    bool onEntryIsVisible();
    void onEntryIsHidden();
    // Null while it is hidden.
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

// The scrolling list of those rows, where the art has "swipeListBounds".
class TournamentLeaderBoardView : public Object, public virtual Destroyable {
    CLASS()
public:
    TournamentLeaderBoardView(Ref<Container> container, Text source);

    // The first time, the player's row comes to the middle.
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
    // The entries that have a clip: from the first, up to and without the second.
    int _nearFrom = 0, _nearTo = 0;
};
