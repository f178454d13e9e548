/*
 * Makes textures from bitmaps and keeps a list of them in step with the estimate of GPU memory. A
 * texture enters both when it is created and leaves both in disposeTexture().
 */
#include "common/infrastructure/resources/TextureManager.h"

#include "gpu/GpuAccessState.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "platform/display/Texture.h"

// Counts four bytes for each pixel, so a texture of 256 by 256 counts as 262144 bytes.
static double bytesOf(const Ref<Texture>& texture) { return texture->width() * texture->height() * 4; }

Ref<List<Ref<Texture>>> TextureManager::textures()
{
    static auto& textures = *new Ref(make<List<Ref<Texture>>>());
    return textures;
}

Ref<Texture> TextureManager::fromBitmapData(Ref<Bitmap> bitmapData, bool, double scaleDown)
{
    auto texture = Texture::fromBitmap(bitmapData, scaleDown);
    GpuMemoryEstimationManager::incPngMemBytes(bytesOf(texture));
    textures()->push(texture);
    return texture;
}

void TextureManager::disposeTexture(Ref<Texture> texture)
{
    // Removing the texture is also the test whether it is managed. A second call for the same
    // texture throws here, before its bytes are subtracted twice.
    if (!textures()->remove(texture))
        throw Error("Given texture is not managed");
    // The size is read now, while the texture still exists; the disposal itself may have to wait
    // for the GPU.
    GpuMemoryEstimationManager::incPngMemBytes(-bytesOf(texture));
    GpuAccessState::invokeWhenAllowed({texture, &Texture::dispose});
}
