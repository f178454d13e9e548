#include "SplashMc.h"

#include "common/utils/HostVarsManager.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"

static constinit Log logger(SplashMc::record);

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
    // Large enough to fill every screen.
    addPicture("boot-sky", 3600, 3600);
    auto bar = make<SplashProgressBar>();
    bar->setName("progressBar");
    bar->setX(-kBarWidth / 2);
    bar->setY(kBarY);
    addChild(bar);
    // This picture includes the frame of the progress bar.
    addPicture("boot-splash", 1960, 1000);

    auto label = make<TextField>(200, 44, "", TextFormat{"Manrope Bold", 32, 0xffffff, "center", "center"});
    label->setName("progressLabel");
    label->setX(-100);
    label->setY(kBarY + kBarHeight + 8);
    addChild(label);

    auto button = make<Canvas>();
    button->setName("debugButton");
    button->drawRectangle(0, 0, 200, 200, 0, 0);
    addChild(button);
}

static Text editionName()
{
    try {
        return HostVarsManager::getBrand();
    } catch (const std::exception&) {
        // The launch configuration can't be read.
        return "";
    }
}

// Adds a picture around the middle, in the edition's own version if there is one. It is decoded in the background, so
// that the first frame doesn't have to wait.
void SplashMc::addPicture(const char* name, double width, double height)
{
    auto picture = make<Image>();
    addChild(picture);
    auto onDecoded = [this, picture, width, height](Ref<Bitmap> bitmap, Text error) {
        if (!bitmap) {
            logger.error("A picture of the boot splash can't be shown: {0}", error);
            return;
        }
        // The splash may have been hidden meanwhile.
        if (!parent() || !parent()->visible())
            return;
        picture->setTexture(Texture::fromBitmap(bitmap));
        picture->readjustSize();
        picture->setWidth(width);
        picture->setHeight(height);
        picture->setX(-width / 2);
        picture->setY(-height / 2);
    };
    try {
        auto file = File::application()->resolve(Text("assets/") + name + "-" + editionName() + ".png");
        if (!file->exists())
            file = File::application()->resolve(Text("assets/") + name + ".png");
        if (file->exists())
            Bitmap::decodeForGpuLater(file->read(), {this, onDecoded});
    } catch (const std::exception& error) {
        logger.error("{0}{1}", Text("A picture of the boot splash can't be shown: "), error.what());
    }
}
