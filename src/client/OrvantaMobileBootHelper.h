#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Runtime.h"

class Container;
class Dimension;
class SplashMc;
class SplashProgressBar;
class Stage;
class TextField;

// Shows the boot splash until the GPU can draw, while the progress goes from 0 to 20 per cent. Keeps its own log, which
// helps if the start fails before the normal log exists.
class OrvantaMobileBootHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    // The size for which the boot splash is designed, in landscape orientation.
    PROPERTY static Ref<Dimension> OPTIMAL_SCREEN_SIZE();
    static constexpr int BOOT_MAX_PERCENTAGE = 20;

    OrvantaMobileBootHelper(Ref<Stage> nativeStage, Ref<Container> parent);

    void info(Text message) { log(message, "INFO"); }
    void error(Text message) { log(message, "ERROR"); }
    PROPERTY const Text& logText() const { return _logText; }
    // Called if the program can't be started. Writes the boot log to a file, and also shows it on the screen if
    // `showOnScreen` is true.
    void onFileLoadError(Text reason, bool showOnScreen);

    // Removes the splash from the stage.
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
