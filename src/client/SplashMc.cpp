#include "SplashMc.h"

#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

static constinit Log logger(SplashMc::record);

// Larger than the design size: no screen shall see their ends. The bar shows through a hole in them.
constexpr auto kPicture = "assets/boot-splash.png", kUprightPicture = "assets/boot-splash-upright.png";
constexpr double kPictureLength = 2560, kPictureBreadth = 1440;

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

SplashMc::SplashMc(bool isUpright)
{
    auto bar = make<SplashProgressBar>();
    bar->setName("progressBar");
    bar->setX(-kBarWidth / 2);
    bar->setY(kBarY);
    addChild(bar);
    addPicture(isUpright);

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
void SplashMc::addPicture(bool isUpright)
{
    auto onDecoded = [this, isUpright](Ref<Bitmap> bitmap, Text error) {
        if (!bitmap) {
            logger.error("The boot splash has no picture: " + error);
            return;
        }
        // It may have been hidden meanwhile.
        if (!parent() || !parent()->visible())
            return;
        auto picture = make<Image>(Texture::fromBitmap(bitmap));
        picture->setName("picture");
        double width = isUpright ? kPictureBreadth : kPictureLength;
        double height = isUpright ? kPictureLength : kPictureBreadth;
        picture->setWidth(width);
        picture->setHeight(height);
        picture->setX(-width / 2);
        picture->setY(-height / 2);
        // On the bar, and below all else.
        addChildAt(picture, 1);
    };
    try {
        auto file = File::application()->resolve(isUpright ? kUprightPicture : kPicture);
        if (file->exists())
            Bitmap::decodeForGpuLater(file->read(), {this, onDecoded});
    } catch (const std::exception& error) {
        logger.error(Text("The boot splash has no picture: ") + error.what());
    }
}
