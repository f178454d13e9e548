#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The set of asset files that this run of the program works with.
class ApplicationDeployment : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id;
    RECEIVED Text name;
    RECEIVED bool publicRelease = false;
    // Where the list of its files is.
    RECEIVED Text assetsVersionsUrl;

    // Takes that list: {"files": [{"path": "gpu/core/lobby.starpak", "crc": 987}]}
    void parse(Ref<JSONObject> json);
    // The CRC-32 of the file at exactly that path; -1 when it is none of the deployment's, or before the list came.
    double getVersion(Text path) const;
    PROPERTY Ref<Map<Text, double>> assetsVersions() const { return _assetsVersions; }

private:
    Ref<Map<Text, double>> _assetsVersions;
};
