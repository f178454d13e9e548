#pragma once

#include "common/gui/Destroyable.h"
#include "ui/application/layout2/ILayoutComponent.h"

class MatchesMenuPanel;
class RaraClip;
class SlotMachinePm;
class TournamentSlotButton;
class UserPm;

// The panel to the right of the machine on a desktop. It contains the tournaments button, and the matches menu unless
// the control panel has it.
class WebSlotRightPanel : public Object, public virtual Destroyable, public virtual ILayoutComponent {
    CLASS()
public:
    WebSlotRightPanel(Ref<UserPm> userPm, Ref<SlotMachinePm> slotPm);
    void init();
    void destroy() override;

    // The clip of the panel. Null if the room's packages don't contain it.
    PROPERTY Ref<RaraClip> component() const { return _component; }
    PROPERTY Ref<MatchesMenuPanel> matchesMenuPanel() const { return _matchesMenuPanel; }

    PROPERTY Ref<DisplayObject> view() override;
    PROPERTY Rectangle viewBounds() override;
    PROPERTY Ref<IOrvixLayoutConfiguration> layoutConfiguration() override { return _layoutConfiguration; }
    void prepareLayoutComponent() override {}
    void layoutComponent(Ref<Dimension>, Ref<Insets>) override {}
    void postLayout() override {}

private:
    Ref<UserPm> userPm;
    Ref<SlotMachinePm> slotPm;
    Ref<RaraClip> _component;
    Ref<MatchesMenuPanel> _matchesMenuPanel;
    Ref<TournamentSlotButton> _tournamentsButton;
    Ref<DisplayObject> _bounds;
    Ref<IOrvixLayoutConfiguration> _layoutConfiguration;
};
