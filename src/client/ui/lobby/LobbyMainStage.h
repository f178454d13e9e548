#pragma once

#include "runtime/Geometry.h"
#include "ui/lobby/LobbyType.h"

class ArcadeLobbyPanel;
class CasinoLobbyPanel;
class FireJackpotLobbyGeneralIndicatorView;
class FloatingPanel;
class FriendsStripePanel;
class ILobbyPanel;
class ITask;
class LobbyBackground;
class LobbyControlPanelView;
class LobbyDynamicAssetView;
class ParallaxLobbyView;
class PersonalLobbyPanel;
class RaraClip;
class SlotsLobbyPanel;
class TournamentsLobbyPanel;
class VipLobbyPanel;

// Manages the lobby's main clip: its pages, of which one is shown, the control panel, and everything around them. The
// object is used for one lobby after the other, but creates its parts again for each.
class LobbyMainStage : public Object {
    CLASS()
public:
    static inline Ref<LobbyMainStage> instance;
    LobbyMainStage() { instance = this; }

    // Builds all parts of the lobby. A part that fails is left out.
    virtual void processClip(Ref<RaraClip> mainContainer);
    // The lobby's main clip, or null while there is no lobby.
    PROPERTY Ref<RaraClip> mainContainer() const { return _mainContainer; }
    virtual void destroy();
    void destroyByContext();

    // Returns the page of this type, or null if there is none.
    Ref<ILobbyPanel> getLobbyPanel(Ref<LobbyType> lobbyType);
    // Shows this page at once, without an animation, and hides all others.
    void switchView(Ref<LobbyType> lobbyType);
    // Stops the running change from one page to another. Returns false if there was none.
    bool cancelTransition();
    void runTransition(Ref<ITask> transition);

    // Arranges the pages. Both rectangles are in the coordinates of the main clip: the area that the layout has left
    // free, and the whole screen.
    void layOut(Rectangle area, Rectangle screen);
    // Moves the floating panels to the edges of the screen.
    void doPostLayout();

    // The lobby's bar of buttons. Between two lobbies, this is already the one for the next lobby.
    Ref<LobbyControlPanelView> controlPanel;
    Ref<SlotsLobbyPanel> slotsLobbyList;
    Ref<VipLobbyPanel> vipLobbyList;
    Ref<TournamentsLobbyPanel> tournamentLobbyList;
    Ref<PersonalLobbyPanel> personalLobbyList;
    Ref<CasinoLobbyPanel> casinoLobbyList;
    Ref<ArcadeLobbyPanel> arcadeLobbyList;
    Ref<ParallaxLobbyView> parallaxLobbyView;
    Ref<List<Ref<FloatingPanel>>> leftFloatingPanels, rightFloatingPanels;
    Ref<LobbyBackground> lobbyBackground;
    // The view of the lobby's challenges, which a module provides. May be null.
    Ref<Object> challengeLobbyView;
    Ref<List<Ref<LobbyDynamicAssetView>>> dynamicAssetViews;
    // For each page, the first entry that was visible when the player last saw its list.
    const Ref<Map<Ref<LobbyType>, int>> listPositions = make<Map<Ref<LobbyType>, int>>();

protected:
    // Arranges the pages, and what belongs to them, in the area above the control panel.
    virtual void layOutPages(Rectangle area, Rectangle screen);

private:
    virtual Ref<LobbyControlPanelView> createControlPanel() = 0;
    // Returns the pages for which there is art.
    std::vector<Ref<ILobbyPanel>> pages() const;

    Ref<RaraClip> _mainContainer;
    Ref<FireJackpotLobbyGeneralIndicatorView> _fireJackpotIndicator;
    Ref<ITask> _transition;
};

// Manages the lobby's main clip on phones and tablets.
class LobbyMainStageMobile : public LobbyMainStage {
    CLASS()
public:
    LobbyMainStageMobile();

private:
    Ref<LobbyControlPanelView> createControlPanel() override;
};

// Manages the lobby's main clip on desktops, which also shows what friends are doing.
class LobbyMainStageWeb : public LobbyMainStage {
    CLASS()
public:
    LobbyMainStageWeb();
    void processClip(Ref<RaraClip> mainContainer) override;
    void destroy() override;

    Ref<FriendsStripePanel> friendsStripePanel;

private:
    void layOutPages(Rectangle area, Rectangle screen) override;
    Ref<LobbyControlPanelView> createControlPanel() override;
};
