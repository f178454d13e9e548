/*
 * Keeps display objects in free lists, so that they are reused instead of built anew. take() hands
 * out the head of a list, and put() resets an element and makes it the new head. Leaving the stage
 * leads to put(), whose reset takes the element off its parent, so the two can call each other;
 * the _isFree flag ends that circle.
 */
#include "ui/common/graphics/PooledImages.h"

#include "common/utils/ColorKeys.h"

// The functions of a pool. The free elements form a linked list.
struct PoolOf {
    static constexpr int SIZE = 1001;

    template <class T> static void fill()
    {
        // Elements that are still free are dropped from the list, so a refill starts from an empty
        // one.
        T::_free = nullptr;
        for (int i = 0; i < SIZE; ++i)
            put(make<T>());
    }
    template <class T> static Ref<T> take()
    {
        if (!T::_free)
            fill<T>();
        auto node = T::_free;
        // Cuts the link, so that an element in use doesn't hold on to the rest of the list.
        T::_free = std::exchange(node->_next, nullptr);
        node->_isFree = false;
        return node;
    }
    template <class T> static void put(Ref<T> node)
    {
        // The flag must be set before reset(), which can remove the element from the stage and so
        // lead back here.
        if (std::exchange(node->_isFree, true))
            return;
        node->reset();
        node->_next = T::_free;
        T::_free = node;
    }
};

static void resetPlace(DisplayObject& object)
{
    // Otherwise the old parent could bring the element back to the stage.
    object.removeFromParent();
    object.setX(0);
    object.setY(0);
    object.setScaleX(1);
    object.setScaleY(1);
    object.setAlpha(1);
}

PooledParticleImage::PooledParticleImage() : Image(emptyTexture())
{
    addEventListener("removedFromStage", {this, &PooledParticleImage::onRemovedFromStage});
}

Ref<Texture> PooledParticleImage::emptyTexture()
{
    static auto& texture = *new Ref(Texture::fromColor(ColorKeys::green));
    return texture;
}

void PooledParticleImage::reset()
{
    resetPlace(*this);
    setRotation(0);
    setTexture(emptyTexture());
    readjustSize();
}

void PooledParticleImage::createElements() { PoolOf::fill<PooledParticleImage>(); }
Ref<PooledParticleImage> PooledParticleImage::fromPool() { return PoolOf::take<PooledParticleImage>(); }
void PooledParticleImage::toPool(Ref<PooledParticleImage> node) { PoolOf::put(node); }

void PooledAnimatedBitmap::onRemovedFromStage()
{
    // The base class goes first, while the bitmap still has its definition; toPool() clears it.
    AnimatedBitmap2::onRemovedFromStage();
    toPool(this);
}

void PooledAnimatedBitmap::reset()
{
    resetPlace(*this);
    stop();
    setDefinition(nullptr);
}

void PooledAnimatedBitmap::createElements() { PoolOf::fill<PooledAnimatedBitmap>(); }
Ref<PooledAnimatedBitmap> PooledAnimatedBitmap::fromPool() { return PoolOf::take<PooledAnimatedBitmap>(); }
void PooledAnimatedBitmap::toPool(Ref<PooledAnimatedBitmap> node) { PoolOf::put(node); }
