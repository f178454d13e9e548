#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class StickerAlbum;
class StickerPack;

// The player's sticker albums: those of the run's first login. What is not found is null.
class StickerAlbumPm : public Object {
    CLASS()
public:
    static inline Ref<StickerAlbumPm> instance;

    // By the modules, in each run. From then on art can ask for the album's views.
    void init();
    void destroy() { instance = nullptr; }

    // Null when the login had none.
    PROPERTY Ref<List<Ref<StickerAlbum>>> albums() const { return _albums; }
    Ref<StickerAlbum> getStickerAlbum(double id) const;
    Ref<StickerAlbum> getStickerAlbumByProgramName(Text programName) const;
    Ref<StickerPack> getStickerPackById(double stickerPackId) const;

    // In the place of the one of that id, else at the end.
    void updateAlbum(Ref<StickerAlbum> album);
    // Unknown ids are passed over.
    void unlockPages(double albumId, Ref<List<Text>> pageIds);
    PROPERTY Ref<Signal<Ref<StickerAlbum>>> updated() const { return _updated; }

private:
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);
    void showPopup(Ref<Array> arguments);

    Ref<List<Ref<StickerAlbum>>> _albums;
    const Ref<Signal<Ref<StickerAlbum>>> _updated = make<Signal<Ref<StickerAlbum>>>();
};
