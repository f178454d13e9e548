#pragma once

#include "common/gui/Destroyable.h"
#include "ui/topbar/BottomBarViewHelper.h"

class DisplayObject;

class MirtazBottomBarTabName : public Enum {
    CLASS()
public:
    static Constant<MirtazBottomBarTabName> Shop, Room, Team;
};

// The bar at the bottom of the screen in the Mirtaz edition, with the tabs and the team's energy. The origin of its
// clip is the middle of the screen's lower edge. Each tab has a button that is named "tab_" and the tab's name; it
// looks pressed while the tab is open.
class MirtazBottomBarView : public Object, public virtual IBottomBarView, public virtual Destroyable {
    CLASS()
public:
    // The shared instance, or null in other editions of the game.
    static inline Ref<MirtazBottomBarView> instance;

    void init() override;
    void recreateView() override;
    void destroy() override;
    PROPERTY Ref<RaraClip> view() override { return _view; }
    double getGlobalTopY() override;
    // The place to which energy flies when it is won.
    PROPERTY Ref<DisplayObject> energyFlyingTarget() const;

    // moveToTab() and moveToRoomTab() only make the tab's button look pressed. They are called when the tab's screen
    // opens or closes.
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
