#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class StickerAlbum;
class StickerPack;

// The player's sticker albums, as the first login of this run has listed them. The functions return null if they find
// nothing.
class StickerAlbumPm : public Object {
    CLASS()
public:
    static inline Ref<StickerAlbumPm> instance;

    // Registers the views of the albums, so that the artwork can contain them. Called at every start of the
    // application.
    void init();
    void destroy() { instance = nullptr; }

    // The player's albums, or null if the login brought none.
    PROPERTY Ref<List<Ref<StickerAlbum>>> albums() const { return _albums; }
    Ref<StickerAlbum> getStickerAlbum(double id) const;
    Ref<StickerAlbum> getStickerAlbumByProgramName(Text programName) const;
    Ref<StickerPack> getStickerPackById(double stickerPackId) const;

    // Replaces the album with the same id or, if there is none, adds it.
    void updateAlbum(Ref<StickerAlbum> album);
    // Unlocks these pages of the album. Ignores unknown ids.
    void unlockPages(double albumId, Ref<List<Text>> pageIds);
    PROPERTY Ref<Signal<Ref<StickerAlbum>>> updated() const { return _updated; }

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void showPopup(Ref<Array> arguments);

    Ref<List<Ref<StickerAlbum>>> _albums;
    const Ref<Signal<Ref<StickerAlbum>>> _updated = make<Signal<Ref<StickerAlbum>>>();
};
