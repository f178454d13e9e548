#pragma once

#include "runtime/Runtime.h"

class FeaturedBadgeType;
class LobbyListGameEntry;
class LobbyPage;
class PersonalLobby;
class PersonalLobbyEntryCategory;

// Creates lobby pages with rooms that are chosen for this player. The server's plan names a kind of room for each
// place. If no room of that kind is left, the next kind is used: favourite, lucky, recommended, recently unlocked.
class PersonalLobbyBuilder : public Object {
    CLASS()
public:
    // Creates the pages. `personalLobby` is the server's plan for them. If it is null, there are none.
    PersonalLobbyBuilder(Ref<PersonalLobby> personalLobby, Ref<List<Ref<LobbyPage>>> slotsPages);

    Ref<List<Ref<LobbyPage>>> build();

    // Copies the badges that rooms have on the personal pages to the same rooms on other pages, except the badge for
    // recommended rooms.
    static void overrideBadgesFromPersonalLobby(
        Ref<List<Ref<LobbyPage>>> personalPages, Ref<List<Ref<LobbyPage>>> targetPages);

private:
    // Chooses the room for the next place on the pages. Returns null if there should be no further rooms.
    Ref<LobbyListGameEntry> choose(Ref<PersonalLobbyEntryCategory> category) const;
    Ref<LobbyListGameEntry> nextOf(Ref<List<double>> roomIds, Ref<FeaturedBadgeType> badge) const;
    Ref<LobbyListGameEntry> nextUpTo(
        int levelNumber, Ref<List<Ref<LobbyListGameEntry>>> pool, Ref<FeaturedBadgeType> badge) const;
    bool isUsed(double roomId) const;

    Ref<PersonalLobby> _personalLobby;
    Ref<List<Ref<LobbyListGameEntry>>> _slotsEntries;
    // The lobby's entries for slot machines, sorted by the level at which they open, beginning with the highest.
    Ref<List<Ref<LobbyListGameEntry>>> _slotsEntriesByLevel;
    Ref<List<Ref<LobbyListGameEntry>>> _personalEntries;
};
