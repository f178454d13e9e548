#pragma once

#include "common/utils/ListSearch.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class FeatureBarEntryDynamicAsset;

// The corners in which running features show their signs. The art names them too: "featureBar_TOP_LEFT".
class FeatureBarLocation : public Enum {
    CLASS()
public:
    static Constant<FeatureBarLocation> TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT;

    static Ref<List<Ref<FeatureBarLocation>>> values() { return constantsOf<FeatureBarLocation>(); }
    // Null for any other text.
    static Ref<FeatureBarLocation> fromString(Text text)
    {
        return firstIn(values(), [&](const Enum& location) { return location.name() == text; });
    }
};

// On which screens such a sign shows.
class ApplicationGameViewContext : public Enum {
    CLASS()
public:
    static Constant<ApplicationGameViewContext> Lobby, Room, Both;
};

class FeatureBar : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<FeatureBarLocation> featureBarLocation;
    RECEIVED Ref<List<Ref<FeatureBarEntryDynamicAsset>>> entries;
};
