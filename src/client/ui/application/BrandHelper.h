#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class StageOrientation;

// Finds the file of an asset that fits this edition, platform and orientation. Paths are written as templates:
// "gpu/${brand_or_core}/application/vip-popup-${landscape_or_portrait}.starpak".
class BrandHelper : public Object {
    CLASS()
public:
    // Returns the path of the file for a template such as "gpu/${brand_or_core}/lobby.starpak". Replaces
    // "${landscape_or_portrait}", "${web_if_exists}" and "${brand_or_core}", in this order.
    static Text replaceVelocityStringsInUrl(Text url);
    static Text replaceUrlBrandOrCore(Text url);
    // Returns whether the server has the file, either for this edition or for all editions.
    static bool hasBrandOrCoreFileVersion(Text url);
    // Returns the orientation for which this device's version of the asset was designed.
    static Ref<StageOrientation> getAssetDefaultDesignOrientation(Text url);

    // Returns the clip's property for this edition and platform ("OffsetX_Orvanta_IOS"). If there is none, tries the
    // property for the edition, then the one for the platform, then the one for all.
    static Value getClientProperty(Ref<RaraClip> raraClip, Text key, Value defaultValue = nullptr);

    // Return whether this edition is one of the three that share the same design of the top bar and of the lobby's
    // control panel. Both functions return the same.
    PROPERTY static bool zephrineOrWinHarvaleTopBar() { return hasSharedDesign(); }
    PROPERTY static bool zephrineOrWinHarvaleLobbyControlPanel() { return hasSharedDesign(); }

private:
    static bool hasSharedDesign();
};
