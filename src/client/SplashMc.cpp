#include "SplashMc.h"

#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

static constinit Log logger(SplashMc::record);

constexpr auto kPicture = "assets/boot-splash.png";
// More than the design size: no screen shall see its end. The bar shows through a hole in it.
constexpr double kPictureWidth = 2560, kPictureHeight = 1440;

constexpr double kBarY = 362, kBarWidth = 720, kBarHeight = 24;
constexpr int kTrackColor = 0x120a2e, kFillColor = 0xffc23c;

SplashProgressBar::SplashProgressBar() : _fill(make<Canvas>())
{
    auto track = make<Canvas>();
    track->drawRectangle(0, 0, kBarWidth, kBarHeight, kTrackColor);
    addChild(track);
    _fill->drawRectangle(0, 0, kBarWidth, kBarHeight, kFillColor);
    _fill->drawRectangle(0, 0, kBarWidth, kBarHeight / 3, 0xffffff, 0.4);
    _fill->setScaleX(0);
    addChild(_fill);
}

void SplashProgressBar::gotoAndStop(int frame) { _fill->setScaleX(frame / 100.); }

SplashMc::SplashMc()
{
    auto bar = make<SplashProgressBar>();
    bar->setName("progressBar");
    bar->setX(-kBarWidth / 2);
    bar->setY(kBarY);
    addChild(bar);
    addPicture();

    auto label = make<TextField>(200, 44, "", TextFormat{"Manrope Bold", 32, 0xffffff, "center", "center"});
    label->setName("progressLabel");
    label->setX(-100);
    label->setY(kBarY + kBarHeight + 8);
    addChild(label);

    auto button = make<Canvas>();
    button->setName("debugButton");
    button->drawRectangle(-960, -540, 200, 200, 0, 0);
    addChild(button);
}

// Decoded beside the program, which has enough to do before its first frame.
void SplashMc::addPicture()
{
    auto onDecoded = [this](Ref<Bitmap> bitmap, Text error) {
        if (!bitmap) {
            logger.error("The boot splash has no picture: " + error);
            return;
        }
        // It may have been hidden meanwhile.
        if (!parent() || !parent()->visible())
            return;
        auto picture = make<Image>(Texture::fromBitmap(bitmap));
        picture->setName("picture");
        picture->setWidth(kPictureWidth);
        picture->setHeight(kPictureHeight);
        picture->setX(-kPictureWidth / 2);
        picture->setY(-kPictureHeight / 2);
        // On the bar, and below all else.
        addChildAt(picture, 1);
    };
    try {
        auto file = File::application()->resolve(kPicture);
        if (file->exists())
            Bitmap::decodeForGpuLater(file->read(), {this, onDecoded});
    } catch (const std::exception& error) {
        logger.error(Text("The boot splash has no picture: ") + error.what());
    }
}
