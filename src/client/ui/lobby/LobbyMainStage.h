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

// Looks after the lobby's main clip: its pages, of which one is shown, the control panel and what stands around them.
// It serves one lobby after the other; its parts are made anew for each.
class LobbyMainStage : public Object {
    CLASS()
public:
    static inline Ref<LobbyMainStage> instance;
    LobbyMainStage() { instance = this; }

    // A part that fails is left out.
    virtual void processClip(Ref<RaraClip> mainContainer);
    // Null while no lobby is built.
    PROPERTY Ref<RaraClip> mainContainer() const { return _mainContainer; }
    virtual void destroy();
    void destroyByContext();

    // Null for a type that has no page.
    Ref<ILobbyPanel> getLobbyPanel(Ref<LobbyType> lobbyType);
    // At once, and hides all others.
    void switchView(Ref<LobbyType> lobbyType);
    // There is one change of the page at a time. Answers whether one was under way.
    bool cancelTransition();
    void runTransition(Ref<ITask> transition);

    // In the coordinates of the main clip: what the layout has left free, and the whole screen.
    virtual void layOut(Rectangle area, Rectangle screen);
    // Pins to the edges of the screen what belongs there.
    void doPostLayout();

    // Between two lobbies, this is the one for the next lobby.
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
    // A module's; it may be none.
    Ref<Object> challengeLobbyView;
    Ref<List<Ref<LobbyDynamicAssetView>>> dynamicAssetViews;
    // For each page, the first entry that the player saw of its list last.
    const Ref<Map<Ref<LobbyType>, int>> listPositions = make<Map<Ref<LobbyType>, int>>();

private:
    virtual Ref<LobbyControlPanelView> createControlPanel() = 0;
    // Those that the art has.
    std::vector<Ref<ILobbyPanel>> pages() const;

    Ref<RaraClip> _mainContainer;
    Ref<FireJackpotLobbyGeneralIndicatorView> _fireJackpotIndicator;
    Ref<ITask> _transition;
};

class LobbyMainStageMobile : public LobbyMainStage {
    CLASS()
public:
    LobbyMainStageMobile();

private:
    Ref<LobbyControlPanelView> createControlPanel() override;
};

// That of the desktops.
class LobbyMainStageWeb : public LobbyMainStage {
    CLASS()
public:
    LobbyMainStageWeb();
    void processClip(Ref<RaraClip> mainContainer) override;
    void layOut(Rectangle area, Rectangle screen) override;
    void destroy() override;

    Ref<FriendsStripePanel> friendsStripePanel;

private:
    Ref<LobbyControlPanelView> createControlPanel() override;
};
