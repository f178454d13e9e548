/*
 * Shows a small panel with the average frame rate and the GPU memory. onFrame() refreshes the text
 * once at least a second has passed and then restarts the count. place() puts the panel at the
 * chosen side of the stage.
 */
#include "platform/display/Statistics.h"

#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "platform/display/Window.h"
#include "platform/loop/Loop.h"

static constexpr double kWidth = 130, kHeight = 34, kBorder = 4;

Statistics::Statistics(Text horizontal, Text vertical, double scale)
    : _horizontal(std::move(horizontal)), _vertical(std::move(vertical)),
      _text(make<TextField>(kWidth - 2 * kBorder, kHeight, "",
          TextFormat{.size = 12, .color = 0xffffff, .vertical = "center"}, TextOptions{.wordWrap = false})),
      _countedFrame(Loop::the().frameNumber()), _countedTime(Clock::the().uptime())
{
    setScaleX(scale);
    setScaleY(scale);
    auto back = make<Canvas>();
    back->drawRectangle(0, 0, kWidth, kHeight, 0, 0.6);
    addChild(back);
    addChild(_text);
    _text->setX(kBorder);
    addEventListener("addedToStage", {this, &Statistics::place});
    addEventListener("enterFrame", {this, &Statistics::onFrame});
}

void Statistics::onFrame()
{
    double seconds = (Clock::the().uptime() - _countedTime) / 1000;
    if (seconds < 1 || !stage())
        return;
    int frame = Loop::the().frameNumber();
    auto rounded = [](double number) { return Text::of(std::round(number * 10) / 10); };
    // Divides by the time that has really passed: 90 frames in 1.5 seconds give 60 fps.
    _text->setText(rounded((frame - _countedFrame) / seconds) + " fps\n" + rounded(Window::the().gpuMemory() / 1e6)
        + " MB on the GPU");
    _countedFrame = frame;
    _countedTime = Clock::the().uptime();
    place();
}

// May only be called while the panel is on a stage, as stage() is used without a check.
void Statistics::place()
{
    // `room` is what the panel leaves free. With a stage width of 800 and a scale of 2 it is 800 -
    // 260 = 540, so "center" gives 270 and "right" 540.
    auto along = [](const Text& side, double room) {
        return side == "center" ? room / 2 : side == "left" || side == "top" ? 0 : room;
    };
    setX(along(_horizontal, stage()->stageWidth() - kWidth * scaleX()));
    setY(along(_vertical, stage()->stageHeight() - kHeight * scaleY()));
}
