#pragma once

#include "runtime/Runtime.h"

// Which part of the program places a piece of scheduled content.
class DynamicAssetType : public Enum {
    CLASS()
public:
    static Constant<DynamicAssetType> ApplicationLoader, ShopButton, ApplicationPopup, ShopPopup,
        AppLoginDynamicContent, ApplicationDynamicAsset, XpPromotion;
};
