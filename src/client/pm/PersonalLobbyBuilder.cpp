/*
 * Builds lobby pages for one player from a list of places, each of which names a room category.
 * build() goes through the places in order, and choose() finds a room for each, falling back to
 * other categories. The rooms chosen so far are in _personalEntries, which keeps a room from being
 * chosen twice and tells choose() whether the first page is full. Only afterwards are the rooms
 * divided into pages.
 */
#include "pm/PersonalLobbyBuilder.h"

#include "Brand.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/FeaturedBadgeType.h"
#include "data/lobby/PersonalLobby.h"
#include "data/lobbylist/LobbyList.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"

static int pageSize() { return Brand::Harvale->isActive() ? 3 : 4; }

static Ref<LobbyListGameEntry> entryFor(double roomId, const Ref<List<Ref<LobbyListGameEntry>>>& entries)
{
    return firstIn(entries, [&](const LobbyListGameEntry& entry) { return entry.roomId == roomId; });
}

PersonalLobbyBuilder::PersonalLobbyBuilder(Ref<PersonalLobby> personalLobby, Ref<List<Ref<LobbyPage>>> slotsPages)
    : _personalLobby(std::move(personalLobby)), _slotsEntries(LobbyPage::gameEntriesOf(slotsPages)),
      _slotsEntriesByLevel(_slotsEntries->copy())
{
    auto& entries = _slotsEntriesByLevel->items();
    std::ranges::stable_sort(entries, {}, [](auto& entry) { return entry->minimumXpLevelNumber; });
    // The highest levels now come first, and rooms of equal level are in reverse lobby order:
    // levels 5, 10a, 10b become 10b, 10a, 5.
    std::ranges::reverse(entries);
}

Ref<List<Ref<LobbyPage>>> PersonalLobbyBuilder::build()
{
    _personalEntries = make<List<Ref<LobbyListGameEntry>>>();
    for (auto& place : presentIn(_personalLobby ? _personalLobby->entries : nullptr)) {
        auto entry = choose(place->category);
        // One place without a room ends the list, and later places aren't tried.
        if (!entry)
            break;
        _personalEntries->push(entry);
    }

    auto pages = make<List<Ref<LobbyPage>>>();
    for (auto entry : _personalEntries) {
        if (pages->isEmpty() || pages->last()->entries->size() == pageSize()) {
            pages->push(make<LobbyPage>());
            pages->last()->entries = make<List<Ref<LobbyListEntry>>>();
        }
        pages->last()->entries->push(entry);
    }
    return pages;
}

Ref<LobbyListGameEntry> PersonalLobbyBuilder::choose(Ref<PersonalLobbyEntryCategory> category) const
{
    using Category = PersonalLobbyEntryCategory;
    Ref<LobbyListGameEntry> chosen;
    // Stays true after a failed attempt even if a later one finds a room. With four rooms per
    // page, the fifth place then gets null, and build() stops there.
    bool missed = false;
    auto take = [&](Ref<LobbyListGameEntry> entry) {
        chosen = entry;
        missed |= !entry;
    };

    if (category == Category::FavoriteRoom)
        take(nextOf(_personalLobby->favoriteRoomIds, FeaturedBadgeType::Favorite));
    // This also happens for the two categories below. There it only matters whether a lucky room was found, because
    // another room is chosen afterwards.
    if (!chosen)
        take(nextOf(_personalLobby->luckyRoomIds, FeaturedBadgeType::Lucky));
    if (!chosen || category == Category::RecommendedRoom)
        take(nextUpTo(INT32_MAX, _slotsEntries, FeaturedBadgeType::Recommended));
    if (!chosen || category == Category::RecentlyUnlockedRoom) {
        auto level = UserPm::instance->getCurrentLevel();
        take(nextUpTo(level ? level->levelNumber : 1, _slotsEntriesByLevel, FeaturedBadgeType::RecentlyUnlocked));
    }
    // Rooms of another category are only used on the first page.
    return missed && _personalEntries->size() >= pageSize() ? nullptr : chosen;
}

Ref<LobbyListGameEntry> PersonalLobbyBuilder::nextOf(Ref<List<double>> roomIds, Ref<FeaturedBadgeType> badge) const
{
    if (!roomIds)
        return nullptr;
    for (double roomId : roomIds) {
        if (isUsed(roomId))
            continue;
        // The entry is built from the id alone, so the room needs no counterpart in the slots
        // pages.
        auto entry = make<LobbyListGameEntry>();
        entry->roomId = roomId;
        entry->minimumXpLevelNumber = 1;
        entry->featuredBadgeType = badge;
        return entry;
    }
    return nullptr;
}

// The first match wins, so the order of the pool matters: the pool sorted by level yields the
// unused room with the highest level up to `levelNumber`.
Ref<LobbyListGameEntry> PersonalLobbyBuilder::nextUpTo(
    int levelNumber, Ref<List<Ref<LobbyListGameEntry>>> pool, Ref<FeaturedBadgeType> badge) const
{
    auto found = firstIn(pool, [&](const LobbyListGameEntry& entry) {
        return entry.minimumXpLevelNumber <= levelNumber && !isUsed(entry.roomId);
    });
    if (!found)
        return nullptr;
    // The badge goes on a copy, so the entry in the slots pages keeps its own.
    auto entry = found->clone();
    entry->featuredBadgeType = badge;
    return entry;
}

bool PersonalLobbyBuilder::isUsed(double roomId) const { return bool(entryFor(roomId, _personalEntries)); }

// Personal badges replace those of the same rooms in the target pages, except for Recommended.
// Rooms without a personal entry keep their badge.
void PersonalLobbyBuilder::overrideBadgesFromPersonalLobby(
    Ref<List<Ref<LobbyPage>>> personalPages, Ref<List<Ref<LobbyPage>>> targetPages)
{
    auto personalEntries = LobbyPage::gameEntriesOf(personalPages);
    for (auto target : LobbyPage::gameEntriesOf(targetPages))
        if (auto personal = entryFor(target->roomId, personalEntries))
            if (personal->featuredBadgeType != FeaturedBadgeType::Recommended)
                target->featuredBadgeType = personal->featuredBadgeType;
}
