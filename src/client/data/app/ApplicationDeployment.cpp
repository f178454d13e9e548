/*
 * Turns a deployment's file list into a map from path to checksum and answers lookups from it.
 */
#include "data/app/ApplicationDeployment.h"

#include "rpc/serialization/JSONObject.h"

void ApplicationDeployment::parse(Ref<JSONObject> json)
{
    auto versions = make<Map<Text, double>>();
    auto files = json->getArray("files");
    for (int i = 0; i < files->getLength(); ++i) {
        auto file = files->itemAt(i).to<Ref<JSONObject>>();
        versions->set(file->getString("path"), file->getNumber("crc"));
    }
    // Stored last, so an error while reading leaves the earlier map intact.
    _assetsVersions = versions;
}

double ApplicationDeployment::getVersion(Text path) const
{
    return _assetsVersions ? _assetsVersions->get(path, -1) : -1;
}
