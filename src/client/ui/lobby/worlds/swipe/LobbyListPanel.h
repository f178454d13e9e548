#pragma once

#include "ui/lobby/ILobbyPanel.h"
#include "ui/lobby/LobbyType.h"

class LobbyListScreen;
class LobbyPage;
class NivoSlider2;
class RoomSymbolType;
class SwipableList;

using LobbyPages = List<Ref<LobbyPage>>;

// A page of the lobby that shows one of the server's lists. The list's pages are cut into screens that the player
// swipes through; only the screen on show and its neighbours have tiles, and a hidden page has none.
//
// Its clip stands at the origin of the main clip, and names the shape of its logos in the client property
// "roomSymbolType". It has a "listHolder", and may have a "pageBackground", a "title" above the list, a
// "pageDotsHolder" below it and an "emptyMessage".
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

    // Null while it shows no list.
    PROPERTY Ref<SwipableList> swipableList() const { return _list; }

protected:
    LobbyListPanel(Ref<LobbyType> lobbyType, Text instanceName);
    // It may be null.
    virtual Ref<LobbyPages> getPages() = 0;
    // Which screen comes first.
    virtual int findStartScreen();
    virtual void onScreenChanged(int index);

    Ref<List<Ref<LobbyListScreen>>> _screens = make<List<Ref<LobbyListScreen>>>();

private:
    void rebuild();
    // Puts what stands above and below the list into its place, and answers what is left.
    Rectangle placeFrame();
    void cutIntoScreens(Rectangle area);
    void showList(Rectangle area);
    void releaseList();
    void updateLocks();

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

// It tells the lobby's model which of the server's pages it shows, and begins with that one.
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
