#pragma once

#include "ui/lobby/ILobbyPanel.h"
#include "ui/lobby/LobbyType.h"

class LobbyListScreen;
class LobbyPage;
class NivoSlider2;
class RoomSymbolType;
class SwipableList;

using LobbyPages = List<Ref<LobbyPage>>;

// A page of the lobby that shows one of the server's lists. The list is divided into screens through which the player
// swipes. Only the visible screen and its neighbours have tiles, and a hidden page has none.
//
// Its clip is at the origin of the main clip. Its client property "roomSymbolType" names the shape of the logos. It has
// a "listHolder", and may have a "pageBackground", a "title" above the list, a "pageDotsHolder" below it and an
// "emptyMessage".
class LobbyListPanel : public Object, public virtual VisualAsset, public virtual ILobbyPanel {
    CLASS()
public:
    PROPERTY Ref<LobbyType> lobbyType() const { return _lobbyType; }

    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    void setVisible(bool visible) override;
    bool isVisible() override { return _isVisible; }
    PROPERTY Ref<Signal<bool>> visibilityChanged() override { return _visibilityChanged; }
    Ref<List<Ref<IdleAnimationPlayer>>> getCurrentVisibleIdleAnimations() override;
    void layOut(Rectangle area, Rectangle screen) override;
    void destroy() override;

    // The list through which the player swipes, or null if none is shown.
    PROPERTY Ref<SwipableList> swipableList() const { return _list; }

protected:
    LobbyListPanel(Ref<LobbyType> lobbyType, Text instanceName);
    // Returns the pages of the server's list that this panel shows, or null.
    virtual Ref<LobbyPages> getPages() = 0;
    // Returns the index of the screen that is shown first.
    virtual int findStartScreen();
    virtual void onScreenChanged(int index);

    Ref<List<Ref<LobbyListScreen>>> _screens = make<List<Ref<LobbyListScreen>>>();

private:
    void rebuild();
    // Places the parts above and below the list, and returns the area that is left for the list.
    Rectangle placeFrame();
    void cutIntoScreens(Rectangle area);
    void showList(Rectangle area);
    void releaseList();

    const Ref<LobbyType> _lobbyType;
    const Text _instanceName;
    Ref<RaraClip> _component;
    Ref<RoomSymbolType> _symbolType;
    Rectangle _area;
    bool _isVisible = false;
    const Ref<Signal<bool>> _visibilityChanged = make<Signal<bool>>();
    Ref<SwipableList> _list;
    Ref<NivoSlider2> _dots;
};

// The page of the slots. It begins with the page of the list that the lobby's model remembers, and tells the model
// which one is visible.
class SlotsLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    SlotsLobbyPanel() : LobbyListPanel(LobbyType::Slots, "slotsLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
    int findStartScreen() override;
    void onScreenChanged(int index) override;
};

class VipLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    VipLobbyPanel() : LobbyListPanel(LobbyType::VIP, "vipLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
};

class TournamentsLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    TournamentsLobbyPanel() : LobbyListPanel(LobbyType::Tournaments, "tournamentsLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
};

class PersonalLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    PersonalLobbyPanel() : LobbyListPanel(LobbyType::Personal, "personalLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
};

class CasinoLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    CasinoLobbyPanel() : LobbyListPanel(LobbyType::Casino, "casinoLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
};

class ArcadeLobbyPanel : public LobbyListPanel {
    CLASS()
public:
    ArcadeLobbyPanel() : LobbyListPanel(LobbyType::Arcade, "arcadeLobbyPanel") {}

protected:
    Ref<LobbyPages> getPages() override;
};
