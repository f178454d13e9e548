#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class StickerPackOpenResponse;

// Shows the cards of a friend's gift in "card0", "card1" ..., each with "nameLabel" and a "newMark". Its art is in the
// inbox's package.
class LuckyCardsGiftPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit LuckyCardsGiftPopup(Ref<StickerPackOpenResponse> response);

protected:
    void showImpl() override;

private:
    void init();

    const Ref<StickerPackOpenResponse> _response;
};
