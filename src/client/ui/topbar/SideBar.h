#pragma once

#include "ui/topbar/TopBarButton.h"

class SideBar;

// Opens and closes the side bar; it looks pressed while that is open.
class SideBarButton : public TopBarButton {
    CLASS()
public:
    void processTopBar(Ref<RaraClip> topBar);
    void destroy() override;

protected:
    void onClicked() override;

private:
    void updateCounter();

    Ref<SideBar> _sideBar;
};

// A drawer below its button, with the buttons that a narrow top bar has no room for. Any touch closes it. Its art is
// "com.orvanta.lobby.SideBar", with the origin at the button's.
class SideBar : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<List<Ref<SideBarEntry>>> createEntries();

    explicit SideBar(Ref<SideBarButton> sideBarButton);

    void show();
    void hide();
    void destroy() override;

private:
    void createView();
    void onHidden();

    Ref<SmartButton> _button;
    // Null until it is first shown.
    Ref<RaraClip> _view;
    // Behind it, over the whole screen.
    Ref<DisplayObject> _outside;
    Ref<List<Ref<SideBarEntry>>> _entries;
};
