/*
 * Keeps what a clip shows at one depth while its place objects are applied frame by frame. The
 * first place object creates the state and replaces unset values with defaults, later ones change
 * only what they set, and clone() copies the result.
 */
#include "starpak/definition/starclip/DepthState.h"

void DepthState::initByCreatingPlaceObject(RaraClipPlaceObject& place, int frame)
{
    depth = place.depth;
    objectDefinition = place.objectDefinition;
    instanceName = place.instanceName;
    instanceId = ++_lastInstanceId;
    localizationKey = place.localizationKey;
    filters = place.filters;
    matrix = place.matrix.value_or(Matrix());
    lastUpdateFrameMatrix = frame;
    blendMode = place.blendMode.isNull() ? "auto" : place.blendMode;
    clipDepth = place.clipDepth;
    // An alpha of -1 means that none was given, so the object starts opaque.
    alpha = place.alpha == -1 ? 1 : place.alpha;
}

// The instance id, name, localization key and filters stay as they were created. A place object
// with only an alpha of 0.5 also leaves the matrix and its frame number alone.
void DepthState::updateByPlaceObject(RaraClipPlaceObject& place, int frame)
{
    if (place.objectDefinitionId != -1)
        objectDefinition = place.objectDefinition;
    if (place.matrix) {
        matrix = *place.matrix;
        lastUpdateFrameMatrix = frame;
    }
    if (!place.blendMode.isNull())
        blendMode = place.blendMode;
    if (place.clipDepth != -1)
        clipDepth = place.clipDepth;
    if (place.alpha != -1)
        alpha = place.alpha;
}

Ref<DepthState> DepthState::clone() const
{
    auto clone = make<DepthState>();
    clone->depth = depth;
    clone->objectDefinition = objectDefinition;
    clone->instanceName = instanceName;
    // The copy keeps the id instead of taking a new one, so it still stands for the same instance.
    clone->instanceId = instanceId;
    clone->localizationKey = localizationKey;
    clone->filters = filters;
    clone->matrix = matrix;
    clone->lastUpdateFrameMatrix = lastUpdateFrameMatrix;
    clone->blendMode = blendMode;
    clone->clipDepth = clipDepth;
    clone->alpha = alpha;
    return clone;
}
