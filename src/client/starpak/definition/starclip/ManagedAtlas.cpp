/*
 * Keeps an atlas on the GPU while clips use it. Each upload request records its clip in the
 * `managingClips` list of the atlas definition, and the texture is released once that list is
 * empty. Entries can turn null when their clip is gone, so both directions clear them out first.
 */
#include "starpak/definition/starclip/ManagedAtlas.h"

#include "platform/display/DisplayObject.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"

void ManagedAtlas::uploadTexturesIfNeeded(Ref<DisplayObject> clip, int frame)
{
    if (!textureAtlasDefinition || frame == disposeFrameNumber)
        return;
    // Also forget the clips that don't exist any more.
    auto& clips = textureAtlasDefinition->managingClips;
    // Removing the clip before adding it again leaves one entry for it, however many frames ask.
    std::erase_if(clips, [&](auto& known) { return !known.get() || known.get() == clip; });
    clips.emplace_back(clip);
    if (!textureAtlasDefinition->isUploadedInGpu())
        textureAtlasDefinition->raraPak()->synchedUploadTextureAtlas(atlasName);
}

void ManagedAtlas::disposeTexturesIfNeeded(Ref<DisplayObject> clip, int frame)
{
    if (frame == disposeFrameNumber)
        disposeAtlas(clip);
}

void ManagedAtlas::disposeAtlas(Ref<DisplayObject> clip)
{
    if (!textureAtlasDefinition)
        return;
    auto& clips = textureAtlasDefinition->managingClips;
    // A clip that has left the stage no longer counts as a user, even if it never reached its
    // dispose frame.
    std::erase_if(clips, [&](auto& known) {
        auto other = known.get();
        return !other || other == clip || !other->stage();
    });
    if (clips.empty() && textureAtlasDefinition->isUploadedInGpu())
        textureAtlasDefinition->raraPak()->disposeTextureAtlas(atlasName);
}
