/*
 * Opens a popup from the inbox's package and deals the picks of an opened sticker pack onto its
 * card clips in order.
 */
#include "ui/inbox/LuckyCardsGiftPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "ui/inbox/PlayerInboxPopup.h"

LuckyCardsGiftPopup::LuckyCardsGiftPopup(Ref<StickerPackOpenResponse> response) : _response(response)
{
    _closePopupOnBackButton = true;
}

void LuckyCardsGiftPopup::showImpl()
{
    initOnRaraPakInGpu(PlayerInboxPopup::getPakUrl(), {this, &LuckyCardsGiftPopup::init});
}

void LuckyCardsGiftPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.inbox.LuckyCardsGiftPopup");
    popup->fishSmartButton("okButton", {this, [this] { closePopup(); }});
    auto picks = presentIn(_response->picks);
    size_t next = 0;
    for (auto card : popup->fishClipsByIndex("card")) {
        // With 3 picks and 5 cards, the last 2 cards are hidden. Picks beyond the number of cards
        // aren't shown.
        card->setVisible(next < picks.size());
        if (!card->visible())
            continue;
        auto& pick = picks[next++];
        auto sticker = _response->stickerAlbum ? _response->stickerAlbum->getSticker(pick->stickerName) : nullptr;
        // Without an album, a sticker or a title, the label falls back to the sticker's name from
        // the response.
        ContainerUtils::updateSmartTextField(
            card, "nameLabel", sticker && sticker->title ? sticker->title : pick->stickerName);
        ContainerUtils::setVisible(card, "newMark", pick->isNew);
    }
}
