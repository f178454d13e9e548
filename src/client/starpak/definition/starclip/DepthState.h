#pragma once

#include "starpak/definition/starclip/RaraClipControlTags.h"

// An object in one frame of a clip, with its position and look.
class DepthState : public Object {
    CLASS()
public:
    int depth = 0;
    // The item of the package that the object shows, such as a picture. Null if the package doesn't have it.
    Ref<IRaraPakMediaDefinition> objectDefinition;
    Text instanceName;
    // Identifies the object in all frames that show it. No other object of any clip has the same id.
    int instanceId = 0;
    // The key for the translation of a text field.
    Text localizationKey;
    Ref<List<Ref<RaraPakFilter>>> filters;
    Matrix matrix;
    // The frame in which the matrix was last changed.
    int lastUpdateFrameMatrix = 0;
    Text blendMode = "auto";
    // If this object is a mask, it covers all objects above it up to this depth. Otherwise -1.
    int clipDepth = -1;
    double alpha = 1;

    void initByCreatingPlaceObject(RaraClipPlaceObject& place, int frame);
    void updateByPlaceObject(RaraClipPlaceObject& place, int frame);
    Ref<DepthState> clone() const;

private:
    static inline int _lastInstanceId = 0;
};
