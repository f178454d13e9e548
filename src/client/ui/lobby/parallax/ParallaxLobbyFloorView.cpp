/*
 * Shows one floor of the slots lobby: a lift to the neighbouring floors, background layers that
 * move at their own speeds, and a row of room tiles that scrolls sideways. The clip is created on
 * first use and can outlive its content, which initView() requests and initScrollPane() rebuilds
 * for the current area. Scrolling drives the rest, as onScrolled() shifts the layers and keeps
 * tiles only near the visible part of the row.
 */
#include "ui/lobby/parallax/ParallaxLobbyFloorView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/Room.h"
#include "data/lobbylist/LobbyList.h"
#include "data/parallaxlobby/ParallaxLobby.h"
#include "pm/LobbyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/parallax/ParallaxLobbyView.h"
#include "ui/lobby/worlds/swipe/LobbyListEntryView.h"

// The largest share of the height between the bars that the rooms may take.
constexpr double kRowShare = 0.68;

static Ref<RoomSymbolType> symbolTypeOf(const Ref<RaraClip>& floor)
{
    return RoomSymbolType::fromName(floor->getClientProperty("roomSymbolType", "Square").toText());
}

static Ref<ParallaxLobbyFloorView> floorAt(int index)
{
    return ParallaxLobbyView::instance->getFloorView(LobbyType::Slots, index);
}

static Ref<List<Ref<LobbyListEntry>>> entriesOfFloor(int index)
{
    auto entries = make<List<Ref<LobbyListEntry>>>();
    auto pages = presentIn(LobbyPm::instance->slotsLobbyPages());
    // A floor shows the page with its own index, and the last floor also takes the pages left
    // over. With 3 floors and 5 pages, floor 1 shows page 1 and floor 2 shows pages 2 to 4.
    size_t end = floorAt(index + 1) ? std::min(size_t(index) + 1, pages.size()) : pages.size();
    for (size_t page = size_t(index); page < end; ++page)
        entries->append(*allIn(pages[page]->entries, &LobbyListEntryView::canShow));
    return entries;
}

Ref<RaraClip> ParallaxLobbyFloorView::component()
{
    if (!_component) {
        _component = GuiUtils::createClip("com.orvanta.lobby.ParallaxFloor");
        // Needs _component to be set already, because hideLoading() calls component() and would
        // otherwise create clips without end.
        initLift();
    }
    return _component;
}

Ref<DisplayObject> ParallaxLobbyFloorView::view() { return component(); }

void ParallaxLobbyFloorView::releaseClip()
{
    dispose();
    _component = nullptr;
}

// ---- The lift ----

void ParallaxLobbyFloorView::initLift()
{
    hideLoading();
    ContainerUtils::updateSmartTextFieldWithSingleParam(_component, "floorLabel", _index + 1);
    for (auto [name, count] : {std::pair{"previousFloorButton", -1}, {"nextFloorButton", 1}})
        if (auto button = _component->fishSmartButton(name)) {
            // The button is disabled where there is no floor in its direction.
            button->setEnabled(bool(floorAt(_index + count)));
            button->clicked()->add(this, &ParallaxLobbyFloorView::goFloors, count);
        }
}

void ParallaxLobbyFloorView::goFloors(int count)
{
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::ListNavigationButtonClick);
    ParallaxLobbyView::instance->switchFloor(floorAt(_index + count), true);
}

void ParallaxLobbyFloorView::showLoading() { ContainerUtils::setVisible(component(), "loadingSign", true); }
void ParallaxLobbyFloorView::hideLoading() { ContainerUtils::setVisible(component(), "loadingSign", false); }

// ---- Layers and rooms ----

void ParallaxLobbyFloorView::initView()
{
    hideLoading();
    // The flag is set before the call, because initScrollPane() does nothing while it is false.
    // Further calls leave the existing content alone.
    if (!std::exchange(_hasContent, true))
        initScrollPane();
}

void ParallaxLobbyFloorView::dispose()
{
    _hasContent = false;
    releaseContent();
}

void ParallaxLobbyFloorView::initScrollPane()
{
    auto page = ParallaxLobbyView::instance;
    // If the area is still empty, _hasContent stays true, so a later call can build the content.
    if (!_hasContent || !page || page->area().isEmpty())
        return;
    // The old tiles are destroyed last, so that logos that are shown again stay in memory.
    auto oldTiles = std::exchange(_tiles, {});
    // _tiles is empty by now, so this releases the scroll pane and the layers but not the old
    // tiles.
    releaseContent();
    Rectangle area = page->area(), screen = page->screen();
    // Shifts both rectangles so that the screen starts at 0: a screen at -50 and an area at 30 put
    // the area at 80.
    area.x -= screen.x;
    screen.x = 0;
    LobbyUtils::place(_component->fish("lift"), {area.x + area.width / 2, area.y}, 1);
    createLayers(screen);
    createRow(area, screen.width);
    for (auto& [index, tile] : oldTiles)
        tile->destroy();
}

void ParallaxLobbyFloorView::createLayers(Rectangle screen)
{
    auto holder = _component->fishRaraClip("layersHolder");
    for (Text url : _floor->pakUrls()) {
        auto pak = RaraPakLibrary::getLibrary(url);
        if (!pak || !pak->containsLinkageItem("Layer"))
            continue;
        auto piece = pak->createRaraClipInstance("Layer");
        Rectangle drawn = LobbyUtils::boundsOf(piece);
        // A height of 0 can't be divided by, and a width of 0 would keep the loop below from
        // advancing.
        if (drawn.isEmpty())
            continue;
        double scale = screen.height / drawn.height;
        Layer layer{make<Container>(), drawn.width * scale, piece->getClientProperty("speed", 0.5).toNumber()};
        // The extra width covers the gap when the strip is shifted left by up to one piece. A
        // screen of 1000 and pieces of 400 give copies at 0, 400, 800 and 1200.
        for (double x = 0; x < screen.width + layer.width; x += layer.width) {
            LobbyUtils::place(piece, {x - drawn.x * scale, screen.y - drawn.y * scale}, scale);
            layer.strip->addChild(std::exchange(piece, pak->createRaraClipInstance("Layer")));
        }
        holder->addChild(layer.strip);
        _layers.push_back(layer);
    }
}

void ParallaxLobbyFloorView::createRow(Rectangle area, double screenWidth)
{
    _entries = entriesOfFloor(_index);
    Rectangle tile = LobbyListEntryView::measure(symbolTypeOf(_component));
    // Limits a tile to the row's share of the height and to half the width: a 200 x 170 tile in a
    // 1000 x 500 area gets min(340 / 170, 500 / 200) = 2.
    _tileScale = std::min(area.height * kRowShare / tile.height, area.width / 2 / tile.width);
    _tileDistance = tile.width * _tileScale;
    // A short row is centred: two tiles of 400 in an area of 1200 make a row of 800 and a length
    // of 1200, which leaves 200 on each side.
    double row = _tileDistance * _entries->size(), length = std::max(row + _tileDistance / 2, area.width);
    _rowStart = {area.x + (length - row) / 2 - tile.x * _tileScale, area.height * 0.58};

    // The row passes behind the signs at the sides of the screen, but its ends stay beside them.
    _scrollPane = make<ScrollPane>(make<Container>(), Rectangle{0, 0, screenWidth, area.height}, ScrollAxis::X);
    _scrollPane->component()->setName("roomList");
    _scrollPane->setDisableButtonsOnDrag(false);
    _scrollPane->setContentHeightOrWidth(length + screenWidth - area.width);
    _scrollPane->contentLocationChanged()->add(this, &ParallaxLobbyFloorView::onScrolled);
    _scrollPane->dragStateChanged()->add(this, &ParallaxLobbyFloorView::onDragStateChanged);
    // onScrolled() overwrites _position, so the old value is kept here until the new pane can be
    // moved to it.
    double position = _position;
    GuiUtils::addChildAtLocation(_component->fishRaraClip("roomsHolder"), _scrollPane->component(), {0, area.y});
    _scrollPane->changeContentPosition(position);
}

void ParallaxLobbyFloorView::onScrolled()
{
    _position = _scrollPane->contentPos();
    // The remainder keeps the shift below one piece, so the strip seems endless: position -1000 at
    // speed 0.5 with pieces of 400 gives -100.
    for (auto& layer : _layers)
        layer.strip->setX(std::fmod(_position * layer.speed, layer.width));

    // The position falls as the row moves left, so this is the distance from the start of the row
    // to the left edge of the view.
    double left = -_position - _rowStart.x;
    int first = std::max(toInt32(left / _tileDistance) - 1, 0);
    // Keeps spare tiles on both sides: with left = 900, tiles of 400 and a view of 1200, tiles 1
    // to 7 exist if the row is that long. An empty row gives -1, and the loop below doesn't run.
    int last = std::min(toInt32((left + _scrollPane->viewPortSize()) / _tileDistance) + 2, _entries->size() - 1);
    std::erase_if(_tiles, [&](auto& shown) {
        bool isFar = shown.first < first || shown.first > last;
        if (isFar)
            shown.second->destroy();
        return isFar;
    });
    for (int i = first; i <= last; ++i) {
        if (_tiles.contains(i))
            continue;
        auto tile = _tiles[i] = LobbyListEntryView::create(_entries[i], symbolTypeOf(_component));
        LobbyUtils::place(tile->component(), {_rowStart.x + i * _tileDistance, _rowStart.y}, _tileScale);
        // A tile created during a drag stays unresponsive until onDragStateChanged() reports the
        // end of the drag.
        tile->setResponsive(!_scrollPane->isDragging());
        _scrollPane->content()->addChild(tile->component());
    }
}

void ParallaxLobbyFloorView::onDragStateChanged(bool isDragging)
{
    for (auto& [index, tile] : _tiles)
        tile->setResponsive(!isDragging);
}

void ParallaxLobbyFloorView::releaseContent()
{
    _scrollPane = DestroyUtils::destroy(_scrollPane);
    for (auto& [index, tile] : std::exchange(_tiles, {}))
        tile->destroy();
    // The strips hang in a holder of the clip, which can outlive them, so they would pile up with
    // each rebuild if they weren't removed.
    for (auto& layer : std::exchange(_layers, {}))
        layer.strip->removeFromParent();
}
