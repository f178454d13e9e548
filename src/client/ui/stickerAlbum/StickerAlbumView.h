#pragma once

#include "ui/common/ClipView.h"

class StickerAlbum;
class StickerAlbumPage;
class StickerAlbumSticker;
class StickerPackOpenResponse;

// The clips that ask for one of these views name their album by the client property "programName"; without it they get
// the first. They are hidden when there is none.

// One sticker: "titleLabel", "owned" or "missing", "spares" with "quantityLabel", "level" with "levelLabel", a "frame"
// with a label for each rarity, and an "artHolder" for the clip "Sticker_" and its name, of its page's package.
class StickerView : public ClipView {
    CLASS()
public:
    // For "@Init StickerViews", on a clip with the client property "stickerName".
    static void initFromClip(Ref<RaraClip> clip);

    explicit StickerView(Ref<RaraClip> clip, Ref<SignalBase> changed = nullptr);
    // Hidden for a name that the album lacks. One that is just being drawn shows its picture, owned or not.
    void showSticker(Ref<StickerAlbum> album, Text stickerName, bool isDrawn = false);

private:
    void refresh() override;
    void showArt(Text pakUrl, Text stickerName);

    Ref<StickerAlbum> _album;
    Text _name, _shownArt;
    bool _isDrawn = false;
    const bool _followsModel;
};

// One page: "nameLabel", "sticker0" ..., and what is shown while it is "locked".
class StickerAlbumPageView : public ClipView {
    CLASS()
public:
    // Each time that a page is shown, for those who have more to say on it.
    PROPERTY static Ref<Signal<Ref<StickerAlbumPageView>>> initControlsRequest();

    explicit StickerAlbumPageView(Ref<RaraClip> clip);
    void showPage(Ref<StickerAlbumPage> page);
    PROPERTY Ref<StickerAlbumPage> page() const { return _page; }

private:
    Ref<StickerAlbumPage> _page;
    const Ref<List<Ref<StickerView>>> _stickers = make<List<Ref<StickerView>>>();
};

// An album to leaf through, in which packs are opened. Its clip has a "page", "previousButton", "nextButton" and
// "pageLabel"; "albumNameLabel", "progressBar", "progressLabel", "prizeLabel", "newsLabel" and a "timer";
// "openPackButton" and "packsLabel"; and a "reveal" with "pick0" ..., "winLabel" and "continueButton".
class StickerAlbumView : public ClipView {
    CLASS()
public:
    // For "@Init StickerAlbumView".
    static void initByStartClipProgramName(Ref<RaraClip> clip);
    // In the clip "com.orvanta.stickerAlbum.Popup" of the album's package.
    static void showInPopup(Ref<StickerAlbum> album);
    // Turns up the drawn stickers, and calls back when the player has seen them all: at once without a view to do it.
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
    // What the model held when it was last looked at: a prize brings its album before the model has it.
    Ref<StickerAlbum> _known;
    Ref<StickerAlbumPageView> _page;
    int _pageIndex = 0;
    bool _isOpening = false;

    const Ref<List<Ref<StickerView>>> _picks = make<List<Ref<StickerView>>>();
    Ref<StickerPackOpenResponse> _revealed;
    int _picksShown = 0;
    Function<void()> _onRevealed;
};

// Opens the album by its "button", and shows "progressLabel", a "timer", and "packs" with "packsLabel".
class StickerAlbumButton : public ClipView {
    CLASS()
public:
    explicit StickerAlbumButton(Ref<RaraClip> clip);

private:
    void refresh() override;
};
