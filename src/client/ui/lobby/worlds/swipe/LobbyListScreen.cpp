/*
 * Arranges the tiles of one screen and keeps them only while the screen is visible or near the
 * current one. The grid is computed once for the whole list and passed to each screen. Tiles are
 * made by createTiles(), either just before the screen appears or ahead of time by the panel, so
 * the screen must already belong to a swipable list.
 */
#include "ui/lobby/worlds/swipe/LobbyListScreen.h"

#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/worlds/swipe/LobbyListEntryView.h"

// The limits for the scale of tiles. In portrait orientation, three tiles fit side by side, even next to the indicator
// of an event.
constexpr double kSmallestScale = 0.74, kSmallestScaleUpright = 0.68, kLargestScale = 1.15;
// The share of the width that stays free at the two sides.
constexpr double kSideShare = 0.03;

LobbyListGrid LobbyListGrid::fit(int count, Rectangle tile, double width, double height)
{
    // For tiles of 200 by 300 in 1000 by 600, 970 is usable, which allows 6 columns and 2 rows at
    // the smallest scale. Ten tiles in one row would get 0.485, but 5 columns in 2 rows get 0.97
    // and win.
    double usable = width * (1 - kSideShare), smallest = width > height ? kSmallestScale : kSmallestScaleUpright;
    int mostColumns = std::max(1, toInt32(usable / (tile.width * smallest)));
    int mostRows = std::max(1, toInt32(height / (tile.height * smallest)));
    count = std::min(count, mostColumns * mostRows);

    LobbyListGrid best{.scale = 0};
    for (int rows = 1; rows <= mostRows; ++rows) {
        int columns = (count + rows - 1) / rows;
        double scale = std::min({usable / (columns * tile.width), height / (rows * tile.height), kLargestScale});
        if (scale > best.scale)
            best = {columns, rows, scale, tile, width, height};
    }
    return best;
}

Point LobbyListGrid::placeOf(int index, int count) const
{
    // Several similar rows look better than a full row and a single tile.
    int usedRows = (count + columns - 1) / columns, perRow = (count + usedRows - 1) / usedRows;
    int row = index / perRow, column = index % perRow, inRow = std::min(perRow, count - row * perRow);
    // Each row is centred by its own number of tiles. Subtracting tile.x and tile.y allows for
    // bounds that don't begin at the clip's origin.
    return {width / 2 + ((column - inRow / 2.) * tile.width - tile.x) * scale,
        height / 2 + ((row - usedRows / 2.) * tile.height - tile.y) * scale};
}

LobbyListScreen::LobbyListScreen(Ref<List<Ref<LobbyListEntry>>> entries, int pageIndex, int firstEntryIndex,
    LobbyListGrid grid, Ref<RoomSymbolType> symbolType)
    : pageIndex(pageIndex), firstEntryIndex(firstEntryIndex), _entries(entries), _grid(grid), _symbolType(symbolType),
      _component(make<Container>())
{
}

void LobbyListScreen::createTiles()
{
    if (!_tiles->isEmpty())
        return;
    for (auto entry : _entries) {
        auto tile = LobbyListEntryView::create(entry, _symbolType);
        LobbyUtils::place(tile->component(), _grid.placeOf(_tiles->size(), _entries->size()), _grid.scale);
        // Tiles made during a swipe have missed the start of the movement, so they take over its
        // state here.
        tile->setResponsive(!swipableList()->isMoving());
        _component->addChild(tile->component());
        _tiles->push(tile);
    }
}

void LobbyListScreen::releaseTilesIfFar()
{
    // A screen in sight keeps its tiles whatever the list's position is.
    if (!_isInSight && std::abs(panelIndex() - swipableList()->listPosition()) > 1)
        releaseTiles();
}

void LobbyListScreen::releaseTiles()
{
    DestroyUtils::destroyAll(_tiles);
    _tiles->clear();
}

void LobbyListScreen::beforePanelBecomeVisible()
{
    _isInSight = true;
    createTiles();
}

void LobbyListScreen::afterPanelBecameHidden()
{
    _isInSight = false;
    releaseTilesIfFar();
}

void LobbyListScreen::onMovingStateChanged2(bool isMoving)
{
    for (auto tile : _tiles)
        tile->setResponsive(!isMoving);
}

void LobbyListScreen::destroy()
{
    releaseTiles();
    configPanel(nullptr, 0);
}
