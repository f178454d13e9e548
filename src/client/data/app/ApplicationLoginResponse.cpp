/*
 * Reads the login response, with a launch value taking precedence for the asset address, and looks
 * up its properties.
 */
#include "data/app/ApplicationLoginResponse.h"

#include "common/utils/HostVarsManager.h"

Ref<OrvixRPCObject> ApplicationLoginResponse::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // Comes after the base class's read, which could otherwise overwrite the launch value.
    if (Text address = HostVarsManager::getString("applicationVersionedAssetsBaseUrl"))
        applicationVersionedAssetsBaseUrl = address;
    return this;
}

Text ApplicationLoginResponse::getProperty(Text key, Text defaultValue) const
{
    Text value = properties ? properties->get(key) : nullptr;
    return value ? value : defaultValue;
}
