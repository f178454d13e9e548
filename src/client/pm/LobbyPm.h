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

// The rooms that the player can enter, and the pages on which the lobby shows them. The functions return null if they
// find nothing.
class LobbyPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<LobbyPm> instance;

    // Whether the application login has been answered.
    PROPERTY bool initialized() const { return _initialized; }

    // ---- Rooms, as the first login of this run has listed them ----
    PROPERTY Ref<List<Ref<Room>>> rooms() const { return _rooms; }
    Ref<Room> getRoomById(double roomId);
    Ref<SlotRoom> getSlotRoomById(double roomId) { return as<SlotRoom>(getRoomById(roomId)); }
    // Finds the room by its unique name, in upper or lower case.
    Ref<Room> getRoomByUniqueName(Text name) const;
    bool isRoomExists(double roomId) { return bool(getRoomById(roomId)); }
    bool isVipRoom(double roomId);
    // Returns the room that the launch parameter "roomId" or "roomName" refers to, or null if there is none.
    Ref<Room> getRoomByURL();
    bool hasRoomInUrl() { return bool(getRoomByURL()); }
    // Forgets these parameters. Called when the room was requested, because every restart would lead there again.
    static void forgetRoomOfURL();

    // ---- Rooms on the pages of the slot machines ----
    Ref<Room> getRoomOpenOnLevel(int levelNumber);
    // Returns the lobby's entry for the next room that opens above this level.
    Ref<LobbyListGameEntry> findRoomLobbyEntryAfterLevel(int levelNumber);
    // Returns the id of the first room that is open to the player, or -1.
    double getMostPromotedRoomId();
    Ref<Room> getMostPromotedRoom() { return getRoomById(getMostPromotedRoomId()); }

    // ---- Entering a room ----
    void requestLoginToRoom(Ref<Room> room);
    void requestLoginToRoomById(double roomId);

    // ---- Pages, as the last login has listed them; null if it had none ----
    PROPERTY Ref<List<Ref<LobbyPage>>> slotsLobbyPages() const { return _slotsLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> vipLobbyPages() const { return _vipLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> casinoLobbyPages() const { return _casinoLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> arcadeLobbyPages() const { return _arcadeLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> tournamentsLobbyPages() const { return _tournamentsLobbyPages; }
    PROPERTY Ref<List<Ref<LobbyPage>>> personalLobbyPages() const { return _personalLobbyPages; }
    PROPERTY Ref<ParallaxLobby> parallaxLobby() const { return _parallaxLobby; }
    // Lets players of any level enter all rooms, until the next login.
    void openAllSlots();
    const Ref<Signal<>> openAllSlotsRequest = make<Signal<>>();

    // ---- What the screens store here ----
    // Whether the player has left a room, and sees the lobby again.
    bool backToLobbyFlow = false;
    int lobbyDisplayCount = 0;
    bool firstLobbyDisplayTime() const { return lobbyDisplayCount == 1; }
    // The index of the page that the lobby's list of slot machines shows. The index also counts the first
    // `slotsLobbyNonPagesEntryCount` entries of the list, which aren't pages.
    int slotsLobbyListCurrentPageIndex = 0;
    int slotsLobbyNonPagesEntryCount = 0;
    Ref<LobbyPage> getSlotsLobbyCurrentPage() const;

    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void takeRooms(Ref<List<Ref<Room>>> rooms);
    void takePages();
    Ref<List<Ref<LobbyPage>>> pagesOf(Ref<LobbyType> type) const;
    void onLoginToRoomRequest(Ref<RaraClip> clip);

    INJECT_OPTIONAL Ref<UserPm> userPm;

    Ref<List<Ref<Room>>> _rooms = make<List<Ref<Room>>>();
    // The index of each room in `_rooms`, by the room's id. It can be out of date, because scripts may change the list.
    std::unordered_map<double, int> _placeById;
    Ref<PersonalLobby> _personalLobby;
    Ref<List<Ref<LobbyList>>> _lobbyLists;
    Ref<List<Ref<LobbyPage>>> _slotsLobbyPages, _vipLobbyPages, _casinoLobbyPages, _arcadeLobbyPages;
    Ref<List<Ref<LobbyPage>>> _tournamentsLobbyPages, _personalLobbyPages;
    Ref<ParallaxLobby> _parallaxLobby;
    bool _initialized = false;
};

// Finds the room to recommend: the first slot machine that is open to the player.
class MostPromotedRoomHelper : public Object {
    CLASS()
public:
    MostPromotedRoomHelper(Ref<LobbyPm> lobbyPm, Ref<UserPm> userPm) : _lobbyPm(lobbyPm), _userPm(userPm) {}

    // Returns the id of the room to recommend, or -1 if none is open to the player.
    double findMostPromotedRoom() const;

private:
    Ref<LobbyPm> _lobbyPm;
    Ref<UserPm> _userPm;
};
