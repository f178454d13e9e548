#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "runtime/Geometry.h"

class LobbyListEntry;
class LobbyListEntryView;
class RoomSymbolType;

// How the tiles of a list are arranged on its screens.
struct LobbyListGrid {
    // Returns a grid for this number of tiles in which they are as large as possible. If they would get too small, the
    // grid has fewer places.
    static LobbyListGrid fit(int count, Rectangle tile, double width, double height);
    int places() const { return columns * rows; }
    // Returns the position of a tile, if this number of tiles is shown. They are together in the middle.
    Point placeOf(int index, int count) const;

    int columns = 1, rows = 1;
    double scale = 1;
    Rectangle tile;
    double width = 0, height = 0;
};

// The part of a lobby list that is visible at once.
class LobbyListScreen : public SwipablePanel {
    CLASS()
public:
    UNLISTED LobbyListScreen(Ref<List<Ref<LobbyListEntry>>> entries, int pageIndex, int firstEntryIndex,
        LobbyListGrid grid, Ref<RoomSymbolType> symbolType);

    // The index of the server's page to which the screen belongs, and the index of its first entry in the whole list.
    const int pageIndex, firstEntryIndex;

    void createTiles();
    // Releases the tiles, unless the screen is visible or next to the list's current screen.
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
