#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"

class ApplicationLoginResponseMessage;
class ApplicationPopupDynamicAsset;
class ApplicationPopupEvent;
class DynamicAssetPopup;
class FeaturedBannerDynamicAsset;
class LobbyType;

// The content that the server has scheduled: banners, popups, buttons and decorations, with the highest priority first.
// Functions that look for one item return null if there is none.
class DynamicAssetsPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<DynamicAssetsPm> instance;

    // ---- Only content that suits the current orientation of the device ----
    // Returns the content of this type, or all content if the type is null.
    virtual Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType> type = nullptr);
    virtual Ref<DynamicAsset> getDynamicAsset(Ref<DynamicAssetType> type);
    bool hasDynamicAsset(Ref<DynamicAssetType> type) { return bool(getDynamicAsset(type)); }
    Ref<List<Ref<FeaturedBannerDynamicAsset>>> getFeaturedBanners(Ref<LobbyType> lobbyType);
    Ref<List<Ref<ApplicationPopupDynamicAsset>>> getApplicationPopups(Ref<ApplicationPopupEvent> event);
    Ref<DynamicAssetPopup> showDynamicAssetPopupIfExists(Ref<DynamicAssetType> type);

    // ---- Also content that doesn't suit the orientation ----
    Ref<DynamicAsset> getDynamicAssetById(double assetId) const;
    Ref<DynamicAsset> getDynamicAssetByProgramName(Text programName) const;

    // Replaces all content of the types that are in the new list.
    void updateNewSegmented(Ref<List<Ref<DynamicAsset>>> newAssets);
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<DynamicAsset>>> _dynamicAssets = make<List<Ref<DynamicAsset>>>();
};
