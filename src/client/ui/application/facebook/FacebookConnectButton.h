#pragma once

#include "common/gui/Destroyable.h"

class RaraClip;
class SmartButton;

// Makes a clip the button that connects the player to the social network. Without a clip it does nothing.
// Not built yet: its idle animation, and hiding by itself outside the lobby and once the player is connected.
class FacebookConnectButton : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit FacebookConnectButton(Ref<RaraClip> raraClip);
    static void initByRaraClip(Ref<RaraClip> raraClip) { make<FacebookConnectButton>(raraClip); }

    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY bool visible() const;
    PROPERTY void setVisible(bool visible);
    PROPERTY void setResponsive(bool responsive);
    void destroy() override;

private:
    void connect();

    Ref<SmartButton> _button;
};
