#pragma once

#include "common/persistent/HostCookieManager.h"
#include "common/utils/CollectionUtils.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class AssetPatchFile : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text path;
    RECEIVED double crc32 = 0;

    // Without the folders.
    PROPERTY Text fileName() const { return path.substring(path.lastIndexOf("/") + 1); }
};

// Asset files that the server offers to testers, in place of those of the deployment.
class AssetPatch : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id, description, author;
    RECEIVED double dateUpdated = 0;
    RECEIVED Ref<List<Ref<AssetPatchFile>>> files;

    // Those that are chosen on this device. Without any, there is one empty id.
    static Ref<List<Text>> readSelectedPatchIds()
    {
        return make<List<Text>>(HostCookieManager::getAppCookie()->read(kStoreKey, "").toText().split(","));
    }
    static void saveSelectedPatchIds(Ref<List<Text>> idList)
    {
        HostCookieManager::getAppCookie()->write(kStoreKey, CollectionUtils::join(idList, ","));
    }

private:
    static constexpr const char* kStoreKey = "AssetPatch_Items";
};
