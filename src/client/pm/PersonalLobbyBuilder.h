#pragma once

#include "runtime/Runtime.h"

class FeaturedBadgeType;
class LobbyListGameEntry;
class LobbyPage;
class PersonalLobby;
class PersonalLobbyEntryCategory;

// Makes the pages of rooms chosen for this player. The server's plan names a kind of room for each place; when there
// is none of that kind left, the next kind stands in: favourite, lucky, recommended, recently unlocked.
class PersonalLobbyBuilder : public Object {
    CLASS()
public:
    // Without a plan there are no pages.
    PersonalLobbyBuilder(Ref<PersonalLobby> personalLobby, Ref<List<Ref<LobbyPage>>> slotsPages);

    Ref<List<Ref<LobbyPage>>> build();

    // A room has its personal badge on the other pages too, unless it is only recommended.
    static void overrideBadgesFromPersonalLobby(
        Ref<List<Ref<LobbyPage>>> personalPages, Ref<List<Ref<LobbyPage>>> targetPages);

private:
    // Null when the lobby ends here.
    Ref<LobbyListGameEntry> choose(Ref<PersonalLobbyEntryCategory> category) const;
    Ref<LobbyListGameEntry> nextOf(Ref<List<double>> roomIds, Ref<FeaturedBadgeType> badge) const;
    Ref<LobbyListGameEntry> nextUpTo(
        int levelNumber, Ref<List<Ref<LobbyListGameEntry>>> pool, Ref<FeaturedBadgeType> badge) const;
    bool isUsed(double roomId) const;

    Ref<PersonalLobby> _personalLobby;
    Ref<List<Ref<LobbyListGameEntry>>> _slotsEntries;
    // Those that open last come first.
    Ref<List<Ref<LobbyListGameEntry>>> _slotsEntriesByLevel;
    Ref<List<Ref<LobbyListGameEntry>>> _personalEntries;
};
