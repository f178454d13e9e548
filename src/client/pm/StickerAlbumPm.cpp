/*
 * Holds the sticker albums that the login delivers in an appendix value, and finds albums by id or
 * program name and packs by id. init() connects the login, the artwork's clips and a script call
 * to this model, and has to run before the login response arrives. Later an album is replaced or
 * some of its pages are unlocked, and both are announced with the album through the updated
 * signal.
 */
#include "pm/StickerAlbumPm.h"

#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/KeyedCollection.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"
#include "ui/stickerAlbum/StickerAlbumView.h"

void StickerAlbumPm::init()
{
    GameSignals::instance->applicationLoginResponseArrived->addOnce(this, &StickerAlbumPm::onApplicationLoginResponse);
    ViewInitRequestCommand::register_("StickerAlbumButton", [](Ref<RaraClip> clip) { make<StickerAlbumButton>(clip); });
    ViewInitRequestCommand::register_("StickerAlbumView", &StickerAlbumView::initByStartClipProgramName);
    ViewInitRequestCommand::register_("StickerViews", &StickerView::initFromClip);
    instance = this;
    SharedMap::registerInvoke("StickerAlbum.showPopup", {this, &StickerAlbumPm::showPopup});
}

void StickerAlbumPm::onApplicationLoginResponse(Ref<ApplicationLoginResponse> response)
{
    Value albums = response->getAppendixValue("stickerAlbums");
    // Without the appendix value the list becomes null rather than empty, which is how albums()
    // tells that the login brought none.
    _albums = albums.isNull() ? nullptr : listOf<StickerAlbum>(albums);
}

void StickerAlbumPm::showPopup(Ref<Array> arguments)
{
    // The script passes the album's id as the first argument. An unknown id opens no popup.
    if (auto album = getStickerAlbum(arguments->valueAt(0).toNumber()))
        StickerAlbumView::showInPopup(album);
}

Ref<StickerAlbum> StickerAlbumPm::getStickerAlbum(double id) const { return firstWith(_albums, &StickerAlbum::id, id); }

Ref<StickerAlbum> StickerAlbumPm::getStickerAlbumByProgramName(Text programName) const
{
    return firstWith(_albums, &StickerAlbum::programName, programName);
}

Ref<StickerPack> StickerAlbumPm::getStickerPackById(double stickerPackId) const
{
    // The packs are only reachable through their albums, so each album is asked in turn until one
    // has the pack.
    for (auto& album : presentIn(_albums))
        if (auto pack = album->getStickerPack(stickerPackId))
            return pack;
    return nullptr;
}

void StickerAlbumPm::updateAlbum(Ref<StickerAlbum> album)
{
    if (!album)
        return;
    replaceOrAppend(_albums, album, &StickerAlbum::id);
    // Listeners receive the new object, because an album that they have kept from before may no
    // longer be the one in the list.
    _updated->dispatch(album);
}

void StickerAlbumPm::unlockPages(double albumId, Ref<List<Text>> pageIds)
{
    auto album = getStickerAlbum(albumId);
    if (!album)
        return;
    if (pageIds)
        for (Text id : pageIds)
            if (auto page = album->getPage(id))
                page->locked = false;
    // Dispatched once after the loop, so unlocking three pages causes one update. A known album is
    // announced even if the page list is null.
    _updated->dispatch(album);
}
