/*
 * Finds rooms by typed words and enters the chosen one. The static part keeps the one open popup
 * and the list of recent rooms, which is saved with every room login. In the popup, search() fills
 * _listed and selects the first row, and the scroll pane then asks this object for the rows it
 * needs. A click, Enter or F7 leads to onRoomClicked(), which closes the popup and picks the way
 * into the room.
 */
#include "ui/application/demo/RoomJumper.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/Room.h"
#include "platform/data/Locale.h"
#include "pm/LobbyPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedRoomManager.h"

constexpr auto kRecentKey = "RoomJumper.LastRoomName";
// The key codes of F1 to F12 follow one another, so F1 + 6 is F7.
constexpr int kRecentKept = 10, kF7 = KeyEvent::F1 + 6;
constexpr int kLoadingPatienceMs = 10'000;

static Text displayName(const Ref<Room>& room)
{
    return room->uiDisplayName + (room->roomGroup == RoomGroup::VIP ? " - VIP" : "") + " (" + room->uniqueName + ")";
}

int RoomJumper::compareByName(Ref<Room> a, Ref<Room> b) { return compareByLocale(displayName(a), displayName(b)); }

// ---- The latest rooms ----

void RoomJumper::initRecentRooms()
{
    _recent = make<List<Ref<Room>>>();
    // Empty parts and ids of rooms that the lobby does not know are skipped. The stored order is
    // kept, with the latest room first.
    for (Text id : HostCookieManager::getAppCookie()->read(kRecentKey, "").toText().split(","))
        if (auto room = id ? LobbyPm::instance->getRoomById(leadingInteger(id.view())) : nullptr)
            _recent->push(room);
    GameSignals::instance->roomLoginRequest->add(&RoomJumper::rememberRoom);
    ApplicationRestartHelper::onNextRestart([] { _recent = nullptr, _shared = nullptr; });
}

void RoomJumper::rememberRoom(Ref<Room> room)
{
    // Removing the room first keeps it from being listed twice: entering 5 when the list is 7,3,5
    // gives 5,7,3.
    _recent->remove(room);
    _recent->insert(0, room);
    _recent = _recent->slice(0, kRecentKept);
    Text ids = "";
    for (auto each : _recent)
        ids += (ids ? "," : "") + Text::of(each->id);
    HostCookieManager::getAppCookie()->write(kRecentKey, ids);
}

// ---- Jumping ----

void RoomJumper::toggle()
{
    // _shared is cleared before the close request, so isVisible() is false from here on, even
    // while the popup is still closing.
    if (auto shown = std::exchange(_shared, nullptr))
        return shown->popupCloseRequest();
    auto jumper = _shared = make<RoomJumper>();
    // A new jumper may have been opened by the time this one completes, so _shared is cleared only
    // if it still refers to this one.
    jumper->getCompleteSignal()->addOnce(jumper, [jumper] {
        if (_shared == jumper)
            _shared = nullptr;
    });
    jumper->show();
}

void RoomJumper::gotoMirtaz()
{
    if (auto room = LobbyPm::instance->getRoomById(SharedMap::getValue("Mirtaz.slotRoomId").toNumber()))
        onRoomClicked(room);
}

void RoomJumper::onRoomClicked(Ref<Room> room)
{
    // The popup is open here, so toggle() closes it. gotoMirtaz() comes here without a popup.
    if (isVisible())
        toggle();
    RaraPakLibrary::playSoundSafely("com.orvanta.lobby.RoomButtonClick");
    if (SharedRoomManager::isActive())
        OrvantaCommons::requestDeleteCacheOnRoomExit();
    // From inside a room, or while one is loading, the way leads through BackToLobbyHelper.
    // Otherwise the login is requested directly.
    if (SharedRoomManager::isActive() || ApplicationGameView::currentView() == ApplicationGameView::RoomLoader)
        BackToLobbyHelper::enterRoom(room->id);
    else
        LobbyPm::instance->requestLoginToRoom(room);
}

// ---- The popup ----

void RoomJumper::showImpl()
{
    initOnRaraPakInGpu("gpu/core/application/room-jumper.starpak", {this, &RoomJumper::init}, true, kLoadingPatienceMs);
}

void RoomJumper::init()
{
    popup = GuiUtils::createClip("com.orvanta.RoomJumper");
    _search = as<InputTextField>(popup->fish("txtSearch"));
    _search->setText("");
    _pane = make<EntryScrollPane>(popup->fishRaraClip("scrollPane"), Ref(this));
    _rowSize = _pane->getEntryRaraClipSize("entry");
    addPopupClosingListener(popup->fish("closeButton"));
    // Fills the list for the empty search text, so recent rooms appear before anything is typed.
    search();
}

std::optional<Point> RoomJumper::computePopupLocation() { return Point{StageHelper::virtualStageWidth() / 2., 0}; }

void RoomJumper::popupShown()
{
    _search->install();
    _search->nativeTextField()->addEventListener("change", {this, &RoomJumper::search});
    _search->nativeTextField()->addEventListener("keyDown", {this, &RoomJumper::onKeyDown});
    _search->requestFocus();
}

void RoomJumper::beforeClosePopup()
{
    // The field does not exist if the popup closes before its package has loaded.
    if (_search)
        _search->removeFromStage();
}

void RoomJumper::popupHidden() { _pane = DestroyUtils::destroy(_pane); }

void RoomJumper::search()
{
    Text wanted = Text(_search->text().orEmpty()).trim().toLower();
    auto found = make<List<Ref<Room>>>();
    // Recent rooms keep their order of use and are not sorted by name.
    if (!wanted && _recent && !_recent->isEmpty()) {
        found = _recent;
    } else {
        // Each word must occur somewhere in the name, in any order: "vip 12" finds "Gold - VIP
        // (slot12)". With no words typed, every room matches.
        auto words = wanted.split(" ");
        for (auto room : LobbyPm::instance->rooms())
            if (Text name = displayName(room).toLower();
                std::ranges::all_of(words, [&](const Text& word) { return name.contains(word); }))
                found->push(room);
        found->sort(&RoomJumper::compareByName);
    }
    // This is a copy, so the rows stay valid when rememberRoom() changes the recent list.
    _listed = found->items();
    // Both fields must be set before the refresh, in which the pane asks for entries. -1 means
    // that nothing can be selected.
    _selected = _listed.empty() ? -1 : 0;
    _pane->refreshContent(0);
}

Ref<Dimension> RoomJumper::getEntrySize(int) { return _rowSize; }

Ref<RaraClip> RoomJumper::getEntryRaraClip(int index)
{
    auto room = _listed[size_t(index)];
    // The row is entered in _rows first, because showSelection() looks for it there.
    auto row = _rows[index] = _pane->getEntryRaraClipDefinition("entry")->createRaraClip();
    ContainerUtils::hideObject(row, "bounds");
    ContainerUtils::updateSmartTextField(row, "lblName", displayName(room));
    row->fishSmartButton("goButton", {this, [room] { onRoomClicked(room); }});
    row->putClientProperty("room", room);
    showSelection(index);
    return row;
}

void RoomJumper::showSelection(int index)
{
    // Only rows in view are in _rows. Any other row gets its look when it is created.
    if (auto row = _rows.find(index); row != _rows.end())
        row->second->fishRaraClip("bg")->gotoAndStop(index == _selected ? "#Selected" : "#Unselected");
}

void RoomJumper::select(int index)
{
    // _selected already has the new value when the old row is redrawn, so that row loses its mark.
    // At the first row, Up gives -1, which is clamped back to 0.
    showSelection(std::exchange(_selected, std::clamp(index, 0, getEntryCount() - 1)));
    showSelection(_selected);
    if (!_pane->isIndexVisible(_selected))
        _pane->scrollToIndex(_selected);
}

void RoomJumper::onKeyDown(Ref<KeyEvent> event)
{
    // With an empty list there is no room to enter and no valid range for select().
    if (_selected < 0 || isClosing())
        return;
    if (event->keyCode == KeyEvent::Down || event->keyCode == KeyEvent::Up)
        select(_selected + (event->keyCode == KeyEvent::Down ? 1 : -1));
    else if (event->keyCode == KeyEvent::Enter || event->keyCode == kF7)
        onRoomClicked(_listed[size_t(_selected)]);
}
