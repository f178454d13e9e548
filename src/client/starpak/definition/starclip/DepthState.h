#pragma once

#include "starpak/definition/starclip/RaraClipControlTags.h"

// A placed object as one frame of a clip shows it.
class DepthState : public Object {
    CLASS()
public:
    int depth = 0;
    // Null when the package has no such object.
    Ref<IRaraPakMediaDefinition> objectDefinition;
    Text instanceName;
    // The same in all frames that show the object, and unlike that of any other object of any clip.
    int instanceId = 0;
    // Of a text field.
    Text localizationKey;
    Ref<List<Ref<RaraPakFilter>>> filters;
    Matrix matrix;
    // The frame in which the matrix was last set.
    int lastUpdateFrameMatrix = 0;
    Text blendMode = "auto";
    // -1; or the object masks those above it up to this depth.
    int clipDepth = -1;
    double alpha = 1;

    void initByCreatingPlaceObject(RaraClipPlaceObject& place, int frame);
    void updateByPlaceObject(RaraClipPlaceObject& place, int frame);
    Ref<DepthState> clone() const;

private:
    static inline int _lastInstanceId = 0;
};
