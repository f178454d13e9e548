/*
 * Turns the pages of a server list into screens of tiles and shows them in a swipable list with
 * page dots. processClip() has to find the panel's clip before layOut() is called. Both
 * setVisible() and layOut() lead to rebuild(), which discards the list and makes a new one if the
 * panel is visible and has an area. The position outlives this, because onScreenChanged() stores
 * the index of an entry, which findStartScreen() translates back into a screen. Subclasses supply
 * the pages, and the slots panel also follows the page index in LobbyPm.
 */
#include "ui/lobby/worlds/swipe/LobbyListPanel.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/nivoslider/NivoSlider2.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/Room.h"
#include "data/lobbylist/LobbyList.h"
#include "pm/LobbyPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/LobbyUtils.h"
#include "ui/lobby/worlds/swipe/LobbyListEntryView.h"
#include "ui/lobby/worlds/swipe/LobbyListScreen.h"

// In the coordinates of the main clip.
constexpr double kMargin = 16, kDotsHeight = 64;

LobbyListPanel::LobbyListPanel(Ref<LobbyType> lobbyType, Text instanceName)
    : _lobbyType(lobbyType), _instanceName(instanceName)
{
}

void LobbyListPanel::processClip(Ref<RaraClip> mainContainer)
{
    auto clip = mainContainer->fishRaraClip(_instanceName);
    if (!clip)
        return;
    // The panel starts hidden, which matches the initial value of _isVisible. If the clip is
    // missing, _component stays null and rebuild() creates nothing.
    clip->gotoAndStop("#Hidden");
    clip->setVisible(false);
    _symbolType = RoomSymbolType::fromName(clip->getClientProperty("roomSymbolType", "Square").toText());
    _component = clip;
}

void LobbyListPanel::setVisible(bool visible)
{
    if (std::exchange(_isVisible, visible) == visible)
        return;
    // The list is built or released before the signal, so listeners find the panel in its new
    // state.
    rebuild();
    _visibilityChanged->dispatch(visible);
}

void LobbyListPanel::layOut(Rectangle area, Rectangle screen)
{
    // The background follows the whole screen, which can change while the panel's own area stays
    // the same, so it is placed before the early return.
    LobbyUtils::cover(_component->fishRaraClip("pageBackground"), screen);
    if (area.width == _area.width && area.height == _area.height && area.y == _area.y)
        return;
    _area = area;
    rebuild();
}

Ref<List<Ref<IdleAnimationPlayer>>> LobbyListPanel::getCurrentVisibleIdleAnimations()
{
    auto players = make<List<Ref<IdleAnimationPlayer>>>();
    // Without a list there is no current screen, and the result is empty rather than null.
    if (_list)
        for (auto tile : _screens[_list->listPosition()]->tiles())
            players->push(tile);
    return players;
}

void LobbyListPanel::destroy()
{
    // Clearing the flag first makes rebuild() release everything and create nothing. The clip is
    // let go last, because releaseList() still needs it.
    _isVisible = false;
    rebuild();
    _visibilityChanged->removeAll();
    _component = nullptr;
}

// ---- The list ----

void LobbyListPanel::rebuild()
{
    releaseList();
    // The old screens are destroyed last, so that logos that the new screens show, too, stay in memory.
    auto old = std::exchange(_screens, make<List<Ref<LobbyListScreen>>>());
    // In all other cases the panel is left with an empty list of screens and no swipable list.
    if (_component && _isVisible && !_area.isEmpty()) {
        Rectangle area = placeFrame();
        cutIntoScreens(area);
        ContainerUtils::setVisible(_component, "emptyMessage", _screens->isEmpty());
        if (!_screens->isEmpty())
            showList(area);
    }
    DestroyUtils::destroyAll(old);
}

Rectangle LobbyListPanel::placeFrame()
{
    // In an area from y = 0 with a height of 640, a title 80 high that fits the width occupies 16
    // to 96. The dots take the lowest 64, which leaves 96 to 576 for the list.
    double middle = _area.x + _area.width / 2, top = _area.y + kMargin, bottom = _area.bottom() - kDotsHeight;
    if (auto title = _component->fishRaraClip("title")) {
        Rectangle drawn = LobbyUtils::boundsOf(title);
        double scale = std::min(1., _area.width / drawn.width);
        // Subtracting drawn.y puts the title's upper edge at "top", wherever its origin lies
        // within its art.
        LobbyUtils::place(title, {middle, top - drawn.y * scale}, scale);
        top += drawn.height * scale;
    }
    LobbyUtils::place(_component->fish("pageDotsHolder"), {middle, bottom + kDotsHeight / 2}, 1);
    LobbyUtils::place(_component->fish("emptyMessage"), {middle, (top + bottom) / 2}, 1);
    // A very low area could make the height zero or negative, and the grid's scale is derived from
    // it, so at least 1 is returned.
    return {_area.x, top, _area.width, std::max(bottom - top, 1.)};
}

void LobbyListPanel::cutIntoScreens(Rectangle area)
{
    std::vector<Ref<List<Ref<LobbyListEntry>>>> pages;
    int most = 0;
    for (auto& page : presentIn(getPages())) {
        pages.push_back(allIn(page->entries, &LobbyListEntryView::canShow));
        most = std::max(most, pages.back()->size());
    }
    if (most == 0)
        return;
    // One grid, made for the longest page, serves all pages, so tiles keep their size from screen
    // to screen.
    auto grid = LobbyListGrid::fit(most, LobbyListEntryView::measure(_symbolType), area.width, area.height);
    int entriesBefore = 0;
    // Each page starts on a new screen. With 8 places, pages of 10 and 3 entries give screens that
    // begin at entries 0, 8 and 10, on pages 0, 0 and 1. A page without entries to show adds no
    // screen but still uses up its number. Indexes count only entries that passed canShow().
    for (int page = 0; auto& entries : pages) {
        for (int first = 0; first < entries->size(); first += grid.places())
            _screens->push(make<LobbyListScreen>(
                entries->slice(first, first + grid.places()), page, entriesBefore + first, grid, _symbolType));
        entriesBefore += entries->size();
        ++page;
    }
}

void LobbyListPanel::showList(Rectangle area)
{
    _list = make<SwipableList>(SwipeAxis::X);
    _list->setName("roomList");
    _list->configPanels(_screens);
    _list->setViewport({0, 0, area.width, area.height});
    // The start position is set before the handler is added, so restoring it isn't taken for a
    // swipe.
    _list->setStartingListPosition(findStartScreen());
    _list->activePanelChangedSignal()->add(this, &LobbyListPanel::onScreenChanged);
    GuiUtils::addChildAtLocation(_component->fishRaraClip("listHolder"), _list, {area.x, area.y});

    if (auto holder = _component->fishRaraClip("pageDotsHolder"); holder && _screens->size() > 1) {
        auto dots = GuiUtils::createClip("com.orvanta.lobby.PageDots");
        dots->setName("pageDots");
        holder->addChild(dots);
        _dots = NivoSlider2::createOnSwipableList(dots, _list);
        // On desktops, the button for the list of friends is beside the dots.
        double margin = Platform::current->isMobile() ? kMargin : 80;
        // The dots are only ever made smaller. On a desktop, dots 1200 wide in an area of 1000 get
        // (1000 - 160) / 1200 = 0.7.
        LobbyUtils::place(dots, {}, std::min(1., (area.width - 2 * margin) / dots->width()));
    }
}

void LobbyListPanel::releaseList()
{
    if (!_list)
        return;
    // The dots were created on the list, so they go before it.
    _dots = DestroyUtils::destroy(_dots);
    GuiUtils::removeAll(_component->fishRaraClip("pageDotsHolder"));
    _list = DestroyUtils::destroy(_list);
}

int LobbyListPanel::findStartScreen()
{
    int entry = LobbyMainStage::instance->listPositions->get(_lobbyType), index = 0;
    // Finds the last screen that begins at or before the remembered entry. With screens that begin
    // at 0, 8 and 10, entry 9 gives index 1. An entry index stays meaningful if a new layout
    // changes the number of places per screen.
    while (index + 1 < _screens->size() && _screens[index + 1]->firstEntryIndex <= entry)
        ++index;
    return index;
}

void LobbyListPanel::onScreenChanged(int index)
{
    LobbyMainStage::instance->listPositions->set(_lobbyType, _screens[index]->firstEntryIndex);
    // Loads the logos of the neighbouring screens before the player gets there.
    for (int next : {index, index + 1, index - 1})
        if (next >= 0 && next < _screens->size())
            _screens[next]->createTiles();
    for (auto screen : _screens)
        screen->releaseTilesIfFar();
}

// ---- The pages ----

Ref<LobbyPages> VipLobbyPanel::getPages() { return LobbyPm::instance->vipLobbyPages(); }
Ref<LobbyPages> TournamentsLobbyPanel::getPages() { return LobbyPm::instance->tournamentsLobbyPages(); }
Ref<LobbyPages> PersonalLobbyPanel::getPages() { return LobbyPm::instance->personalLobbyPages(); }
Ref<LobbyPages> CasinoLobbyPanel::getPages() { return LobbyPm::instance->casinoLobbyPages(); }
Ref<LobbyPages> ArcadeLobbyPanel::getPages() { return LobbyPm::instance->arcadeLobbyPages(); }

Ref<LobbyPages> SlotsLobbyPanel::getPages()
{
    auto pages = LobbyPm::instance->slotsLobbyPages();
    // Leaderboards use this to find out whether a room is open.
    for (auto entry : LobbyPage::gameEntriesOf(pages))
        if (auto room = entry->room())
            room->lobbyEntryMinLevelNumber = entry->minimumXpLevelNumber;
    return pages;
}

int SlotsLobbyPanel::findStartScreen()
{
    int remembered = LobbyListPanel::findStartScreen(), page = LobbyPm::instance->slotsLobbyListCurrentPageIndex;
    // The remembered screen wins if it lies on the model's page, since it is more exact. Otherwise
    // the first screen of that page is taken, or the remembered one if the page has no screen.
    if (_screens[remembered]->pageIndex == page)
        return remembered;
    auto first = firstIn(_screens, [&](const LobbyListScreen& screen) { return screen.pageIndex == page; });
    return first ? _screens->indexOf(first) : remembered;
}

void SlotsLobbyPanel::onScreenChanged(int index)
{
    LobbyPm::instance->slotsLobbyListCurrentPageIndex = _screens[index]->pageIndex;
    LobbyListPanel::onScreenChanged(index);
}
