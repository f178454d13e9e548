/*
 * Links a received sticker album together and answers questions about it. After the base class has
 * read the JSON, fromJSONObject gives pages and packs their position and a reference to the album,
 * which the pages and packs lack until then. Sticker lookups go from the album to a page and then
 * into the page's combined list, which also feeds the completion percentage.
 */
#include "data/stickerAlbum/StickerAlbum.h"

#include "Brand.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/BuddyTeam.h"
#include "data/user/SignedInUser.h"
#include "services/shop/PaymentType.h"

int StickerAlbumSticker::levelNumber() const
{
    int reached = 0;
    // The last level whose requirement is met wins, so the ascending order matters. If levels 1, 2
    // and 3 need 1, 3 and 10 copies, 4 copies give level 2.
    for (auto& level : presentIn(levels))
        if (quantity >= level->quantity)
            reached = level->levelNumber;
    return reached;
}

// ---- A page ----

void StickerAlbumPage::initModel(Ref<StickerAlbum> itsAlbum, int itsIndex)
{
    album = std::move(itsAlbum);
    index = itsIndex;
}

Ref<List<Ref<StickerAlbumSticker>>> StickerAlbumPage::getAllStickers() const
{
    // The stickers of the sets are pushed to this new list, not to the page's own field. Both
    // refer to the same sticker objects.
    auto all = make<List<Ref<StickerAlbumSticker>>>(presentIn(stickers));
    for (auto& set : presentIn(stickerSets))
        for (auto& sticker : presentIn(set->stickers))
            all->push(sticker);
    return all;
}

Ref<StickerAlbumSticker> StickerAlbumPage::getSticker(Text stickerName) const
{
    return firstIn(getAllStickers(), [&](auto& sticker) { return sticker.name == stickerName; });
}

Ref<StickerAlbumSet> StickerAlbumPage::getStickerSet(Text setIdentifier) const
{
    return firstIn(stickerSets, [&](auto& set) { return set.identifier == setIdentifier; });
}

// ---- The album ----

Ref<OrvixRPCObject> StickerAlbum::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The base class must read first, because the steps below work on the pages, packs and program
    // name that it fills in.
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    for (int index = 0; auto& page : presentIn(pages))
        page->initModel(this, index++);
    for (int index = 0; auto& pack : presentIn(stickerPacks)) {
        pack->ordering = index++;
        pack->album = this;
    }
    // Only the program name decides whether the pages are marked. isLuckyCardsV2() asks the brand
    // and the team instead, so the two can differ.
    if (programName && programName.startsWith(LUCKY_MIRTAZ_CARDS))
        initLuckyCardsV2();
    return this;
}

double StickerAlbum::prizeCoins() const { return coinsForDollars(prizeDollars, PaymentType::Purchase); }

int StickerAlbum::completePercentage() const
{
    int total = 0, owned = 0;
    for (auto& page : presentIn(pages))
        for (auto sticker : page->getAllStickers()) {
            ++total;
            owned += sticker->quantity > 0;
        }
    // Multiplying before the integer division keeps the fraction until the end: 1 of 3 gives 33,
    // and 199 of 200 gives 99. An album without stickers gives 0.
    return total ? 100 * owned / total : 0;
}

Ref<StickerAlbumPage> StickerAlbum::getPage(Text pageId) const
{
    return firstIn(pages, [&](auto& page) { return page.identifier == pageId; });
}

Ref<StickerAlbumPage> StickerAlbum::getPageByName(Text pageName) const
{
    return firstIn(pages, [&](auto& page) { return page.name == pageName; });
}

Ref<StickerAlbumPage> StickerAlbum::getPageByProgramName(Text pageProgramName) const
{
    return firstIn(pages, [&](auto& page) { return page.programName == pageProgramName; });
}

Ref<StickerAlbumPage> StickerAlbum::getPageBySticker(Text identifier) const
{
    return firstIn(pages, [&](auto& page) { return bool(page.getSticker(identifier)); });
}

Ref<StickerAlbumSticker> StickerAlbum::getSticker(Text stickerName) const
{
    auto page = getPageBySticker(stickerName);
    // The page search only yields the page, so the sticker is looked up a second time on it.
    return page ? page->getSticker(stickerName) : nullptr;
}

Ref<StickerAlbumSet> StickerAlbum::getStickerSet(Text identifier) const
{
    auto page = firstIn(pages, [&](auto& each) { return bool(each.getStickerSet(identifier)); });
    return page ? page->getStickerSet(identifier) : nullptr;
}

Text StickerAlbum::getShuffledProgramName(Text pageProgramName) const
{
    Text shuffled = shufflePages ? shufflePages->get(pageProgramName) : nullptr;
    // A page without an entry in the map keeps its own artwork, as does every page if there is no
    // map.
    return shuffled.isNull() ? pageProgramName : shuffled;
}

Ref<StickerPack> StickerAlbum::getStickerPack(double stickerPackId) const
{
    return firstIn(stickerPacks, [&](auto& pack) { return pack.id == stickerPackId; });
}

Ref<List<Text>> StickerAlbum::getStickerPackGroupNames() const
{
    auto names = make<List<Text>>();
    // Groups keep the order of their first pack: packs of groups A, B, A give A, B.
    for (auto& pack : presentIn(stickerPacks))
        if (!names->contains(pack->groupName))
            names->push(pack->groupName);
    return names;
}

Ref<List<Ref<StickerPack>>> StickerAlbum::getStickerPacks(Text groupName) const
{
    return allIn(stickerPacks, [&](auto& pack) { return pack.groupName == groupName; });
}

int StickerAlbum::getStickerPackGroupQuantity(Text groupName) const
{
    // The sum is a double, so adding large quantities cannot overflow an int before the
    // conversion.
    double sum = 0;
    for (auto pack : getStickerPacks(groupName))
        sum += pack->quantity;
    return toInt32(sum);
}

bool StickerAlbum::isLuckyCardsV2() const
{
    try {
        return Brand::Mirtaz->isActive() && BuddyTeam::team && BuddyTeam::team->isLuckyCardsV2();
    } catch (const Error&) {
        // An Error while asking the brand or the team counts as "no lucky cards" and doesn't reach
        // the caller.
        return false;
    }
}

void StickerAlbum::initLuckyCardsV2()
{
    for (auto& page : presentIn(pages))
        page->initLuckyCardsV2();
}

Ref<List<Text>> StickerPackMiniGameData::pakUrls()
{
    // Lucky cards replace the pak that the server named with a fixed one. Without an album, the
    // server's pak is used.
    if (stickerAlbum && stickerAlbum->isLuckyCardsV2())
        return onlyPak("gpu/brand/mirtaz/lucky-cards/lucky-cards-pack-award-mini-game.starpak");
    return onlyPak(pakUrl);
}
