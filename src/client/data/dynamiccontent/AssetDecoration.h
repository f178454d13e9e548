#pragma once

#include "runtime/Runtime.h"

class DynamicAsset;
class DynamicAssetDecorator;
class PurchaseSession;
class RaraClip;

// Scheduled content and its popups call these functions to use a DynamicAssetDecorator, which belongs to a higher
// layer. They are implemented in DynamicAssetDecorator.cpp.

// Makes a decorator for the clip, and decorates the clip.
Ref<DynamicAssetDecorator> decorateClip(Ref<DynamicAsset> asset, Ref<RaraClip> clip);
// The same, unless a script has replaced decorateDynamicAssetRaraClip().
void decorateAssetView(Ref<DynamicAsset> asset, Ref<RaraClip> clip);
// Shows these offers in the parts of the clip whose names begin with the prefix.
void decorateOffers(Ref<DynamicAssetDecorator> decorator, Ref<List<double>> productOfferIds, Text prefix);
// Returns the decorator of a clip that has been decorated, after applying the hints, such as "Tab=coins".
Ref<DynamicAssetDecorator> decoratorOf(Ref<RaraClip> clip, Text hints);
Ref<PurchaseSession> purchaseSessionOf(Ref<DynamicAssetDecorator> decorator);
