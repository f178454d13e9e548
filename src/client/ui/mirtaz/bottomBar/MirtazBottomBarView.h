#pragma once

#include "common/gui/Destroyable.h"
#include "ui/topbar/BottomBarViewHelper.h"

class DisplayObject;

class MirtazBottomBarTabName : public Enum {
    CLASS()
public:
    static Constant<MirtazBottomBarTabName> Shop, Room, Team;
};

// The tabs below the one room of the Mirtaz edition, and its energy. The origin of its art is the middle of the
// screen's lower edge; a tab is the button "tab_" with its name, which looks pressed while the player is there.
class MirtazBottomBarView : public Object, public virtual IBottomBarView, public virtual Destroyable {
    CLASS()
public:
    // Null in the other editions.
    static inline Ref<MirtazBottomBarView> instance;

    void init() override;
    void recreateView() override;
    void destroy() override;
    PROPERTY Ref<RaraClip> view() override { return _view; }
    double getGlobalTopY() override;
    // Where rewards of energy fly.
    PROPERTY Ref<DisplayObject> energyFlyingTarget() const;

    // These only mark the tab: whoever shows something there calls them.
    void moveToTab(Ref<MirtazBottomBarTabName> tab);
    void moveToRoomTab() { moveToTab(MirtazBottomBarTabName::Room); }
    PROPERTY Ref<MirtazBottomBarTabName> currentTab() const { return _tab; }

private:
    void layOut();
    void onTabClicked(Ref<MirtazBottomBarTabName> tab);

    Ref<RaraClip> _view;
    Ref<DisplayObject> _bounds;
    Ref<MirtazBottomBarTabName> _tab = MirtazBottomBarTabName::Room;
};
