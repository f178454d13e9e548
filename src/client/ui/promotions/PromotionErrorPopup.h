#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class PromotionData;

// Tells the player why a promotion code gives nothing. The child "reason" has a label for each status.
class PromotionErrorPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit PromotionErrorPopup(Ref<PromotionData> promotion);

protected:
    void showImpl() override;

private:
    void init();

    const Ref<PromotionData> _promotion;
};
