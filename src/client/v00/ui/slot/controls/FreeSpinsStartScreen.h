#pragma once

#include "ui/application/layout/VisualAsset.h"

class KeyEvent;

// Lets the player start the free spins with a button or the space key, on machines without a popup for it.
class FreeSpinsStartScreen : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    bool isAvailable() const { return _component && startButton; }
    // Calls the function when the player next presses the button.
    void addClickCallback(Function<void()> callback);
    // Dispatched when the player starts the free spins. Null if the machine has no start screen.
    Ref<Signal<>> clicked;

private:
    void onPressed();
    void onKeyUp(Ref<KeyEvent> event);
    void listenToKeys(bool listen);

    Ref<RaraClip> _component, startButton;
};
