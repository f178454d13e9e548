#pragma once

#include "ui/common/ClipView.h"

class StickerAlbum;
class StickerAlbumPage;
class StickerAlbumSticker;
class StickerPackOpenResponse;

// The views of sticker albums. Their clip chooses the album with the client property "programName". Without it, the
// first album is used. The clip is hidden if there is no album.

// Shows a sticker. Its clip contains "titleLabel", "owned" and "missing", "spares" with "quantityLabel", "level" with
// "levelLabel", a "frame" with a label for each rarity, and an "artHolder". The picture in it comes from the package of
// the album's page, where its name is "Sticker_" and the sticker's name.
class StickerView : public ClipView {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init StickerViews". The client property "stickerName" chooses
    // the sticker.
    static void initFromClip(Ref<RaraClip> clip);

    explicit StickerView(Ref<RaraClip> clip, Ref<SignalBase> changed = nullptr);
    // Shows the sticker with this name, or hides the view if the album has none. If `isDrawn` is true, the sticker is
    // shown as owned.
    void showSticker(Ref<StickerAlbum> album, Text stickerName, bool isDrawn = false);

private:
    void refresh() override;
    void showArt(Text pakUrl, Text stickerName);

    Ref<StickerAlbum> _album;
    Text _name, _shownArt;
    bool _isDrawn = false;
    const bool _followsModel;
};

// Shows a page of an album. Its clip contains "nameLabel", "sticker0", "sticker1" ..., and "locked", which is visible
// while the page is locked.
class StickerAlbumPageView : public ClipView {
    CLASS()
public:
    // Dispatched each time a page is shown. Listeners can add something to it.
    PROPERTY static Ref<Signal<Ref<StickerAlbumPageView>>> initControlsRequest();

    explicit StickerAlbumPageView(Ref<RaraClip> clip);
    void showPage(Ref<StickerAlbumPage> page);
    PROPERTY Ref<StickerAlbumPage> page() const { return _page; }

private:
    Ref<StickerAlbumPage> _page;
    const Ref<List<Ref<StickerView>>> _stickers = make<List<Ref<StickerView>>>();
};

// Shows an album, in which the player can turn pages and open packs. Its clip contains a "page", "previousButton",
// "nextButton" and "pageLabel"; "albumNameLabel", "progressBar", "progressLabel", "prizeLabel", "newsLabel" and a
// "timer"; "openPackButton" and "packsLabel"; and "reveal" with "pick0", "pick1" ..., "winLabel" and "continueButton".
class StickerAlbumView : public ClipView {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init StickerAlbumView".
    static void initByStartClipProgramName(Ref<RaraClip> clip);
    // Shows the album in a popup, with the clip "com.orvanta.stickerAlbum.Popup" from the album's package.
    static void showInPopup(Ref<StickerAlbum> album);
    // Shows the stickers that were drawn, and calls `callback` when the player has seen them all, or when other
    // stickers are shown instead. If `view` is null, calls it at once.
    static void showOpenResponse(
        Ref<StickerAlbumView> view, Ref<StickerPackOpenResponse> response, Function<void()> callback);

    explicit StickerAlbumView(Ref<StickerAlbum> album);
    void init(Ref<RaraClip> clip);
    PROPERTY Ref<StickerAlbum> album() const { return _album; }

private:
    void refresh() override;
    void turnPage(int by);
    Text news() const;
    void openPack();
    void onPackOpened(Ref<StickerPackOpenResponse> response);
    void revealNextPicks();

    Ref<StickerAlbum> _album;
    // The album that the model contained at the last refresh. `_album` can be newer, because a prize brings its album
    // before the model has it.
    Ref<StickerAlbum> _known;
    Ref<StickerAlbumPageView> _page;
    int _pageIndex = 0;
    bool _isOpening = false;

    const Ref<List<Ref<StickerView>>> _picks = make<List<Ref<StickerView>>>();
    Ref<StickerPackOpenResponse> _revealed;
    int _picksShown = 0;
    Function<void()> _onRevealed;
};

// Opens the album when its "button" is clicked. Also shows the progress in "progressLabel", the time left in "timer",
// and the number of unopened packs in "packs" with "packsLabel".
class StickerAlbumButton : public ClipView {
    CLASS()
public:
    explicit StickerAlbumButton(Ref<RaraClip> clip);

private:
    void refresh() override;
};
