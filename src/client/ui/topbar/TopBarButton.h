#pragma once

#include "ui/topbar/SideBarEntry.h"

class DisplayObject;
class SmartButton;

// What the buttons of the top bar have in common. One object serves clip after clip: processTopBar() binds it,
// destroy() unbinds it. As long as its part is missing, all that it is told is passed over.
class TopBarButton : public Object, public virtual Destroyable {
    CLASS()
public:
    void destroy() override;
    ON_DESTROY void destroyByContext() { destroy(); }

    PROPERTY Ref<SmartButton> button() const { return _button; }
    PROPERTY Ref<DisplayObject> displayObject() const;
    PROPERTY void setVisible(bool visible);
    // It also looks released again.
    PROPERTY void setResponsive(bool responsive);
    // Where the art has put it, and where it has the marker: the button's name with "SecondLocation" behind it.
    void moveToPrimaryLocation();
    void moveToSecondLocation();

protected:
    // Answers whether the container has that button.
    bool attach(Ref<RaraClip> container, Text name);
    virtual void onClicked() = 0;
    // Only for developers and test players. The end of the touch is no click.
    void onTestersLongTouch(Function<void()> action);
    void playSoundOnHover();
    // Frame rate and memory.
    static void toggleStatistics();

private:
    Ref<SmartButton> _button;
    Point _primaryLocation;
    std::optional<Point> _secondLocation;
};
