/*
 * Turns the answers to logins into rooms and lobby pages, and looks things up in both. The first
 * login fills the room list and its index by id, while each login replaces the pages and rebuilds
 * the personal ones from them. Searches by level walk the entries of the slot pages and resolve
 * their room ids through getRoomById(). A request to enter a room ends in the roomLoginRequest
 * signal, except that one from a clip goes through BackToLobbyHelper.
 */
#include "pm/LobbyPm.h"

#include "GameSignals.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobbylist/LobbyList.h"
#include "platform/log/Log.h"
#include "pm/PersonalLobbyBuilder.h"
#include "pm/UserPm.h"
#include "services/facebook/OpenGraphManager.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyType.h"

static constinit Log logger(LobbyPm::record);

void LobbyPm::init()
{
    instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_LobbyPm", {this, &LobbyPm::onApplicationLoginResponseMessage});
    RaraClipSharedSignal::getSignal("login_to_room_request")->add(this, &LobbyPm::onLoginToRoomRequest);
}

void LobbyPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto response = message->response();
    if (message->firstLogin())
        takeRooms(response->lobbyRooms);
    _personalLobby = response->personalLobby;
    _lobbyLists = response->lobbyLists;
    _parallaxLobby = response->parallaxLobby;
    takePages();
    // Set only after the pages are in place and before the hook runs, so its handlers find a model
    // that is ready.
    _initialized = true;
    notifyAspect<"LobbyPm.onApplicationLoginResponseMessage">(message);
}

// ---- Rooms ----

void LobbyPm::takeRooms(Ref<List<Ref<Room>>> rooms)
{
    _rooms = rooms ? rooms : make<List<Ref<Room>>>();
    // The loop below and the searches by id read each room's fields, so null entries have to go
    // first.
    std::erase(_rooms->items(), nullptr);
    _placeById.clear();
    for (int place = 0; place < _rooms->size(); ++place)
        _placeById.try_emplace(_rooms[place]->id, place);
}

Ref<Room> LobbyPm::getRoomById(double roomId)
{
    double id = toInt32(roomId);
    // The index is only a hint. If it points past the end, or to a place that now holds another
    // room, the list is searched from the start instead.
    if (auto known = _placeById.find(id); known != _placeById.end() && known->second < _rooms->size())
        if (auto room = _rooms[known->second]; room && room->id == id)
            return room;
    return firstIn(_rooms, [&](const Room& room) { return room.id == id; });
}

Ref<Room> LobbyPm::getRoomByUniqueName(Text name) const
{
    if (name.isNull())
        return nullptr;
    name = name.toLower();
    return firstIn(
        _rooms, [&](const Room& room) { return !room.uniqueName.isNull() && room.uniqueName.toLower() == name; });
}

bool LobbyPm::isVipRoom(double roomId)
{
    auto room = getRoomById(roomId);
    return room && room->roomGroup == RoomGroup::VIP;
}

Ref<Room> LobbyPm::getRoomByURL()
{
    double id = HostVarsManager::getNumber("roomId", -1);
    Text name = HostVarsManager::getString("roomName");
    logger.debug("roomId={0}, roomName={1}", id, name);
    // The id takes precedence. If one is given but matches no room, the result is null, and the
    // name isn't tried.
    auto room = id != -1 ? getRoomById(id) : name ? getRoomByUniqueName(name) : nullptr;
    logger.debug("room by id or program Name:{0}", room);
    return room;
}

void LobbyPm::forgetRoomOfURL()
{
    HostVarsManager::clearProperty("roomId");
    HostVarsManager::clearProperty("roomName");
}

Ref<Room> LobbyPm::getRoomOpenOnLevel(int levelNumber)
{
    if (auto replaced = notifyAspect<"LobbyPm.getRoomOpenOnLevel", Ref<Room>>())
        return *replaced;
    // The level must match exactly. An entry whose room isn't in the list is passed over, and the
    // search goes on.
    for (auto entry : LobbyPage::gameEntriesOf(_slotsLobbyPages))
        if (auto room = entry->minimumXpLevelNumber == levelNumber ? getRoomById(entry->roomId) : nullptr)
            return room;
    return nullptr;
}

Ref<LobbyListGameEntry> LobbyPm::findRoomLobbyEntryAfterLevel(int levelNumber)
{
    Ref<LobbyListGameEntry> next;
    for (auto entry : LobbyPage::gameEntriesOf(_slotsLobbyPages)) {
        int level = entry->minimumXpLevelNumber;
        // Looks for the lowest level above the given one, and the first entry wins a tie. For
        // level 10 and entries at 8, 15, 12 and 12, the result moves from 15 to the first 12.
        if (level > levelNumber && (!next || level < next->minimumXpLevelNumber) && isRoomExists(entry->roomId))
            next = entry;
    }
    return next;
}

double LobbyPm::getMostPromotedRoomId()
{
    return make<MostPromotedRoomHelper>(Ref(this), userPm)->findMostPromotedRoom();
}

double MostPromotedRoomHelper::findMostPromotedRoom() const
{
    if (!_userPm || !_userPm->userXpLevel())
        return -1;
    // The order on the pages decides, not the level. At level 20, entries for levels 30, 5 and 20
    // give the room of level 5, provided that the room is known.
    for (auto entry : LobbyPage::gameEntriesOf(_lobbyPm->slotsLobbyPages()))
        if (entry->hasRoom() && entry->minimumXpLevelNumber <= _userPm->levelNumber())
            if (auto room = _lobbyPm->getRoomById(entry->roomId))
                return room->id;
    return -1;
}

// ---- Entering one ----

void LobbyPm::requestLoginToRoom(Ref<Room> room)
{
    // A handler that returns true takes over the request, so neither the Facebook post nor the
    // signal follows.
    if (notifyAspect<"requestLoginToRoom">(room))
        return;
    if (OpenGraphManager::instance)
        OpenGraphManager::instance->postPlaySlot(room);
    GameSignals::instance->roomLoginRequest->dispatch(room);
}

void LobbyPm::requestLoginToRoomById(double roomId)
{
    if (auto room = getRoomById(roomId))
        requestLoginToRoom(room);
    else
        DebugMessagePopup::showSmallPopup("Room is null (did you define it in Banner's roomId or Lobby Layout?)");
}

void LobbyPm::onLoginToRoomRequest(Ref<RaraClip> clip)
{
    if (notifyAspect<"LobbyPm.onLoginToRoomRequest">(clip))
        return;
    // An unknown name is ignored without a message, unlike an unknown id in
    // requestLoginToRoomById().
    if (auto room = getRoomByUniqueName(clip->getClientProperty("roomUniqueName").to<Text>()))
        BackToLobbyHelper::enterRoom(room->id);
}

// ---- Pages ----

Ref<List<Ref<LobbyPage>>> LobbyPm::pagesOf(Ref<LobbyType> type) const
{
    auto list = firstIn(_lobbyLists, [&](const LobbyList& list) { return list.lobbyListType == type; });
    return list ? list->pages : nullptr;
}

void LobbyPm::takePages()
{
    _slotsLobbyPages = pagesOf(LobbyType::Slots);
    _vipLobbyPages = pagesOf(LobbyType::VIP);
    _casinoLobbyPages = pagesOf(LobbyType::Casino);
    _arcadeLobbyPages = pagesOf(LobbyType::Arcade);
    _tournamentsLobbyPages = pagesOf(LobbyType::Tournaments);
    // The personal pages are built from the slot pages, so those must be set by now. Only
    // afterwards can the badges of the personal pages be carried over to the other lists.
    _personalLobbyPages = make<PersonalLobbyBuilder>(_personalLobby, _slotsLobbyPages)->build();
    for (auto& pages : {_slotsLobbyPages, _vipLobbyPages, _casinoLobbyPages, _arcadeLobbyPages})
        PersonalLobbyBuilder::overrideBadgesFromPersonalLobby(_personalLobbyPages, pages);
}

Ref<LobbyPage> LobbyPm::getSlotsLobbyCurrentPage() const
{
    // With one entry that isn't a page, index 3 means page 2. Index 0 then gives -1, which is no
    // page, so the result is null.
    int index = slotsLobbyListCurrentPageIndex - slotsLobbyNonPagesEntryCount;
    return _slotsLobbyPages && index >= 0 && index < _slotsLobbyPages->size() ? _slotsLobbyPages[index] : nullptr;
}

void LobbyPm::openAllSlots()
{
    for (auto& pages : {_slotsLobbyPages, _vipLobbyPages, _casinoLobbyPages, _arcadeLobbyPages, _tournamentsLobbyPages,
             _personalLobbyPages})
        for (auto entry : LobbyPage::gameEntriesOf(pages))
            entry->minimumXpLevelNumber = 1;
    openAllSlotsRequest->dispatch();
}
