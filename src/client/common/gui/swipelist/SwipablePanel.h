#pragma once

#include "common/gui/Destroyable.h"

class ButtonsDisabler;
class Container;
class SwipableList;

// A page of a swipe list. Each kind of page gives its component; the rest can stay as it is.
class SwipablePanel : public Object, public virtual Destroyable {
    CLASS(scriptable)
public:
    PROPERTY virtual Ref<Container> component() { return nullptr; }
    virtual void beforePanelBecomeVisible() {}
    // Without it the list leaves the place empty.
    virtual bool shouldDisplayPanel();
    virtual void afterPanelBecameHidden() {}
    virtual void onMovingStateChanged([[maybe_unused]] bool isMoving) {}
    // The list has begun or ended to move: meanwhile the page's buttons hear nothing.
    virtual void onMovingStateChanged2(bool isMoving);
    // For the owner of the pages: the list never calls it.
    void destroy() override {}

    PROPERTY virtual Ref<SwipableList> swipableList() { return _swipableList; }
    virtual void configPanel(Ref<SwipableList> swipableList, int panelIndex);
    PROPERTY virtual int panelIndex() { return _panelIndex; }
    virtual bool isPanelVisible();

protected:
    // The page knows its list and its place now.
    virtual void doPrivateConfigPanel() {}

private:
    Ref<SwipableList> _swipableList;
    int _panelIndex = 0;
    Ref<ButtonsDisabler> _buttonsDisabler;
};
