#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Runtime.h"

class Container;
class Dimension;
class SplashMc;
class SplashProgressBar;
class Stage;
class TextField;

// What the player sees until the GPU draws: the boot splash with its first 20 per cent. It keeps a log of its own, for
// a start that gets no further.
class OrvantaMobileBootHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // When the device lies on its long side.
    PROPERTY static Ref<Dimension> OPTIMAL_SCREEN_SIZE();
    static constexpr int BOOT_MAX_PERCENTAGE = 20;

    OrvantaMobileBootHelper(Ref<Stage> nativeStage, Ref<Container> parent);

    void info(Text message) { log(message, "INFO"); }
    void error(Text message) { log(message, "ERROR"); }
    PROPERTY const Text& logText() const { return _logText; }
    // Keeps the log as a file, and shows it when asked to.
    void onFileLoadError(Text reason, bool showOnScreen);

    // Takes the splash away.
    void destroy() override;

private:
    void log(const Text& message, const char* level);
    void writeErrorFile();
    void addSplash();
    void layout();
    void startProgress();
    void updateProgress();
    void showProgress(int percentage);
    void onDebugClick();
    Ref<TextField> createLogField() const;

    Ref<Stage> _nativeStage;
    Ref<Container> _parent;
    Ref<SplashMc> _splash;
    Ref<SplashProgressBar> _progressBar;
    Ref<TextField> _progressLabel;
    Ref<TextField> _logField;
    Text _logText = "";
    int _progressStartTime = 0;
    int _debugClicks = 0;
};
