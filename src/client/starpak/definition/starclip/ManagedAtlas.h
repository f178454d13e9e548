#pragma once

#include "starpak/definition/IRaraPakSerializationObject.h"

class DisplayObject;
class TextureAtlasDefinition;

// A texture atlas that is on the GPU only while clips need it.
class ManagedAtlas : public Object, public virtual IRaraPakSerializationObject {
    CLASS()
public:
    Text atlasName = "";
    // The frame at which the clip doesn't need the atlas any more; -1 if there is none.
    int disposeFrameNumber = -1;
    bool disposeOffStage = false;
    // The atlas itself. Null if the package has none with this name. Then nothing is uploaded or released.
    Ref<TextureAtlasDefinition> textureAtlasDefinition;

    // Uploads the atlas if the clip needs it for this frame. Must be called before the frame is shown.
    void uploadTexturesIfNeeded(Ref<DisplayObject> clip, int frame);
    // Releases the atlas if this frame is `disposeFrameNumber`, unless another clip on the stage needs it.
    void disposeTexturesIfNeeded(Ref<DisplayObject> clip, int frame);
    // Releases the atlas, unless another clip on the stage needs it.
    void disposeAtlas(Ref<DisplayObject> clip);

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
