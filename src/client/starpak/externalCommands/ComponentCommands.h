#pragma once

#include "common/gui/swipelist/SwipablePanel.h"
#include "starpak/externalCommands/ExternalOrvixCommand.h"

// These make a component of a clip, once in its life.

// "@ScrollPane": the child "content" is moved by the finger, or where there is a mouse by the child "scrollBar". As
// much of it is seen as the child "viewPort" is large. The clip has the label "@X_Axis" or "@Y_Axis".
class ScrollPaneCommand : public ExternalOrvixCommand {
    CLASS()
public:
    // The client property in which the clip has its pane.
    static constexpr const char* PANE = "$ScrollPane";

protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@PagedScrollPane": the children "panel_0", "panel_1" ... are pages, one of which is seen. "viewPort" and the labels
// are those of a scroll pane; "previous_button", "next_button" and the dots "nivoSlider" can be there. The client
// properties are "space_between_panels", "display_buffer" (pages that are kept on each side) and
// "view_port_touch_interceptor_enabled".
class SwipableListCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// A page that is just a clip.
class SimpleSwipablePanel : public SwipablePanel {
    CLASS()
public:
    explicit SimpleSwipablePanel(Ref<RaraClip> clip);
    PROPERTY Ref<Container> component() override;

private:
    Ref<RaraClip> _clip;
};
