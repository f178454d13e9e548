#pragma once

#include "common/gui/Destroyable.h"
#include "starpak/ui/RaraClip.h"

// What the player sees while a room goes and the lobby comes back.
class BackToLobbySplashScreen : public Object, public virtual Destroyable {
    CLASS()
public:
    // The one on the screen; null without one.
    static inline Ref<BackToLobbySplashScreen> current;

    BackToLobbySplashScreen();
    PROPERTY Ref<RaraClip> mainRaraClip() const { return _mainRaraClip; }
    void destroy() override;

private:
    void layout();

    Ref<RaraClip> _mainRaraClip;
};
