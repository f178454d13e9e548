#pragma once

#include "platform/display/Container.h"

class Stage;

// Gives access to the boot sprite, the object on the native stage that shows the boot splash. It is recognised by its
// members, not by its class.
class BootSpriteHelper : public Object {
    CLASS()
public:
    // Finds the boot sprite on the native stage, and copies its log. From then on, uncaught errors are logged and
    // reported to the server. Called once per process.
    static void init(Ref<Stage> nativeStage);
    // Returns the last percentage that the boot splash showed. The application's splash screen continues from there.
    static int getBootFinalPercentage();
    static void hideSplashFromNativeStage();

private:
    static Ref<Container> findBootSprite();
    static void onUncaughtError(Error error);

    static inline Ref<Stage> _nativeStage;
};
