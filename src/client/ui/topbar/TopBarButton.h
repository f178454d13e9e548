#pragma once

#include "ui/topbar/SideBarEntry.h"

class DisplayObject;
class SmartButton;

// Base class of the buttons in the top bar. When the top bar gets a new clip, the object is kept: destroy() disconnects
// it from the old clip, and processTopBar() connects it to the new one. While it isn't connected to a button, the other
// functions do nothing.
class TopBarButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY Ref<DisplayObject> displayObject() const;
    PROPERTY void setVisible(bool visible);
    // Sets whether the button reacts to clicks, and makes it look released.
    PROPERTY void setResponsive(bool responsive);
    // moveToPrimaryLocation() moves the button to where the artists have placed it. moveToSecondLocation() moves it to
    // the clip that marks its second place. The name of that clip is the button's name and "SecondLocation".
    void moveToPrimaryLocation();
    void moveToSecondLocation();

protected:
    // Connects the object to the button with this name. Returns false if the container doesn't have it.
    bool attach(Ref<RaraClip> container, Text name);
    virtual void onClicked() = 0;
    // Calls `action` when a developer or test player keeps touching the button for a while. Such a touch doesn't count
    // as a click.
    void onTestersLongTouch(Function<void()> action);
    void playSoundOnHover();
    // Shows or hides the frame rate and the memory usage.
    static void toggleStatistics();

private:
    Ref<SmartButton> _button;
    Point _primaryLocation;
    std::optional<Point> _secondLocation;
};
