#pragma once

#include "common/gui/IUpdatableText.h"
#include "starpak/ui/RaraClip.h"

class ITextField;
class NumberTickupHelper;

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
    PROPERTY Ref<RaraClip> component() const { return _clip; }

    // For another try of the login.
    void startProgressFromStart();
    // A message in place of the moving bar.
    void updateText(Text message) override;
    // Stands on the lower edge of the screen, as large as there is room for it.
    void showBanner(Ref<RaraClip> banner);
    // From then on the player sees what the program is at. Calls when the choice is made.
    void showApplicationDeploymentChooser(Function<void()> onChooserCompleted);
    // Fills the bar, and calls when the screen may go.
    void playOutro(Function<void()> callback);
    void dispose();

private:
    void layout();
    void initSupportButton();
    void initMessagePanel();
    void initReconnectingNotice();

    void onStartupProgress(int progress);
    void moveTo(int progress, double seconds);
    void onTickupUpdated();
    void onTickupCompleted();
    void showProgress(double progress, bool forced);

    void onDebugButtonTouched();
    void sendLogFile();
    void onReconnecting();
    void showLoadPhase(Text text);

    Ref<RaraClip> _clip;
    Ref<RaraClip> _progressBar;
    Ref<ITextField> _progressLabel;
    Ref<RaraClip> _bannerHolder, _bannerBorder;
    Ref<RaraClip> _messagePanel;
    Ref<ITextField> _messageLabel;
    Ref<RaraClip> _reconnectingMC;
    Ref<SmartButton> _supportButton;
    Ref<RaraClip> _loadPhasePanel;

    Ref<NumberTickupHelper> _tickup;
    // In per cent: what the boot splash reached, what is shown, and what came while the bar was still moving.
    int startProgress = 0;
    double currentProgress = 0;
    double nextProgress = 0;
    int _debugButtonTouches = 0;
};
