#pragma once

#include "platform/display/Container.h"

class Stage;

// The way to the boot sprite, the object on the native stage that carries the boot splash. It is known by its
// properties alone.
class BootSpriteHelper : public Object {
    CLASS()
public:
    // Once for the process: from here on uncaught errors are logged and reported.
    static void init(Ref<Stage> nativeStage);
    // Where the progress of the application splash begins.
    static int getBootFinalPercentage();
    static void hideSplashFromNativeStage();

private:
    static Ref<Container> findBootSprite();
    static void onUncaughtError(Error error);

    static inline Ref<Stage> _nativeStage;
};
