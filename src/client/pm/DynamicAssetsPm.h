#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"

class ApplicationLoginResponseMessage;
class ApplicationPopupDynamicAsset;
class ApplicationPopupEvent;
class DynamicAssetPopup;
class FeaturedBannerDynamicAsset;
class LobbyType;

// The content that the server schedules: banners, popups, buttons, decorations. What matters most comes first, and
// what is not found is null.
class DynamicAssetsPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<DynamicAssetsPm> instance;

    // ---- As far as it suits the way the device is held ----
    // Of the type, or all.
    virtual Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType> type = nullptr);
    virtual Ref<DynamicAsset> getDynamicAsset(Ref<DynamicAssetType> type);
    bool hasDynamicAsset(Ref<DynamicAssetType> type) { return bool(getDynamicAsset(type)); }
    Ref<List<Ref<FeaturedBannerDynamicAsset>>> getFeaturedBanners(Ref<LobbyType> lobbyType);
    Ref<List<Ref<ApplicationPopupDynamicAsset>>> getApplicationPopups(Ref<ApplicationPopupEvent> event);
    Ref<DynamicAssetPopup> showDynamicAssetPopupIfExists(Ref<DynamicAssetType> type);

    // ---- Whether it suits or not ----
    Ref<DynamicAsset> getDynamicAssetById(double assetId) const;
    Ref<DynamicAsset> getDynamicAssetByProgramName(Text programName) const;

    // They take the place of all that are of their types.
    void updateNewSegmented(Ref<List<Ref<DynamicAsset>>> newAssets);
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();

    Ref<List<Ref<DynamicAsset>>> _dynamicAssets = make<List<Ref<DynamicAsset>>>();
};
