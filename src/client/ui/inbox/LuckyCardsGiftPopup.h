#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class StickerPackOpenResponse;

// Shows the sticker cards of a friend's gift in the clips "card0", "card1" and so on, each with "nameLabel" and a
// "newMark". The art is in the inbox's package.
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
