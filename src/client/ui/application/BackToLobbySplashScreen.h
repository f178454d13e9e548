#pragma once

#include "common/gui/Destroyable.h"
#include "starpak/ui/RaraClip.h"

// The splash screen that is shown after leaving a room, while the lobby is loaded again.
class BackToLobbySplashScreen : public Object, public virtual Destroyable {
    CLASS()
public:
    // The splash screen while it is shown, otherwise null.
    static inline Ref<BackToLobbySplashScreen> current;

    BackToLobbySplashScreen();
    PROPERTY Ref<RaraClip> mainRaraClip() const { return _mainRaraClip; }
    void destroy() override;

private:
    void layout();

    Ref<RaraClip> _mainRaraClip;
};
