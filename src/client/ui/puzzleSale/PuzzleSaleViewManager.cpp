/*
 * Counts the pieces of a puzzle sale that the player has bought, and shows the progress on a
 * button in the feature bar. A successful payment reaches the sale, which stores the offer and
 * dispatches pieceBought. The button then redraws itself and, after the last piece, dispatches the
 * signal of the room's manager. The manager finds the sale in the login response in iocInit(),
 * which must run before its other steps, and creates the button when the main clip is processed.
 */
#include "ui/puzzleSale/PuzzleSaleViewManager.h"

#include "GameClock.h"
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/utils/DestroyUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/featurebar/FeatureBar.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/featurebar/FeatureBarEntry2.h"
#include "ui/featurebar/FeatureSign.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/slot/SlotMainStage.h"
#include "v00/ui/slot/SlotRoomSignals.h"

void PuzzleSale::install()
{
    GameSignals::instance->applicationLoginResponseArrived->add([](Ref<ApplicationLoginResponse> login) {
        if (auto sale = login->getAppendixValue("puzzleSale").as<PuzzleSale>())
            GameSignals::instance->paymentSuccess->add(sale, &PuzzleSale::onPaymentSuccess);
    });
}

// Returns an empty list if the popup, its segmentation or the offers are missing, so callers need
// no null check. Such a sale counts as completed, because 0 >= 0, and its button never appears.
Ref<List<double>> PuzzleSale::pieceOfferIds() const
{
    auto sold = dynamicAsset ? dynamicAsset->matchingSegmentation : nullptr;
    return sold && sold->productOfferIds ? sold->productOfferIds : make<List<double>>();
}

int PuzzleSale::piecesOwned() const
{
    auto pieces = pieceOfferIds();
    // Counts the pieces, not the bought offers, so an offer outside the puzzle adds nothing. With
    // the pieces 11, 12, 13 and the bought offers 12 and 99, the result is 1.
    return int(std::ranges::count_if(pieces->items(), [this](double id) { return boughtOfferIds->contains(id); }));
}

void PuzzleSale::onPaymentSuccess(Ref<PaymentSuccessMessage> message)
{
    double offer = message->productOfferId;
    // Payments for other offers arrive here too. A repeated message for the same piece is also
    // ignored, so pieceBought is dispatched once for each piece.
    if (!pieceOfferIds()->contains(offer) || boughtOfferIds->contains(offer))
        return;
    // The offer must be stored before the dispatch, because the listeners count the pieces again.
    boughtOfferIds->push(offer);
    pieceBought->dispatch();
}

// ---- The button in the feature bar ----

bool PuzzleSaleIndicatorView::isOn() const
{
    // An end time of 0 or less means that the sale has no end. Otherwise it is over from the exact
    // moment of endTime.
    return !_sale->isCompleted() && (_sale->endTime <= 0 || GameClock::instance->nowTime() < _sale->endTime);
}

void PuzzleSaleIndicatorView::init()
{
    if (!isOn())
        return;
    _sale->pieceBought->add(this, &PuzzleSaleIndicatorView::onPieceBought);
    _loading = load(_sale->roomPakUrl, {this, &PuzzleSaleIndicatorView::putUp});
}

void PuzzleSaleIndicatorView::putUp()
{
    bind(createClip(_sale->roomPakUrl, "com.orvanta.puzzleSale.Indicator"));
    onClick("button", {this, &PuzzleSaleIndicatorView::openPopup});
    auto corner = _sale->roomFeatureBarLocation;
    _sign = make<FeatureSign>(make<FeatureBarEntry2>(
        corner ? corner : FeatureBarLocation::TOP_RIGHT, ApplicationGameViewContext::Room, 0, view(), "PuzzleSale"));
}

void PuzzleSaleIndicatorView::refresh()
{
    write("piecesLabel", Text::of(_sale->piecesOwned()) + " / " + _sale->pieceOfferIds()->size());
    countDownTo(_sale->endTime);
    // Takes the button out of the feature bar at the first refresh after the last piece was bought
    // or the time ran out.
    if (!isOn())
        _sign = DestroyUtils::destroy(_sign);
}

void PuzzleSaleIndicatorView::openPopup()
{
    if (BaseMessagePopup::hasOpenModalWindow())
        return;
    auto popup = make<DynamicAssetPopup>(_sale->dynamicAsset);
    // The popup's clip is filled when the popup reports that it is initialized. The callback holds
    // its own reference to the sale, so it doesn't depend on this view.
    popup->getInitSignal()->addOnce(popup, [popup, sale = _sale] {
        auto clip = popup->getPopupRaraClip();
        ContainerUtils::updateSmartTextFieldWithSingleParam(clip, "prizeLabel", sale->prize);
        // Pieces are numbered from 0 in the order of the offers. If only the second one is owned,
        // "piece1" is shown and "offer1" is hidden, while the other offers stay as they are.
        for (int piece = 0; double id : sale->pieceOfferIds()) {
            bool isOwned = sale->boughtOfferIds->contains(id);
            ContainerUtils::setVisible(clip, Text("piece") + piece, isOwned);
            if (isOwned)
                ContainerUtils::hideObject(clip, Text("offer") + piece);
            ++piece;
        }
    });
    popup->show();
}

void PuzzleSaleIndicatorView::onPieceBought()
{
    refresh();
    // Outside a slot room there is no manager, and the completion isn't announced.
    if (auto room = PuzzleSaleViewManager::instance; room && _sale->isCompleted())
        room->puzzleCompletedSignal()->dispatch();
}

void PuzzleSaleIndicatorView::destroy()
{
    _loading = DestroyUtils::destroy(_loading);
    _sign = DestroyUtils::destroy(_sign);
    ClipView::destroy();
}

// ---- The room ----

void PuzzleSaleViewManager::iocInit()
{
    instance = this;
    auto login = ApplicationPm::instance ? ApplicationPm::instance->applicationLoginResponse() : nullptr;
    _puzzleSale = login ? login->getAppendixValue("puzzleSale").as<PuzzleSale>() : nullptr;
    if (!_puzzleSale)
        return;
    SlotRoomSignals::instance->addRoomFeatures()->addOnce(this, &PuzzleSaleViewManager::addRoomFeatures);
    SlotMainStage::instance->processMainRaraClip()->addOnce(this, &PuzzleSaleViewManager::processClip);
}

void PuzzleSaleViewManager::iocDestroy()
{
    // Another manager may have become the shared instance by now, and it must not be cleared.
    if (instance == this)
        instance = nullptr;
    _indicator = DestroyUtils::destroy(_indicator);
    _puzzleCompletedSignal->removeAll();
}

void PuzzleSaleViewManager::addRoomFeatures(Ref<RemoteAssets> assets)
{
    // With lazy loading, the package is left out of the room's assets, and the button loads it by
    // itself in init().
    if (_puzzleSale->roomPakUrl && !_puzzleSale->roomPakLazyLoading)
        assets->push(make<PakRemoteAsset>(_puzzleSale->roomPakUrl)->asOptional());
}

void PuzzleSaleViewManager::processClip(Ref<RaraClip>)
{
    if (!_puzzleSale)
        return;
    _indicator = make<PuzzleSaleIndicatorView>(_puzzleSale);
    turn([&] { _indicator->init(); });
}
