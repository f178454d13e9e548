#pragma once

#include "starpak/ui/RaraClip.h"

class LobbyType;

// Where the top bar shows the player's balance.
class IUserBalanceView : public Interface {
    INTERFACE()
    // It has the labels "#Highlight_Show" and "#Highlight_Hide". Null when the art has none.
    virtual Ref<RaraClip> getCoinsLauncherTargetHighlightClip() = 0;
};

class ITopBarView : public Interface {
    INTERFACE()
    // Builds it, once after the login.
    virtual void init() = 0;
    PROPERTY virtual Ref<RaraClip> view() = 0;
    virtual Ref<IUserBalanceView> getUserBalanceView() = 0;
    virtual void changeToRoomState() = 0;
    virtual void changeToLobbyState(Ref<LobbyType> lobbyType) = 0;
    virtual Ref<RaraClip> getUserBalanceClip() = 0;
};

// Where everybody finds the top bar.
class TopBarViewHelper : public Object {
    CLASS()
public:
    // Null before it exists.
    static Ref<ITopBarView> getInstance() { return _instance; }
    static void setInstance(Ref<ITopBarView> instance) { _instance = instance; }

private:
    static inline Ref<ITopBarView> _instance;
};

// The bar above the lobby and the rooms. There is none yet.
class TopBarViewBase : public Object, public virtual ITopBarView {
    CLASS()
public:
    void init() override {}
    Ref<RaraClip> view() override { return nullptr; }
    Ref<IUserBalanceView> getUserBalanceView() override { return nullptr; }
    void changeToRoomState() override {}
    void changeToLobbyState(Ref<LobbyType>) override {}
    Ref<RaraClip> getUserBalanceClip() override { return nullptr; }
};
