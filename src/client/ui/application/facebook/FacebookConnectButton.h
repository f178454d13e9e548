#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/IdleAnimationPlayer.h"

class RaraClip;
class SmartButton;

// Turns a clip into a button that connects the player to Facebook. Does nothing if the clip is null. The clip's
// properties "hide_when_connected_to_facebook" and "show_only_in_lobby" control when the button is hidden.
class FacebookConnectButton : public Object, public virtual Destroyable, public virtual IdleAnimationPlayer {
    CLASS()
public:
    explicit FacebookConnectButton(Ref<RaraClip> raraClip, bool destroyOnRemovedFromStage = false);
    static void initByRaraClip(Ref<RaraClip> raraClip) { make<FacebookConnectButton>(raraClip, true); }

    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);
    PROPERTY void setResponsive(bool responsive);

    bool playIdleAnimation() override;
    void resumeLoopingIdleAnimation() override {}
    void stopLoopingIdleAnimation() override {}
    void destroy() override;

private:
    void connect();
    void hideWhenConnected();
    void showInLobby();

    Ref<SmartButton> _button;
};
