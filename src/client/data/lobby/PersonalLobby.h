#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class PersonalLobbyEntryCategory : public Enum {
    CLASS()
public:
    static Constant<PersonalLobbyEntryCategory> FavoriteRoom, LuckyRoom, RecentlyUnlockedRoom, RecommendedRoom;
    static Ref<PersonalLobbyEntryCategory> from(Text name) { return constantNamed<PersonalLobbyEntryCategory>(name); }
};

// A place in the personal lobby, and which kind of room shall stand there.
class PersonalLobbyEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<PersonalLobbyEntryCategory> category;
};

// The plan from which PersonalLobbyBuilder makes the pages of rooms chosen for this player.
class PersonalLobby : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PersonalLobbyEntry>>> entries;
    RECEIVED Ref<List<double>> favoriteRoomIds, luckyRoomIds;
};
