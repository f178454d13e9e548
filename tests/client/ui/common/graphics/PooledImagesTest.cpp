/*
 * Takes images from the pools of PooledParticleImage and PooledAnimatedBitmap and checks how the
 * pools grow and in what state images return. An image goes back when it leaves the stage, even if
 * just its parent is removed, and the next fromPool hands out that same image. The pools are
 * static and thus shared by the tests.
 */
#include "tests/client/common/gui/WidgetFixture.h"

#include "ui/common/graphics/PooledImages.h"

#include <set>

struct PooledImages : WidgetTest {};

template <class T> static void expectToLastForThousand()
{
    T::createElements();
    auto made = [] { return Lives::census()[T::record().name().str()]; };
    int before = made();
    std::set<Object*> taken;
    std::vector<Ref<T>> held;
    // The references in held keep the images alive. Otherwise an address could be used twice and a
    // destroyed image could hide a new one in the count.
    for (int i = 0; i < 1001; ++i) {
        held.push_back(T::fromPool());
        taken.insert(held.back().get());
    }
    EXPECT_EQ(taken.size(), 1001u);
    EXPECT_EQ(made(), before);
    // The pool is empty after 1001 images, so the next request makes another 1001 at once and not
    // a single one.
    held.push_back(T::fromPool());
    EXPECT_EQ(made(), before + 1001);
    T::createElements();
}

TEST_F(PooledImages, CanBeCreatedByTheThousand)
{
    expectToLastForThousand<PooledParticleImage>();
    expectToLastForThousand<PooledAnimatedBitmap>();
}

TEST_F(PooledImages, ComeBackAsNewWhenTheyLeaveTheStage)
{
    auto particle = PooledParticleImage::fromPool();
    auto emitter = make<Container>();
    emitter->addChild(particle);
    stage->addChild(emitter);
    particle->setTexture(RaraPakLibrary::getTexture("com.orvanta.widgets.Plate"));
    particle->readjustSize();
    particle->setX(30);
    particle->setY(40);
    particle->setScaleX(2);
    particle->setScaleY(3);
    particle->setRotation(1);
    particle->setAlpha(0.5);
    emitter->removeFromParent();

    // The image is already back, because it left the stage with its emitter. This second return
    // must not add it again, or the pool would hand out one image to two users.
    PooledParticleImage::toPool(particle);
    EXPECT_EQ(PooledParticleImage::fromPool(), particle);
    EXPECT_NE(PooledParticleImage::fromPool(), particle) << "each image is in the pool only once";
    EXPECT_EQ(particle->transformationMatrix(), Matrix());
    EXPECT_EQ(particle->alpha(), 1);
    EXPECT_EQ(particle->texture(), PooledParticleImage::emptyTexture());
    EXPECT_EQ(particle->width(), 1);
    EXPECT_EQ(emitter->numChildren(), 0);
}

TEST_F(PooledImages, AnAnimationEndsWhenItLeavesTheStage)
{
    auto film = as<AnimatedBitmapDefinition>(RaraPakLibrary::getDefinition("com.orvanta.widgets.TurningCoin"));
    auto particle = PooledAnimatedBitmap::fromPool();
    particle->setDefinition(film);
    stage->addChild(particle);
    clock->advanceFrames(2);
    EXPECT_EQ(particle->currentTextureIndex(), 2);
    particle->removeFromParent();
    EXPECT_EQ(particle->definition(), nullptr);

    EXPECT_EQ(PooledAnimatedBitmap::fromPool(), particle);
    // A frame passes on the stage before the film is set. The index is 1 afterwards, so frames
    // count from setDefinition, and the 2 of the earlier use is forgotten.
    stage->addChild(particle);
    clock->advanceFrames(1);
    particle->setDefinition(film);
    clock->advanceFrames(1);
    EXPECT_EQ(particle->currentTextureIndex(), 1);
    particle->removeFromParent();
}
