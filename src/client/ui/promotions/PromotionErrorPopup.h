#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class PromotionData;

// Tells why a promotion code gives nothing: the "reason" of its art has a frame for each status.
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
