#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "runtime/Geometry.h"

class LobbyListEntry;
class LobbyListEntryView;
class RoomSymbolType;

// How the tiles of a list stand on its screens.
struct LobbyListGrid {
    // As large as that many can be in an area of that size; where they would get too small, as many as fit.
    static LobbyListGrid fit(int count, Rectangle tile, double width, double height);
    int places() const { return columns * rows; }
    // Of the origin of one among that many, which stand together in the middle.
    Point placeOf(int index, int count) const;

    int columns = 1, rows = 1;
    double scale = 1;
    Rectangle tile;
    double width = 0, height = 0;
};

// As much of a lobby list as is seen at once.
class LobbyListScreen : public SwipablePanel {
    CLASS()
public:
    UNLISTED LobbyListScreen(Ref<List<Ref<LobbyListEntry>>> entries, int pageIndex, int firstEntryIndex,
        LobbyListGrid grid, Ref<RoomSymbolType> symbolType);

    // Among the server's pages, and among all entries of the list.
    const int pageIndex, firstEntryIndex;

    void createTiles();
    // Unless it is in sight, or next to the screen that the list has come to.
    void releaseTilesIfFar();
    PROPERTY Ref<List<Ref<LobbyListEntryView>>> tiles() const { return _tiles; }

    PROPERTY Ref<Container> component() override { return _component; }
    void beforePanelBecomeVisible() override;
    void afterPanelBecameHidden() override;
    void onMovingStateChanged2(bool isMoving) override;
    void destroy() override;

private:
    void releaseTiles();

    const Ref<List<Ref<LobbyListEntry>>> _entries;
    const LobbyListGrid _grid;
    const Ref<RoomSymbolType> _symbolType;
    const Ref<Container> _component;
    const Ref<List<Ref<LobbyListEntryView>>> _tiles = make<List<Ref<LobbyListEntryView>>>();
    bool _isInSight = false;
};
