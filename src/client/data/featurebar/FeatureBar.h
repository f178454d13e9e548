#pragma once

#include "common/utils/ListSearch.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class FeatureBarEntryDynamicAsset;

// The corners of the screen in which features show their buttons. Artwork uses the same names, such as
// "featureBar_TOP_LEFT".
class FeatureBarLocation : public Enum {
    CLASS()
public:
    static Constant<FeatureBarLocation> TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT;

    static Ref<List<Ref<FeatureBarLocation>>> values() { return constantsOf<FeatureBarLocation>(); }
    // Returns the corner with this name, or null if there is none.
    static Ref<FeatureBarLocation> fromString(Text text)
    {
        return firstIn(values(), [&](const Enum& location) { return location.name() == text; });
    }
};

// The screens on which the button of a feature is visible.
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
