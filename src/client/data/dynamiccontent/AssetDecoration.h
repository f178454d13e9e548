#pragma once

#include "runtime/Runtime.h"

class DynamicAsset;
class DynamicAssetDecorator;
class PurchaseSession;
class RaraClip;

// Functions for dynamic assets and their popups. They need a DynamicAssetDecorator, but must not include it because it
// belongs to a higher layer. DynamicAssetDecorator.cpp implements them.

// Creates a DynamicAssetDecorator, which sets up the buttons, labels and other parts of the asset's clip, and returns
// it.
Ref<DynamicAssetDecorator> decorateClip(Ref<DynamicAsset> asset, Ref<RaraClip> clip);
// Sets up the clip like decorateClip(), but lets scripts replace DynamicAssetDecorator::decorateDynamicAssetRaraClip.
void decorateAssetView(Ref<DynamicAsset> asset, Ref<RaraClip> clip);
// Shows these offers in the parts of the clip whose names begin with the prefix.
void decorateOffers(Ref<DynamicAssetDecorator> decorator, Ref<List<double>> productOfferIds, Text prefix);
// Applies hints such as "Tab=coins", which opens that tab, to a clip that already has a decorator. Returns the
// decorator.
Ref<DynamicAssetDecorator> decoratorOf(Ref<RaraClip> clip, Text hints);
Ref<PurchaseSession> purchaseSessionOf(Ref<DynamicAssetDecorator> decorator);
