#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

class TextureAtlasDefinition;

// An atlas that is on the GPU only while a clip needs it. All clips of the definition share it.
class ManagedAtlas : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text atlasName = "";
    // The atlas is released when the clip shows this frame. -1 stands for none.
    int disposeFrameNumber = -1;
    bool disposeOffStage = false;
    // Null if the package has no atlas with this name. Then nothing is uploaded or released.
    Ref<TextureAtlasDefinition> textureAtlasDefinition;

    void uploadTexturesIfNeeded(int frame);
    void disposeTexturesIfNeeded(int frame);
    void disposeAtlas();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
