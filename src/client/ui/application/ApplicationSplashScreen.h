#pragma once

#include "starpak/ui/RaraClip.h"

// What the player sees until the lobby stands. It goes on from where the boot splash has come. Its banner, support
// button and deployment chooser are not there yet.
class ApplicationSplashScreen : public Object {
    CLASS()
public:
    // Under these the application's store keeps a splash for a season, and from when on it is shown.
    static constexpr const char* OVERRIDE_COOKIE_FILE = "application_splash_screen_override_file";
    static constexpr const char* OVERRIDE_COOKIE_DATE = "application_splash_screen_override_date";

    static inline Ref<ApplicationSplashScreen> instance;
    // The package that it came from.
    static inline Text pakName;

    explicit ApplicationSplashScreen(Ref<RaraClip> clip);
    PROPERTY Ref<RaraClip> component() const { return _clip; }

    // Goes on without a choice after a moment.
    void showApplicationDeploymentChooser(Function<void()> onChooserCompleted);

    // What is shown, as the bar creeps on.
    PROPERTY double progress() const { return _progress; }
    PROPERTY void setProgress(double percentage);

private:
    void layout();
    void onStartupProgress(int percentage);
    void moveTo(double percentage, double seconds);

    Ref<RaraClip> _clip;
    double _progress = -1;
};
