#include "starpak/definition/starclip/ManagedAtlas.h"

#include "starpak/definition/RaraPak.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"

void ManagedAtlas::uploadTexturesIfNeeded(int frame)
{
    if (textureAtlasDefinition && frame != disposeFrameNumber && !textureAtlasDefinition->isUploadedInGpu())
        textureAtlasDefinition->raraPak()->synchedUploadTextureAtlas(atlasName);
}

void ManagedAtlas::disposeTexturesIfNeeded(int frame)
{
    if (frame == disposeFrameNumber)
        disposeAtlas();
}

void ManagedAtlas::disposeAtlas()
{
    if (textureAtlasDefinition && textureAtlasDefinition->isUploadedInGpu())
        textureAtlasDefinition->raraPak()->disposeTextureAtlas(atlasName);
}
