#pragma once

#include "common/gui/Destroyable.h"

// A file that a room needs.
class RemoteAsset : public Object, public virtual Destroyable {
    CLASS()
public:
    // Called by subclasses, which pass any value but null as `subclassToken`. A plain RemoteAsset can't be created.
    RemoteAsset(Text url, Value subclassToken, Value extraData = nullptr);

    void onAssetLoaded();
    void onAssetFailed();
    void destroy() override;
    Text toString() const override { return "RemoteAsset{_url=" + url + "}"; }

    Text url;
    // Whether the player can enter the room without this file.
    bool isOptional = false;
    Ref<Signal<>> assetLoaded = make<Signal<>>(), assetFailed = make<Signal<>>();
    // A value that the code which requested the asset can store here for its own use.
    Value extraData;
};

// A list of files that a room needs. Each feature of the room adds its own.
using RemoteAssets = List<Ref<RemoteAsset>>;
