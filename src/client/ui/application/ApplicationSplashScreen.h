#pragma once

#include "common/gui/IUpdatableText.h"
#include "starpak/ui/RaraClip.h"

class ApplicationDeploymentChooser;
class ITextField;
class NumberTickupHelper;
class TouchHelper;

// The splash screen, which is shown until the lobby is ready. Its progress bar continues where that of the boot splash,
// the very first picture, has stopped.
class ApplicationSplashScreen : public Object, public virtual IUpdatableText {
    CLASS()
public:
    // The keys under which the device stores the file of a seasonal splash screen, and the date from which it is shown.
    static constexpr const char* OVERRIDE_COOKIE_FILE = "application_splash_screen_override_file";
    static constexpr const char* OVERRIDE_COOKIE_DATE = "application_splash_screen_override_date";

    // The splash screen while it is shown, otherwise null.
    static inline Ref<ApplicationSplashScreen> instance;
    // Name of the package that contains the splash screen.
    static inline Text pakName;

    explicit ApplicationSplashScreen(Ref<RaraClip> clip);
    // The clip of the splash screen, or null after dispose().
    PROPERTY Ref<RaraClip> component() const { return _clip; }

    // Resets the progress bar before another attempt to log in.
    void startProgressFromStart();
    // Stops the progress bar and shows this message about the reason, which only developers can see.
    void updateText(Text message) override;
    // Shows the banner at the lower edge of the screen, and shrinks it if there isn't enough room.
    void showBanner(Ref<RaraClip> banner);
    // Lets a tester choose one of the server's deployments (published sets of asset files), then calls the function.
    // From now on, the splash screen also shows what is being loaded.
    void showApplicationDeploymentChooser(Function<void()> onChooserCompleted);
    // Fills the progress bar and plays the closing animation. Calls the function when the splash screen can be removed.
    void playOutro(Function<void()> callback);
    void dispose();

private:
    void layout();
    void initSupportButton();
    void showSupportButton();
    void initMessagePanel();

    void onStartupProgress(int progress);
    void moveTo(int progress, double seconds);
    void onTickupUpdated();
    void onTickupCompleted();
    void showProgress(double progress, bool forced);

    void showReconnecting();
    void hideReconnecting();
    void onDebugButtonTouched();
    void sendLogFile();
    void showLoadPhase(Text text);

    Ref<RaraClip> _clip;
    Ref<RaraClip> _progressBar, _reconnectingMC, _loadPhasePanel;
    Ref<ITextField> _progressLabel, _messageLabel;
    Ref<Container> _bannerHolder;
    Ref<SmartButton> _supportButton;
    Ref<TouchHelper> _debugButton;
    Ref<ApplicationDeploymentChooser> _deploymentChooser;

    // Progress in percent: where the progress bar begins, what it shows now, and the next value while it still moves to
    // an earlier one.
    int startProgress = 0;
    double currentProgress = 0;
    double nextProgress = 0;
    Ref<NumberTickupHelper> _progressTickup;
    int _debugButtonTouches = 0;
};
