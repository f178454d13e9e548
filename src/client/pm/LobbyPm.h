#pragma once

#include "data/lobby/Room.h"

class ApplicationLoginResponseMessage;
class LobbyList;
class LobbyListGameEntry;
class LobbyPage;
class LobbyType;
class ParallaxLobby;
class PersonalLobby;
class UserPm;

// The rooms that the player can enter, and the pages on which the lobby offers them. What is not found is null.
class LobbyPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<LobbyPm> instance;

    // The application login has been answered.
    PROPERTY bool initialized() const { return _initialized; }

    // ---- Rooms: those of the run's first login ----
    PROPERTY Ref<List<Ref<Room>>> rooms() const { return _rooms; }
    Ref<Room> getRoomById(double roomId);
    Ref<SlotRoom> getSlotRoomById(double roomId) { return as<SlotRoom>(getRoomById(roomId)); }
    // In any letter case.
    Ref<Room> getRoomByUniqueName(Text name) const;
    bool isRoomExists(double roomId) { return bool(getRoomById(roomId)); }
    bool isVipRoom(double roomId);
    // That of the launch values "roomId" or "roomName".
    Ref<Room> getRoomByURL();
    bool hasRoomInUrl() { return bool(getRoomByURL()); }

    // ---- Of the slot machines' pages ----
    Ref<Room> getRoomOpenOnLevel(int levelNumber);
    // The one that opens next.
    Ref<LobbyListGameEntry> findRoomLobbyEntryAfterLevel(int levelNumber);
    // The first one that is open to the player; -1 for none.
    double getMostPromotedRoomId();
    Ref<Room> getMostPromotedRoom() { return getRoomById(getMostPromotedRoomId()); }

    // ---- Entering one ----
    void requestLoginToRoom(Ref<Room> room);
    void requestLoginToRoomById(double roomId);

    // ---- Pages: those of the last login; null where it had none ----
    PROPERTY Ref<List<Ref<LobbyPage>>> slotsLobbyPages() const { return _slotsLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> vipLobbyPages() const { return _vipLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> casinoLobbyPages() const { return _casinoLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> arcadeLobbyPages() const { return _arcadeLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> tournamentsLobbyPages() const { return _tournamentsLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> personalLobbyPages() const { return _personalLobbyPages; }
    PROPERTY Ref<ParallaxLobby> parallaxLobby() const { return _parallaxLobby; }
    // For every level, until the next login.
    void openAllSlots();
    const Ref<Signal<>> openAllSlotsRequest = make<Signal<>>();

    // ---- What the screens keep here ----
    // The lobby was left for a room, and is shown again.
    bool backToLobbyFlow = false;
    int lobbyDisplayCount = 0;
    bool firstLobbyDisplayTime() const { return lobbyDisplayCount == 1; }
    // The place in the list of slot machines, and how many places stand before its first page.
    int slotsLobbyListCurrentPageIndex = 0;
    int slotsLobbyNonPagesEntryCount = 0;
    Ref<LobbyPage> getSlotsLobbyCurrentPage() const;

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void takeRooms(Ref<List<Ref<Room>>> rooms);
    void takePages();
    Ref<List<Ref<LobbyPage>>> pagesOf(Ref<LobbyType> type) const;
    void onLoginToRoomRequest(Ref<RaraClip> clip);

    INJECT_OPTIONAL Ref<UserPm> userPm;

    Ref<List<Ref<Room>>> _rooms = make<List<Ref<Room>>>();
    // Where each id first stood in `_rooms`, which scripts may change.
    std::unordered_map<double, int> _placeById;
    Ref<PersonalLobby> _personalLobby;
    Ref<List<Ref<LobbyList>>> _lobbyLists;
    Ref<List<Ref<LobbyPage>>> _slotsLobbyPages, _vipLobbyPages, _casinoLobbyPages, _arcadeLobbyPages;
    Ref<List<Ref<LobbyPage>>> _tournamentsLobbyPages, _personalLobbyPages;
    Ref<ParallaxLobby> _parallaxLobby;
    bool _initialized = false;
};

// Picks the room to recommend: the first of the slot machines that is open to the player.
class MostPromotedRoomHelper : public Object {
    CLASS()
public:
    MostPromotedRoomHelper(Ref<LobbyPm> lobbyPm, Ref<UserPm> userPm) : _lobbyPm(lobbyPm), _userPm(userPm) {}

    // Its id; -1 for none.
    double findMostPromotedRoom() const;

private:
    Ref<LobbyPm> _lobbyPm;
    Ref<UserPm> _userPm;
};
