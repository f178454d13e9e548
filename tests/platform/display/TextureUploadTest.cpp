/*
 * Checks that pictures reach the GPU unchanged, and that the window copes with a GPU that is full
 * or has lost its context. Two library functions are defined here again, and the variables below
 * make them fail on demand. A full GPU is reported once, while a lost one stays lost until the
 * test resets it. The tests judge the result mostly by the pixels of a picture of the window.
 */
#include "tests/platform/display/WindowTest.h"

#include "platform/display/GpuPixels.h"
#include "platform/display/TextField.h"
#include "platform/display/Texture.h"
#include "tests/platform/Await.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <dlfcn.h>

// These functions replace those of the libraries in all tests. They only fail if a test sets these variables.
static bool isGpuFull = false, isGpuLost = false;
// Reading the variable also resets it, so exactly one check fails and the uploads after it
// succeed.
extern "C" GLenum glGetError() { return std::exchange(isGpuFull, false) ? GL_OUT_OF_MEMORY : GL_NO_ERROR; }
extern "C" SDL_GLContext SDL_GL_CreateContext(SDL_Window* window)
{
    // Finds the library's own function behind this one. Calling it by name would end up here
    // again.
    static auto create = reinterpret_cast<decltype(&SDL_GL_CreateContext)>(dlsym(RTLD_NEXT, "SDL_GL_CreateContext"));
    return isGpuLost ? nullptr : create(window);
}

using TextureUpload = WindowTest;

TEST_F(TextureUpload, ALargePictureIsUnchangedIfItsBitmapChangesDuringTheUpload)
{
    auto look = [&](Ref<Texture> texture) {
        auto image = make<Image>(texture);
        root->addChild(image);
        auto pixels = picture()->pixels;
        image->removeFromParent();
        return pixels;
    };
    for (bool disposes : {false, true}) {
        auto bitmap = make<Bitmap>(600, 600);
        // 251 shares no factor with the 4 bytes of a pixel or the 2400 of a row, so shifted pixels
        // or rows would show.
        for (size_t i = 0; i < bitmap->pixels.size(); ++i)
            bitmap->pixels[i] = uint8_t(i % 251);
        auto pixels = bitmap->pixels;
        auto expected = look(Texture::fromBitmap(bitmap));

        std::vector<Ref<Texture>> textures;
        // Both uploads are still waiting for their callbacks when the same bitmap is uploaded
        // directly and perhaps disposed. All three textures must show the original pixels.
        for (int i = 0; i < 2; ++i)
            Texture::fromBitmapLater(bitmap, 1, {root, [&](Ref<Texture> texture) { textures.push_back(texture); }});
        textures.push_back(Texture::fromBitmap(bitmap));
        if (disposes)
            bitmap->dispose();
        ASSERT_TRUE(waitUntil([&] { return textures.size() == 3; }));
        for (auto& texture : textures)
            EXPECT_TRUE(look(texture) == expected);
        EXPECT_TRUE(disposes ? bitmap->pixels.empty() : bitmap->pixels == pixels);
    }
}

TEST_F(TextureUpload, APictureFromAFileIsRestoredAfterTheGpuWasLost)
{
    auto plain = make<Bitmap>(600, 401);
    for (size_t i = 0; i < plain->pixels.size(); ++i)
        plain->pixels[i] = uint8_t(i % 251);
    auto image = make<Image>(Texture::fromBitmap(plain));
    root->addChild(image);
    auto expected = picture()->pixels;
    image->removeFromParent();

    Ref<Bitmap> decoded;
    Bitmap::decodeForGpuLater(plain->toPng(), {root, [&](Ref<Bitmap> bitmap, Text) { decoded = bitmap; }});
    // The decoded bitmap arrives in a callback, so the test has to wait for it.
    ASSERT_TRUE(waitUntil([&] { return bool(decoded); }));
    root->addChild(make<Image>(Texture::fromBitmap(decoded)));
    EXPECT_TRUE(picture()->pixels == expected);
    // Touches need this value, although the pixels have been freed.
    EXPECT_EQ(decoded->forGpu->alphaAt(598, 400, 600), plain->pixels[(400 * 600 + 598) * 4 + 3]);
    window->renewContext();
    EXPECT_TRUE(picture()->pixels == expected);
}

TEST_F(TextureUpload, AFullGpuRefusesOnePictureAndShowsTheOthers)
{
    isGpuFull = true;
    EXPECT_THROW(Texture::fromColor(0xff0000), Error);
    for (int i = 0; i < 2; ++i) {
        auto image = make<Image>(Texture::fromColor(0x00ff00, 1, 20, 20));
        image->setX(i * 20);
        root->addChild(image);
    }
    window->renewContext();
    Ref<Object> self = make<Container>();
    int errors = 0;
    uncaughtErrors()->add(self, [&] { ++errors; });
    // Set after the renewal, because the textures are uploaded again when they are drawn. The
    // first image meets the full GPU and is missing, and the second one appears.
    isGpuFull = true;
    auto shown = picture();
    EXPECT_NE(pixelAt(shown, 10, 10), 0x00ff00);
    EXPECT_EQ(pixelAt(shown, 30, 10), 0x00ff00);
    EXPECT_EQ(errors, 1);
    // The listener refers to a local variable, so it must be gone before the test returns.
    uncaughtErrors()->removeAll();
}

TEST_F(TextureUpload, ATextThatTheGpuRefusesHidesNothingElse)
{
    root->addChild(make<Image>(Texture::fromColor(0x00ff00, 1, 20, 20)));
    // Uploads the image beforehand, so that the single failure hits the text.
    picture();
    root->addChild(make<TextField>(100, 20, "Hello"));
    Ref<Object> self = make<Container>();
    int errors = 0;
    uncaughtErrors()->add(self, [&] { ++errors; });
    isGpuFull = true;
    EXPECT_EQ(pixelAt(picture(), 10, 10), 0x00ff00);
    EXPECT_EQ(errors, 1);
    uncaughtErrors()->removeAll();
}

TEST_F(TextureUpload, TheGameIsDrawnAgainWhenTheGpuComesBackLate)
{
    root->addChild(make<Image>(Texture::fromColor(0x00ff00, 1, 20, 20)));
    // Draws what is pending, so that the additional frame below can only come from the GPU's
    // return.
    clock->advanceFrames(1);
    isGpuLost = true;
    EXPECT_THROW(window->renewContext(), Error);
    int before = window->framesDrawn();
    isGpuLost = false;
    clock->advanceFrames(1);
    EXPECT_EQ(window->framesDrawn(), before + 1);
    EXPECT_EQ(pixelAt(picture(), 10, 10), 0x00ff00);
}
