/*
 * Connects the clips of sticker albums with the models in StickerAlbumPm. An album view passes one
 * page to its page view, which passes a sticker name to each sticker view, and a null page or name
 * hides the receiver. Opening a pack goes from openPack() through the server call to
 * onPackOpened(), which updates the model and starts the reveal. revealNextPicks() then runs once
 * per click on "continueButton" until the picks are used up. `_isOpening` and `_revealed` keep a
 * second pack from being opened meanwhile.
 */
#include "ui/stickerAlbum/StickerAlbumView.h"

#include "GameClock.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/CoinLedger.h"
#include "pm/StickerAlbumPm.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

// Without a name the condition holds for the first album already. A name that matches no album
// gives null, so callers must check the result.
static Ref<StickerAlbum> albumOf(const Ref<RaraClip>& clip)
{
    Text name = clip->getClientProperty("programName").to<Text>();
    return firstIn(StickerAlbumPm::instance->albums(), [&](auto& album) { return !name || album.programName == name; });
}

// An end time of 0 means that the album has no end. The end itself counts as over: with endTime
// 500, the album is over from 500 on.
static bool isOver(const StickerAlbum& album)
{
    return album.endTime > 0 && album.endTime <= GameClock::instance->nowTime();
}

static int unopenedPacks(const StickerAlbum& album)
{
    int count = 0;
    // A negative quantity counts as 0, so it can't cancel packs of another kind: 2, -1 and 3 give
    // 5.
    for (auto& pack : presentIn(album.stickerPacks))
        count += std::max(pack->quantity, 0);
    return count;
}

// ---- A sticker ----

void StickerView::initFromClip(Ref<RaraClip> clip)
{
    make<StickerView>(clip, StickerAlbumPm::instance->updated())
        ->showSticker(albumOf(clip), clip->getClientProperty("stickerName").to<Text>());
}

StickerView::StickerView(Ref<RaraClip> clip, Ref<SignalBase> changed) : _followsModel(bool(changed))
{
    bind(clip, changed);
}

void StickerView::showSticker(Ref<StickerAlbum> album, Text stickerName, bool isDrawn)
{
    _album = std::move(album);
    _name = stickerName;
    _isDrawn = isDrawn;
    refresh();
}

void StickerView::refresh()
{
    // An update can replace the album object, so a view that follows the model looks its album up
    // again by id. Other views keep the album that their parent passed.
    if (_album && _followsModel)
        _album = StickerAlbumPm::instance->getStickerAlbum(_album->id);
    auto page = _album && _name ? _album->getPageBySticker(_name) : nullptr;
    view()->setVisible(bool(page));
    if (!page)
        return;
    auto sticker = page->getSticker(_name);
    // A drawn sticker counts as owned even if this album still has a quantity of 0 for it.
    bool isOwned = _isDrawn || sticker->quantity > 0;
    write("titleLabel", sticker->title ? sticker->title : sticker->name);
    show("owned", isOwned);
    show("missing", !isOwned);
    show("spares", !_isDrawn && sticker->quantity > 1);
    write("quantityLabel", sticker->quantity);
    show("level", sticker->levelNumber() > 0);
    write("levelLabel", sticker->levelNumber());
    // The default comes first, so that a rarity without a label of its own doesn't leave the
    // previous sticker's frame.
    stopAt("frame", "#Default");
    stopAt("frame", "#" + sticker->rarity);
    // `_shownArt` is the sticker whose picture is in the holder, so a refresh of the same sticker
    // doesn't load it again. It is cleared before loading, and if the picture never arrives, the
    // next refresh tries again.
    if (isOwned && _shownArt != _name) {
        if (auto holder = part("artHolder"))
            holder->removeAll();
        _shownArt = nullptr;
        // The page's own package takes precedence over the one that the album's pages share.
        Text pakUrl = page->artPakUrl ? page->artPakUrl : _album->pageArtPakUrl;
        load(pakUrl, {this, &StickerView::showArt, pakUrl, _name});
    }
}

void StickerView::showArt(Text pakUrl, Text stickerName)
{
    auto holder = part("artHolder");
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    // Loading can end after the view has moved on. If "A" was requested and the view now shows
    // "B", the late picture of "A" is dropped.
    if (!holder || !pak || stickerName != _name || !pak->containsLinkageItem("Sticker_" + stickerName))
        return;
    GuiUtils::removeAllAndSet(holder, pak->createRaraClipInstance("Sticker_" + stickerName));
    _shownArt = stickerName;
}

static void addStickerViews(List<Ref<StickerView>>& views, const Ref<RaraClip>& clip, const char* prefix)
{
    // These views get no signal. Their parent calls showSticker() whenever they have to change.
    for (auto place : clip->fishClipsByIndex(prefix))
        views.push(make<StickerView>(place));
}

// ---- A page ----

Ref<Signal<Ref<StickerAlbumPageView>>> StickerAlbumPageView::initControlsRequest()
{
    // All page views share this signal. The reference is allocated and never deleted, so the
    // signal stays valid while other static objects are destroyed at exit.
    static auto& signal = *new Ref(make<Signal<Ref<StickerAlbumPageView>>>());
    return signal;
}

StickerAlbumPageView::StickerAlbumPageView(Ref<RaraClip> clip)
{
    bind(clip);
    addStickerViews(*_stickers, clip, "sticker");
}

void StickerAlbumPageView::showPage(Ref<StickerAlbumPage> page)
{
    _page = page;
    view()->setVisible(bool(page));
    if (!page)
        return;
    write("nameLabel", page->name);
    show("locked", page->locked);
    stopAt("background", "#" + page->album->getShuffledProgramName(page->programName));
    auto stickers = page->getAllStickers();
    // Places without a sticker get a null name and hide: with 9 clips and 7 stickers, places 7 and
    // 8. On a locked page, all of them hide.
    for (int place = 0; place < _stickers->size(); ++place)
        _stickers[place]->showSticker(
            page->album, !page->locked && place < stickers->size() ? stickers[place]->name : nullptr);
    // Comes last, so that listeners find page() and its stickers up to date.
    initControlsRequest()->dispatch(this);
}

// ---- The album ----

void StickerAlbumView::initByStartClipProgramName(Ref<RaraClip> clip)
{
    if (auto album = albumOf(clip))
        make<StickerAlbumView>(album)->init(clip);
    else
        clip->setVisible(false);
}

void StickerAlbumView::showInPopup(Ref<StickerAlbum> album)
{
    if (!album || !album->pakUrl)
        return;
    auto view = make<StickerAlbumView>(album);
    make<CustomizedPopup>(album->pakUrl, "com.orvanta.stickerAlbum.Popup")
        ->closeButton()
        ->processRaraClip("this", {view, &StickerAlbumView::init})
        ->show();
}

// `_known` comes from the model and can differ from `album`. refresh() relies on this to keep an
// album that is newer than the model's.
StickerAlbumView::StickerAlbumView(Ref<StickerAlbum> album)
    : _album(album), _known(StickerAlbumPm::instance->getStickerAlbum(album->id))
{
    if (auto favorite = album->favoritePageId ? album->getPage(album->favoritePageId) : nullptr)
        _pageIndex = favorite->index;
}

void StickerAlbumView::init(Ref<RaraClip> clip)
{
    // The page and the picks are created before bind(), so that any refresh from then on can fill
    // them.
    if (auto page = clip->fishRaraClip("page"))
        _page = make<StickerAlbumPageView>(page);
    if (auto reveal = clip->fishRaraClip("reveal"))
        addStickerViews(*_picks, reveal, "pick");
    bind(clip, StickerAlbumPm::instance->updated());
    onClick("previousButton", {this, &StickerAlbumView::turnPage, -1});
    onClick("nextButton", {this, &StickerAlbumView::turnPage, 1});
    onClick("openPackButton", {this, &StickerAlbumView::openPack});
    onClick("continueButton", {this, &StickerAlbumView::revealNextPicks});
}

void StickerAlbumView::refresh()
{
    // Compares with `_known`, not `_album`. If the view was given a newer album, that one stays
    // until the model's own album changes, and then the model's wins.
    if (auto held = StickerAlbumPm::instance->getStickerAlbum(_album->id); held != _known)
        _album = _known = held;
    auto pages = presentIn(_album->pages);
    int count = int(pages.size()), packs = unopenedPacks(*_album);
    // turnPage() doesn't check the range, and a new album can have fewer pages. The inner max
    // keeps the upper bound at 0 for an album without pages, because std::clamp needs bounds in
    // order.
    _pageIndex = std::clamp(_pageIndex, 0, std::max(count - 1, 0));
    if (_page)
        _page->showPage(count ? pages[size_t(_pageIndex)] : nullptr);
    write("albumNameLabel", _album->name);
    // Counts from 1 for the player: index 2 of 5 pages gives "3 / 5". Without pages, the minimum
    // gives "0 / 0".
    write("pageLabel", Text::of(std::min(_pageIndex + 1, count)) + " / " + count);
    enable("previousButton", _pageIndex > 0);
    enable("nextButton", _pageIndex + 1 < count);
    fill("progressBar", _album->completePercentage() / 100.);
    write("progressLabel", _album->completePercentage());
    write("prizeLabel", _album->prizeCoins());
    write("newsLabel", news());
    countDownTo(_album->endTime);
    write("packsLabel", packs);
    enable("openPackButton", packs > 0 && !_isOpening && !_revealed && !isOver(*_album));
    show("reveal", bool(_revealed));
}

Text StickerAlbumView::news() const
{
    if (auto promotion = _album->promotion; promotion && promotion->endTime > GameClock::instance->nowTime())
        return promotion->description;
    // Takes the first match, so the rewards have to be in ascending order. With 3 packs opened and
    // rewards at 3, 5 and 10, the one at 5 is next, and the text says "Open 2 more".
    auto next = firstIn(_album->packsOpenRewards, [&](auto& it) { return it.packsOpened > _album->packsOpenedSoFar; });
    return next ? Text("Open ") + (next->packsOpened - _album->packsOpenedSoFar) + " more for "
            + NumberFormatUtils::formatNumber(next->coins) + " coins"
                : "";
}

void StickerAlbumView::turnPage(int by)
{
    _pageIndex += by;
    refresh();
}

void StickerAlbumView::openPack()
{
    auto pack = firstIn(_album->stickerPacks, [](auto& each) { return each.quantity > 0; });
    // The pack is tested first, so the flag isn't set if there is nothing to open. A second click
    // during the call finds the flag set and returns.
    if (!pack || std::exchange(_isOpening, true))
        return;
    // Disables the button before the call is sent.
    refresh();
    auto request = make<GenericData>()->add("stickerAlbumId", _album->id)->add("stickerPackId", pack->id);
    auto call =
        make<OrvixRPC>("stickerAlbumFacade", "openPack", request, AnyFunction(this, &StickerAlbumView::onPackOpened));
    // Without this, a failed call would leave the button disabled for as long as the view exists.
    alsoOnFailure(call, {this, [this] { _isOpening = false, refresh(); }})->call();
}

// Updates the models at once, because the player can close the album at any time.
void StickerAlbumView::onPackOpened(Ref<StickerPackOpenResponse> response)
{
    _isOpening = false;
    if (response->winAmount > 0)
        CoinLedger::credit(response->winAmount, response);
    StickerAlbumPm::instance->updateAlbum(response->stickerAlbum);
    showOpenResponse(this, response, {this, [this, response] {
                                          // Runs after the reveal, so the win popup doesn't cover
                                          // stickers that the player hasn't seen yet.
                                          if (!response->albumCompleted || !_album->winPopupPakUrl)
                                              return;
                                          make<CustomizedPopup>(
                                              _album->winPopupPakUrl, "com.orvanta.stickerAlbum.WinPopup")
                                              ->numericLabel("winAmountLabel", response->winAmount)
                                              ->closeButton("okButton")
                                              ->show();
                                      }});
}

void StickerAlbumView::showOpenResponse(
    Ref<StickerAlbumView> view, Ref<StickerPackOpenResponse> response, Function<void()> callback)
{
    if (!view || !response)
        return callback ? callback() : void();
    view->_revealed = response;
    view->_picksShown = 0;
    // The new callback must be stored before revealNextPicks(), which calls it at once if there is
    // nothing to show. The callback of an interrupted reveal runs last, when the new state is
    // complete.
    auto interrupted = std::exchange(view->_onRevealed, callback);
    view->revealNextPicks();
    if (interrupted)
        interrupted();
}

void StickerAlbumView::revealNextPicks()
{
    if (!_revealed)
        return;
    auto picks = presentIn(_revealed->picks);
    // Also ends if the art has no places for picks or no button to go on with. With 3 places and 5
    // picks, the first call shows picks 0 to 2, the second shows 3 and 4 and hides the last place,
    // and the third ends the reveal.
    if (_picksShown >= int(picks.size()) || _picks->isEmpty() || !part("continueButton")) {
        _revealed = nullptr;
        refresh();
        // The member is emptied before the call, so the callback can start another reveal without
        // being taken for an interrupted one.
        if (auto callback = std::exchange(_onRevealed, nullptr))
            callback();
        return;
    }
    for (int place = 0; place < _picks->size(); ++place, ++_picksShown) {
        auto pick = _picksShown < int(picks.size()) ? picks[size_t(_picksShown)] : nullptr;
        _picks[place]->showSticker(_album, pick ? pick->stickerName : nullptr, true);
        show(Text("pick") + place + ".newMark", pick && pick->isNew);
    }
    show("reveal.win", _revealed->winAmount > 0);
    write("reveal.winLabel", _revealed->winAmount);
    // Makes "reveal" visible before its animation starts.
    refresh();
    part("reveal")->gotoAndPlayIfExists("#Show");
}

// ---- The button ----

StickerAlbumButton::StickerAlbumButton(Ref<RaraClip> clip)
{
    bind(clip, StickerAlbumPm::instance->updated());
    // The album is looked up at the click, so the popup gets the one that the model has then.
    onClick("button", {this, [this] { StickerAlbumView::showInPopup(albumOf(view())); }});
}

void StickerAlbumButton::refresh()
{
    auto album = albumOf(view());
    view()->setVisible(album && !isOver(*album));
    if (!album)
        return;
    write("progressLabel", album->completePercentage());
    show("packs", unopenedPacks(*album) > 0);
    write("packsLabel", unopenedPacks(*album));
    countDownTo(album->endTime);
}
