/*
 * Resolves lobby entries to what they stand for: the room that a game entry opens and the kind of
 * a feature entry. Game entries hold only ids, which are looked up in the `instance` objects of
 * the Pm classes at each call, so the answer can change while the entry stays the same.
 * `gameEntriesOf` flattens pages into one list of their game entries.
 */
#include "data/lobbylist/LobbyList.h"

#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "pm/AceTournamentPm.h"
#include "pm/LobbyPm.h"
#include "pm/MatchDefinitionPm.h"
#include "pm/TournamentPm.h"

Ref<LobbyListEntryType> LobbyListEntry::entryType() const
{
    throw Error("Not implemented - entryType (" + classOf().qualifiedName() + ")");
}

Text LobbyListGameEntry::name() const
{
    return Text("LobbyListGameEntry{_roomId=") + roomId + ",_tournamentDefinitionId=" + tournamentDefinitionId
        + ",_matchDefinitionId=" + matchDefinitionId + "}";
}

Ref<Room> LobbyListGameEntry::room() const { return LobbyPm::instance->getRoomById(roomId); }

template <class Definition> static Ref<Room> roomOf(Ref<Definition> definition)
{
    return definition && definition->roomId != 0 ? LobbyPm::instance->getRoomById(definition->roomId) : nullptr;
}

Ref<Room> LobbyListGameEntry::getEntryRoom() const
{
    // A direct room id settles the result, even if the lobby doesn't know that room and this
    // returns null.
    if (hasRoom())
        return room();
    // A tournament without a room lets the search go on, whereas an ace tournament id ends it,
    // even with null.
    if (hasTournamentDefinition())
        if (auto room = roomOf(TournamentPm::instance->getTournamentDefinition(tournamentDefinitionId)))
            return room;
    if (hasAceTournamentDefinition())
        return roomOf(AceTournamentPm::instance->getDefinition(aceTournamentDefinitionId));
    return hasMatchDefinition() ? roomOf(MatchDefinitionPm::instance->getMatchDefinition(matchDefinitionId)) : nullptr;
}

Ref<LobbyListGameEntry> LobbyListGameEntry::clone() const
{
    auto copy = make<LobbyListGameEntry>();
    copy->roomId = roomId;
    copy->tournamentDefinitionId = tournamentDefinitionId;
    copy->aceTournamentDefinitionId = aceTournamentDefinitionId;
    copy->matchDefinitionId = matchDefinitionId;
    copy->minimumXpLevelNumber = minimumXpLevelNumber;
    copy->minimumVipLevelNumber = minimumVipLevelNumber;
    return copy;
}

Ref<LobbyListFeatureType> LobbyListFeatureEntry::lobbyListFeatureType() const
{
    // In the same order as the types.
    const double ids[] = {fireJackpotId, lingoJackpotId, challengeId, cashRaceDefinitionId, betLeaderboardDefinitionId,
        raraJackpotDefinitionId};
    auto first = std::ranges::find_if(ids, [](double id) { return id != 0; });
    // If only `challengeId` is set, the index is 2 and gives `Challenge`. With no id set, the
    // index is 0, the same as for `fireJackpotId`.
    return constantAt<LobbyListFeatureType>(first == std::end(ids) ? 0 : int(first - ids));
}

Text LobbyListDynamicAssetEntry::name() const
{
    return "LobbyListDynamicAssetEntry{_dynamicAsset=" + (dynamicAsset ? dynamicAsset->name : Text()) + "}";
}

Ref<List<Ref<LobbyListGameEntry>>> LobbyPage::gameEntriesOf(Ref<List<Ref<LobbyPage>>> pages)
{
    auto games = make<List<Ref<LobbyListGameEntry>>>();
    for (auto& page : presentIn(pages))
        for (auto& entry : presentIn(page->entries))
            if (auto game = as<LobbyListGameEntry>(entry))
                games->push(game);
    return games;
}
