#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "starpak/ui/RaraClip.h"

// Gives the clip of scheduled content its behaviour.
// Not built yet: offers, buttons, tabs and timers.
class DynamicAssetDecorator : public Object {
    CLASS()
public:
    explicit DynamicAssetDecorator(Ref<DynamicAsset> dynamicAsset = nullptr, Ref<RaraClip> clip = nullptr)
        : _dynamicAsset(dynamicAsset), _clip(clip),
          _purchaseSession(dynamicAsset ? dynamicAsset->createPurchaseSession() : make<PurchaseSession>())
    {
    }

    void decorate() { _clip->putClientProperty(kKey, Ref(this)); }
    // The one that is kept on the clip.
    static Ref<DynamicAssetDecorator> fromClip(Ref<RaraClip> clip)
    {
        return clip->getClientProperty(kKey).as<DynamicAssetDecorator>();
    }
    // "Tab=coins" opens that tab.
    void processHints(Text) {}
    // To which the clip belongs.
    PROPERTY Ref<DynamicAsset> dynamicAsset() const { return _dynamicAsset; }
    PROPERTY Ref<PurchaseSession> purchaseSession() const { return _purchaseSession; }

private:
    static constexpr const char* kKey = "$DynamicAssetDecorator";

    Ref<DynamicAsset> _dynamicAsset;
    Ref<RaraClip> _clip;
    Ref<PurchaseSession> _purchaseSession;
};
