#pragma once

#include "starpak/ui/AnimatedBitmap2.h"

// Images for particles, made ahead so that a shower of them takes no time. Each goes back to its pool by itself when
// it leaves the stage:
//
//     auto spark = PooledParticleImage::fromPool();
//     spark->setTexture(texture);
//     addChild(spark);
class PooledParticleImage : public Image {
    CLASS()
public:
    PooledParticleImage();

    // Fills the pool with new ones.
    static void createElements();
    static Ref<PooledParticleImage> fromPool();
    // As new. One that is there already stays where it is.
    static void toPool(Ref<PooledParticleImage> node);

    // Shown until another texture is set.
    PROPERTY_AS(EMPTY_TEXTURE) static Ref<Texture> emptyTexture();

private:
    friend struct PoolOf;
    void onRemovedFromStage() { toPool(this); }
    void reset();

    static inline Ref<PooledParticleImage> _free;
    Ref<PooledParticleImage> _next;
    bool _isFree = false;
};

// The same for films.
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
