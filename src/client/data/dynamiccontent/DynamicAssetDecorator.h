#pragma once

#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "starpak/ui/RaraClip.h"

// Gives the clip of scheduled content its behaviour: offers, buttons, tabs, timers.
class DynamicAssetDecorator : public Object {
    CLASS()
public:
    // The one that is kept on the clip.
    static Ref<DynamicAssetDecorator> fromClip(Ref<RaraClip> clip)
    {
        return clip->getClientProperty("$DynamicAssetDecorator").as<DynamicAssetDecorator>();
    }
    // "Tab=coins" opens that tab.
    void processHints(Text) {}
    // To which the clip belongs.
    PROPERTY Ref<DynamicAsset> dynamicAsset() const { return nullptr; }
    PROPERTY Ref<PurchaseSession> purchaseSession() const { return _purchaseSession; }

private:
    Ref<PurchaseSession> _purchaseSession = make<PurchaseSession>();
};
