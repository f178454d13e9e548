#pragma once

#include "common/persistent/HostCookieManager.h"
#include "common/utils/CollectionUtils.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class AssetPatchFile : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text path;
    RECEIVED double crc32 = 0;

    // The last part of the path.
    PROPERTY Text fileName() const { return path.substring(path.lastIndexOf("/") + 1); }
};

// A set of asset files that testers can use instead of the published ones.
class AssetPatch : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id, description, author;
    RECEIVED double dateUpdated = 0;
    RECEIVED Ref<List<Ref<AssetPatchFile>>> files;

    // Returns the ids of the patches that a tester has chosen on this device. If there are none, the list contains one
    // empty id.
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
