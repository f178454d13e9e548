#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DynamicAsset;
class FeaturedBadgeType;
class LobbyType;
class Room;

class LobbyListEntryType : public Enum {
    CLASS()
public:
    static Constant<LobbyListEntryType> Game, Feature, DynamicAsset, Buddy;
};

class LobbyListFeatureType : public Enum {
    CLASS()
public:
    static Constant<LobbyListFeatureType> FireJackpot, LingoJackpot, Challenge, CashRace, BetLeaderboard, RaraJackpot;
};

// A tile of a lobby page.
class LobbyListEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    // An error for an entry that is of none of the kinds.
    PROPERTY virtual Ref<LobbyListEntryType> entryType() const;
};

// Opens a room, by itself or for a tournament or a match. Ids that it does not have are 0.
class LobbyListGameEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Ref<FeaturedBadgeType> featuredBadgeType;
    RECEIVED double roomId = 0;
    RECEIVED double tournamentDefinitionId = 0, aceTournamentDefinitionId = 0, matchDefinitionId = 0;
    RECEIVED int minimumVipLevelNumber = 0, minimumXpLevelNumber = 0;

    Ref<LobbyListEntryType> entryType() const override { return LobbyListEntryType::Game; }
    PROPERTY Text name() const;

    bool hasRoom() const { return roomId > 0; }
    bool hasTournamentDefinition() const { return tournamentDefinitionId > 0; }
    bool hasAceTournamentDefinition() const { return aceTournamentDefinitionId > 0; }
    bool hasMatchDefinition() const { return matchDefinitionId > 0; }

    // That of `roomId`; null when the lobby does not know it.
    PROPERTY Ref<Room> room() const;
    // Where opening it leads, also by way of a definition; null for nowhere.
    Ref<Room> getEntryRoom() const;

    // Without the badge.
    Ref<LobbyListGameEntry> clone() const;
};

// The panel of a jackpot or a contest, with a package of its own.
class LobbyListFeatureEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double fireJackpotId = 0, lingoJackpotId = 0, challengeId = 0;
    RECEIVED double cashRaceDefinitionId = 0, betLeaderboardDefinitionId = 0, raraJackpotDefinitionId = 0;

    Ref<LobbyListEntryType> entryType() const override { return LobbyListEntryType::Feature; }
    // By the first of the ids that is not 0.
    PROPERTY Ref<LobbyListFeatureType> lobbyListFeatureType() const;
};

class LobbyListDynamicAssetEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    // The analysts know that the player has seen it.
    bool userSawReported = false;

    Ref<LobbyListEntryType> entryType() const override { return LobbyListEntryType::DynamicAsset; }
    PROPERTY Text name() const;
};

class LobbyListBuddyEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Text buddyId;

    Ref<LobbyListEntryType> entryType() const override { return LobbyListEntryType::Buddy; }
    PROPERTY Text name() const { return "LobbyListBuddyEntry{_buddyId=" + buddyId + "}"; }
};

class LobbyPage : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED Ref<List<Ref<LobbyListEntry>>> entries;

    // Of all those pages, in their order.
    static Ref<List<Ref<LobbyListGameEntry>>> gameEntriesOf(Ref<List<Ref<LobbyPage>>> pages);
};

// What one part of the lobby shows.
class LobbyList : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LobbyType> lobbyListType;
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<LobbyPage>>> pages;
};

// Kept with the login's answer, for scripts.
class LobbyLayoutEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double roomId = 0;
    RECEIVED int minLevelNumber = 0, betFactor = 0;
};
