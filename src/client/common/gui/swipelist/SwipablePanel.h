#pragma once

#include "common/gui/Destroyable.h"

class ButtonsDisabler;
class Container;
class SwipableList;

// A page of a SwipableList. Subclasses return their component; overriding the other functions is optional.
class SwipablePanel : public Object, public virtual Destroyable {
    CLASS(scriptable)
public:
    PROPERTY virtual Ref<Container> component() { return nullptr; }
    virtual void beforePanelBecomeVisible() {}
    // Returns true if the page should be shown. Otherwise, the list leaves the page's place empty.
    virtual bool shouldDisplayPanel();
    virtual void afterPanelBecameHidden() {}
    virtual void onMovingStateChanged([[maybe_unused]] bool isMoving) {}
    // Called when the list starts or stops moving. While it moves, the page's buttons ignore touches.
    virtual void onMovingStateChanged2(bool isMoving);
    // Releases what the page holds. The list never calls this; the owner of the pages does.
    void destroy() override {}

    PROPERTY virtual Ref<SwipableList> swipableList() { return _swipableList; }
    virtual void configPanel(Ref<SwipableList> swipableList, int panelIndex);
    PROPERTY virtual int panelIndex() { return _panelIndex; }
    virtual bool isPanelVisible();

protected:
    // Lets a subclass prepare its page. Called when the page has been given its list and its index.
    virtual void doPrivateConfigPanel() {}

private:
    Ref<SwipableList> _swipableList;
    int _panelIndex = 0;
    Ref<ButtonsDisabler> _buttonsDisabler;
};
