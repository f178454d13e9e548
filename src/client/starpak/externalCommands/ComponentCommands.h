#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "starpak/externalCommands/ExternalOrvixCommand.h"

// Frame labels that turn a clip into a component, such as a scrollable list. Each runs only once for a clip.

// "@ScrollPane" makes the child "content" scrollable, by touch or, where there is a mouse, with the child "scrollBar".
// The size of the visible area is that of the child "viewPort". The clip also needs the label "@X_Axis" or "@Y_Axis".
class ScrollPaneCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // The client property in which the clip stores its ScrollPane.
    static constexpr const char* PANE = "$ScrollPane";

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@PagedScrollPane" shows the children "panel_0", "panel_1" ... as pages, one at a time. "viewPort" and the axis
// labels work as for "@ScrollPane". The children "previous_button", "next_button" and "nivoSlider" (a dot for each
// page) are optional. The client properties are "space_between_panels", "display_buffer" (the number of pages kept on
// each side) and "view_port_touch_interceptor_enabled".
class SwipableListCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// A page of a "@PagedScrollPane" that consists of a single clip.
class SimpleSwipablePanel : public SwipablePanel {
    CLASS()
public:
    explicit SimpleSwipablePanel(Ref<RaraClip> clip);
    PROPERTY Ref<Container> component() override;

private:
    Ref<RaraClip> _clip;
};
