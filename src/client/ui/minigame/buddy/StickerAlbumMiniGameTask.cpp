/*
 * Shows an award of sticker packs and hands the album to StickerAlbumPm when the prize is granted.
 * The data must be set first, because the package list, the view and the grant all read it. After
 * the introduction the game takes one of three routes: packs that fly away, a response that is
 * opened inside the album view, or a wait for a button. The flying route reports completion before
 * it grants, so destroy() makes up for a flight that is cut short. Glass is up from the start of a
 * game with flying packs until their flight begins.
 */
#include "ui/minigame/buddy/StickerAlbumMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/FlyingClipTask.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/ModulesGuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/MiniGameData.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/StickerAlbumPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "ui/stickerAlbum/StickerAlbumView.h"

void StickerAlbumMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<StickerPackMiniGameData>(data); }
Ref<MiniGameData> StickerAlbumMiniGameTask::gameData() { return _data; }

Ref<List<Text>> StickerAlbumMiniGameTask::getPakUrls()
{
    auto urls = _data->pakUrls();
    urls->append(*findAdditionalPakUrls());
    return urls;
}

Ref<List<Text>> StickerAlbumMiniGameTask::findAdditionalPakUrls() const
{
    auto urls = make<List<Text>>();
    // Without drawn stickers or an album there are no pages to look up, and getPakUrls() returns
    // just the data's own packages.
    if (!_data->openPacksResponse || !_data->stickerAlbum)
        return urls;
    for (auto pick : presentIn(_data->openPacksResponse->picks))
        if (auto page = _data->stickerAlbum->getPageBySticker(pick->stickerName))
            if (page->artPakUrl && page->artPakUrl.trim() && !urls->contains(page->artPakUrl))
                urls->push(page->artPakUrl);
    return urls;
}

void StickerAlbumMiniGameTask::initImpl()
{
    constexpr int kPauseAfterFlightMs = 3000;
    _mainView = createMiniGameView("com.orvanta.minigame.stickerAlbum.StickerAlbumAwardMiniGamePopup");
    if (!_mainView)
        return;
    auto album = _data->stickerAlbum;
    // This must be set before the view is dressed, because showPackArt() reads it. Without an
    // album it stays null and the art keeps its current frame.
    _pack = album ? album->getStickerPack(_data->stickerPackId) : nullptr;
    CustomizedView::create()
        ->processRaraClip("stickerPackArt", {this, &StickerAlbumMiniGameTask::showPackArt})
        ->numericLabel("quantityLabel", _data->quantity)
        ->processRaraClip(
            "stickerAlbumView", {this, [album](Ref<RaraClip> clip) { make<StickerAlbumView>(album)->init(clip); }})
        ->apply(_mainView);
    if (auto packs = _mainView->fishRaraClip("flyingPacks")) {
        Function<void(Ref<RaraClip>)> dress{
            this, [this](Ref<RaraClip> copy) { showPackArt(copy->fishRaraClip("packArt")); }};
        _flyingPacks = make<FlyingClipTask>(packs, _data->quantity, dress);
        // The packs rest for three seconds before the flight counts as complete, and completion is
        // what grants the prize in letPacksFly().
        _flyingPacks->preCompleteDelay = kPauseAfterFlightMs;
    }
}

void StickerAlbumMiniGameTask::showPackArt(Ref<RaraClip> art) const
{
    if (art && _pack)
        art->gotoAndStopIfExists("#Art_" + _pack->groupName);
}

void StickerAlbumMiniGameTask::startGameImpl()
{
    // The flag remembers that glass is up, so that either letPacksFly() or destroy() takes it
    // down, but not both.
    if ((_hasGlass = bool(_flyingPacks)))
        ModulesGuiUtils::addGlass();
    // A view that is already on the stage has had its event, so waiting for another would stall
    // the game.
    if (_mainView->stage())
        onAddedToStage();
    else
        _mainView->addEventListener("addedToStage", {this, &StickerAlbumMiniGameTask::onAddedToStage});
}

void StickerAlbumMiniGameTask::onAddedToStage()
{
    // Without this, adding the view to the stage again would replay the introduction.
    _mainView->removeEventListener("addedToStage", {this, &StickerAlbumMiniGameTask::onAddedToStage});
    play(_mainView, "#Introduction", {this, &StickerAlbumMiniGameTask::onIntroductionComplete});
}

void StickerAlbumMiniGameTask::onIntroductionComplete()
{
    // Flying packs take precedence, even if there is also a response to open.
    if (_flyingPacks)
        return letPacksFly();
    if (auto album = _mainView->fishRaraClip("stickerAlbumView"); album && _data->openPacksResponse) {
        auto end = [this] {
            // The prize comes before completion, since a listener to completion may end the game.
            grant();
            dispatchComplete();
        };
        return StickerAlbumView::showOpenResponse(
            GuiUtils::getViewManager(album).as<StickerAlbumView>(), _data->openPacksResponse, {this, end});
    }

    auto collect = _mainView->fishSmartButton("collectButton"), open = _mainView->fishSmartButton("openAlbumButton");
    if (collect)
        collect->clicked()->addOnce(this, &StickerAlbumMiniGameTask::leave, false);
    if (open)
        open->clicked()->addOnce(this, &StickerAlbumMiniGameTask::leave, true);
    // With neither button in the art the player would have no way out, so the game leaves by
    // itself.
    if (!collect && !open)
        leave(false);
}

void StickerAlbumMiniGameTask::letPacksFly()
{
    constexpr double kPauseBeforeClosingMs = 5000;
    // Cleared along with the glass so that destroy() doesn't remove it a second time.
    _hasGlass = false;
    ModulesGuiUtils::removeGlass();
    // Completion is dispatched below while the packs are still to fly. The hint has to be in place
    // by then to keep the popup open until closeHost() runs, five seconds after the flight
    // completes.
    _data->runtimeHints->put(CLOSE_POPUP_ON_COMPLETE, false);
    auto onArrived = [this] {
        grant();
        TimeoutHelper::invokeLater({this, &StickerAlbumMiniGameTask::closeHost}, kPauseBeforeClosingMs);
    };
    _flyingPacks->getCompleteSignal()->addOnce(this, onArrived);
    dispatchComplete();
    // A listener may have ended the game.
    if (_flyingPacks)
        _flyingPacks->execute();
}

void StickerAlbumMiniGameTask::leave(bool opensAlbum)
{
    // The first choice wins: a tap on the collect button followed by one on the album button still
    // leaves without opening the album.
    if (std::exchange(_isLeaving, true))
        return;
    _opensAlbum = opensAlbum;
    play(_mainView, "#Outroduction", {this, &StickerAlbumMiniGameTask::onOutroductionComplete});
}

void StickerAlbumMiniGameTask::onOutroductionComplete()
{
    if (notifyAspect<"StickerAlbumMiniGameTask.onOutroductionComplete.before">(this))
        return;
    if (_mainView->getClientProperty("update_model_by_event", false).toBoolean())
        _mainView->addEventListener("update_model", {this, &StickerAlbumMiniGameTask::updateModel});
    else
        grant();
    if (_opensAlbum && _data->stickerAlbum)
        if (auto album = StickerAlbumPm::instance->getStickerAlbum(_data->stickerAlbum->id))
            StickerAlbumView::showInPopup(album);
    dispatchComplete();
}

void StickerAlbumMiniGameTask::grantImpl() { updateModel(); }

void StickerAlbumMiniGameTask::updateModel()
{
    if (_data->stickerAlbum)
        StickerAlbumPm::instance->updateAlbum(_data->stickerAlbum);
}

void StickerAlbumMiniGameTask::destroy()
{
    // The glass is still up here only if the game ends before its packs take off.
    if (std::exchange(_hasGlass, false))
        ModulesGuiUtils::removeGlass();
    // The game completes before its packs arrive, so its host doesn't grant the prize.
    if (auto flight = std::exchange(_flyingPacks, nullptr)) {
        // The member is already null at this point, so letPacksFly() won't start the flight if a
        // listener to completion has destroyed the game.
        flight->cancel();
        // updateModel() uses the instance unchecked, so there is no grant once it is gone.
        if (StickerAlbumPm::instance)
            grant();
    }
}
