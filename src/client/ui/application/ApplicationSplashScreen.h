#pragma once

#include "common/gui/IUpdatableText.h"
#include "starpak/ui/RaraClip.h"

class ApplicationDeploymentChooser;
class ITextField;
class NumberTickupHelper;
class TouchHelper;

// What the player sees until the lobby stands. It goes on from where the boot splash has come.
class ApplicationSplashScreen : public Object, public virtual IUpdatableText {
    CLASS()
public:
    // Under these the application's store keeps a splash for a season, and from when on it is shown.
    static constexpr const char* OVERRIDE_COOKIE_FILE = "application_splash_screen_override_file";
    static constexpr const char* OVERRIDE_COOKIE_DATE = "application_splash_screen_override_date";

    // Null once it has gone.
    static inline Ref<ApplicationSplashScreen> instance;
    // The package that it came from.
    static inline Text pakName;

    explicit ApplicationSplashScreen(Ref<RaraClip> clip);
    // Null after dispose().
    PROPERTY Ref<RaraClip> component() const { return _clip; }

    // For another try of the login.
    void startProgressFromStart();
    // Stops the bar, and says why.
    void updateText(Text message) override;
    // It stands on the lower edge of the screen, as large as there is room for it.
    void showBanner(Ref<RaraClip> banner);
    // From then on the player sees what the program is at. Calls when the choice is made.
    void showApplicationDeploymentChooser(Function<void()> onChooserCompleted);
    // Fills the bar, and calls when the screen may go.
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

    void onReconnecting();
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

    // In per cent: what the boot splash reached, what is shown, and what came while the bar was on its way.
    int startProgress = 0;
    double currentProgress = 0;
    double nextProgress = 0;
    Ref<NumberTickupHelper> _progressTickup;
    int _debugButtonTouches = 0;
};
