#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class PersonalLobbyEntryCategory : public Enum {
    CLASS()
public:
    static Constant<PersonalLobbyEntryCategory> FavoriteRoom, LuckyRoom, RecentlyUnlockedRoom, RecommendedRoom;
    static Ref<PersonalLobbyEntryCategory> from(Text name) { return constantNamed<PersonalLobbyEntryCategory>(name); }
};

// Reserves a place for a room of this category in the personal lobby, the part of the lobby with rooms for this player.
class PersonalLobbyEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<PersonalLobbyEntryCategory> category;
};

// Describes the part of the lobby with rooms for this player. PersonalLobbyBuilder creates the pages from it.
class PersonalLobby : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PersonalLobbyEntry>>> entries;
    RECEIVED Ref<List<double>> favoriteRoomIds, luckyRoomIds;
};
