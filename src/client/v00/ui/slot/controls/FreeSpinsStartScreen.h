#pragma once

#include "ui/application/layout/VisualAsset.h"

class KeyEvent;

// Where a machine without a start popup waits for the player to begin the free spins, by a button or the space key.
class FreeSpinsStartScreen : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY void setVisible(bool visible);
    void destroy() override;

    bool isAvailable() const { return _component && startButton; }
    // For one press.
    void addClickCallback(Function<void()> callback);
    // Null where the art has no such screen.
    Ref<Signal<>> clicked;

private:
    void onPressed();
    void onKeyUp(Ref<KeyEvent> event);
    void listenToKeys(bool listen);

    Ref<RaraClip> _component, startButton;
};
