#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

class TextureAtlasDefinition;

// An atlas that is on the GPU only while a clip needs it. All clips of the definition share it.
class ManagedAtlas : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text atlasName = "";
    // The frame after which it is released; -1 for none.
    int disposeFrameNumber = -1;
    bool disposeOffStage = false;
    // Null when the package has none of that name; then nothing is brought or released.
    Ref<TextureAtlasDefinition> textureAtlasDefinition;

    void uploadTexturesIfNeeded(int frame);
    void disposeTexturesIfNeeded(int frame);
    void disposeAtlas();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
