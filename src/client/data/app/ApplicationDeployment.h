#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A published set of asset files. Each run of the application uses one.
class ApplicationDeployment : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text id;
    RECEIVED Text name;
    RECEIVED bool publicRelease = false;
    // The address from which the client downloads the list of files.
    RECEIVED Text assetsVersionsUrl;

    // Reads the list of files: {"files": [{"path": "gpu/core/lobby.starpak", "crc": 987}]}
    void parse(Ref<JSONObject> json);
    // Returns the CRC-32 of a file, or -1 if the deployment doesn't contain it or its list has not been read yet.
    double getVersion(Text path) const;
    PROPERTY Ref<Map<Text, double>> assetsVersions() const { return _assetsVersions; }

private:
    Ref<Map<Text, double>> _assetsVersions;
};
