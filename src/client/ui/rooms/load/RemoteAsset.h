#pragma once

#include "common/gui/Destroyable.h"

// A file that a room asks for.
class RemoteAsset : public Object, public virtual Destroyable {
    CLASS()
public:
    // Only its subclasses can be made: they pass a token.
    RemoteAsset(Text url, Value subclassToken, Value extraData = nullptr);

    void onAssetLoaded();
    void onAssetFailed();
    void destroy() override;
    Text toString() const override { return "RemoteAsset{_url=" + url + "}"; }

    Text url;
    Ref<Signal<>> assetLoaded = make<Signal<>>(), assetFailed = make<Signal<>>();
    // For who asked.
    Value extraData;
};

// Shared: features append theirs to the list that they are shown.
using RemoteAssets = List<Ref<RemoteAsset>>;
