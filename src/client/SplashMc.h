#pragma once

#include "platform/display/Container.h"

class Canvas;
class TextField;

// The progress bar of the boot splash. Its frame number is the percentage.
class SplashProgressBar : public Container {
    CLASS()
public:
    SplashProgressBar();
    void gotoAndStop(int frame);

private:
    Ref<Canvas> _fill;
};

// The boot splash, which is shown while the program starts. It is drawn around the middle of the screen. The progress
// bar and its label are at the same place as on the application's own splash screen, which follows. The invisible
// button that shows the log belongs in the upper left corner of the screen.
class SplashMc : public Container {
    CLASS()
public:
    SplashMc();

private:
    void addPicture(const char* name, double width, double height);
};
