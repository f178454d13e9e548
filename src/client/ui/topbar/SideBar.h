#pragma once

#include "ui/topbar/TopBarButton.h"

class SideBar;

// Opens and closes the side bar. Looks pressed while the side bar is open.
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

// A panel that opens below its button, with the buttons that don't fit into a narrow top bar. Any touch closes it. Its
// clip is "com.orvanta.lobby.SideBar", which is placed at the button's position.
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
    // The side bar's clip, or null until it is shown for the first time.
    Ref<RaraClip> _view;
    // An object that covers the whole screen behind the side bar. A click on it closes the side bar.
    Ref<DisplayObject> _outside;
    Ref<List<Ref<SideBarEntry>>> _entries;
};
