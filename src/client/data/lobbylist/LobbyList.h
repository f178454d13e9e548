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

// An entry on a page of the lobby.
class LobbyListEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    // Returns the type of the entry. Throws an error if a derived class doesn't implement it.
    PROPERTY virtual Ref<LobbyListEntryType> entryType() const;
};

// An entry of the lobby that leads to a room, either directly or for a tournament or a match. Ids that are not used are
// 0.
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

    // Returns the room with the id `roomId`, or null if the lobby doesn't know it.
    PROPERTY Ref<Room> room() const;
    // Returns the room that the entry opens, even if it belongs to a tournament or a match. Returns null if there is
    // none.
    Ref<Room> getEntryRoom() const;

    // Returns a copy of the entry without the badge.
    Ref<LobbyListGameEntry> clone() const;
};

// The entry of a jackpot or a competition, with its own package.
class LobbyListFeatureEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double fireJackpotId = 0, lingoJackpotId = 0, challengeId = 0;
    RECEIVED double cashRaceDefinitionId = 0, betLeaderboardDefinitionId = 0, raraJackpotDefinitionId = 0;

    Ref<LobbyListEntryType> entryType() const override { return LobbyListEntryType::Feature; }
    // Returns the kind of jackpot or competition. It depends on the first of the ids that is not 0.
    PROPERTY Ref<LobbyListFeatureType> lobbyListFeatureType() const;
};

class LobbyListDynamicAssetEntry : public LobbyListEntry {
    CLASS()
public:
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    // Whether the analysts were already told that the player has seen this entry.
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

    // Returns the game entries of all these pages, in their order.
    static Ref<List<Ref<LobbyListGameEntry>>> gameEntriesOf(Ref<List<Ref<LobbyPage>>> pages);
};

// The pages for one part of the lobby.
class LobbyList : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LobbyType> lobbyListType;
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<LobbyPage>>> pages;
};

// A part of the login response that only scripts use.
class LobbyLayoutEntry : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double roomId = 0;
    RECEIVED int minLevelNumber = 0, betFactor = 0;
};
