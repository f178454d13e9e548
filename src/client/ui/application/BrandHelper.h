#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class StageOrientation;

// Which of an asset's files the deployment has for this edition, platform and orientation. Paths are written as
// templates: "gpu/${brand_or_core}/application/vip-popup-${landscape_or_portrait}.starpak".
class BrandHelper : public Object {
    CLASS()
public:
    // Fills the first "${landscape_or_portrait}", "${web_if_exists}" and "${brand_or_core}", in this order.
    static Text replaceVelocityStringsInUrl(Text url);
    static Text replaceUrlBrandOrCore(Text url);
    // Of the edition or for all.
    static bool hasBrandOrCoreFileVersion(Text url);
    // In which orientation the art was made that this device gets.
    static Ref<StageOrientation> getAssetDefaultDesignOrientation(Text url);

    // The clip's property for this edition and platform ("OffsetX_Orvanta_IOS"), for the edition, for the platform, or
    // for all.
    static Value getClientProperty(Ref<RaraClip> raraClip, Text key, Value defaultValue = nullptr);

    // Whether the edition has the design that three of them share.
    PROPERTY static bool zephrineOrWinHarvaleTopBar() { return hasSharedDesign(); }
    PROPERTY static bool zephrineOrWinHarvaleLobbyControlPanel() { return hasSharedDesign(); }

private:
    static bool hasSharedDesign();
};
