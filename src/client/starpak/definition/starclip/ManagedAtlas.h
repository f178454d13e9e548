#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

class TextureAtlasDefinition;

// A texture atlas that is on the GPU only while a clip needs it. All clips with the same definition share it.
class ManagedAtlas : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text atlasName = "";
    // The frame at which the clip releases the atlas; -1 if there is none.
    int disposeFrameNumber = -1;
    bool disposeOffStage = false;
    // The atlas itself. Null if the package has none with this name. Then nothing is uploaded or released.
    Ref<TextureAtlasDefinition> textureAtlasDefinition;

    void uploadTexturesIfNeeded(int frame);
    void disposeTexturesIfNeeded(int frame);
    void disposeAtlas();

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
