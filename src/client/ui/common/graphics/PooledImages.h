#pragma once

#include "starpak/ui/AnimatedBitmap2.h"

// Images for particle effects. They are created in advance, so that many of them can appear without a delay. An image
// returns to its pool by itself when it leaves the stage:
//
//     auto spark = PooledParticleImage::fromPool();
//     spark->setTexture(texture);
//     addChild(spark);
class PooledParticleImage : public Image {
    CLASS()
public:
    PooledParticleImage();

    // Fills the pool with new images.
    static void createElements();
    static Ref<PooledParticleImage> fromPool();
    // Resets the image and returns it to the pool. Does nothing if it is already there.
    static void toPool(Ref<PooledParticleImage> node);

    // The texture that is shown until another one is set.
    PROPERTY_AS(EMPTY_TEXTURE) static Ref<Texture> emptyTexture();

private:
    friend struct PoolOf;
    void onRemovedFromStage() { toPool(this); }
    void reset();

    static inline Ref<PooledParticleImage> _free;
    Ref<PooledParticleImage> _next;
    bool _isFree = false;
};

// Animated images that are pooled in the same way as PooledParticleImage.
class PooledAnimatedBitmap : public AnimatedBitmap2 {
    CLASS()
public:
    static void createElements();
    static Ref<PooledAnimatedBitmap> fromPool();
    static void toPool(Ref<PooledAnimatedBitmap> node);

protected:
    void onRemovedFromStage() override;

private:
    friend struct PoolOf;
    void reset();

    static inline Ref<PooledAnimatedBitmap> _free;
    Ref<PooledAnimatedBitmap> _next;
    bool _isFree = false;
};
