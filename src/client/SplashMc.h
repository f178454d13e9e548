#pragma once

#include "platform/display/Container.h"

class Canvas;
class TextField;

// The frame is the percentage.
class SplashProgressBar : public Container {
    CLASS()
public:
    SplashProgressBar();
    void gotoAndStop(int frame);

private:
    Ref<Canvas> _fill;
};

// The drawn boot splash, around the middle of the screen. The bar and its label stand where those of the application
// splash will.
class SplashMc : public Container {
    CLASS()
public:
    SplashMc();

private:
    void addPicture(const char* name, double width, double height);
};
