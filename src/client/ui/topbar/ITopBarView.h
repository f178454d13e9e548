#pragma once

#include "runtime/Runtime.h"

class Container;
class ITask;
class LobbyType;
class RaraClip;
class RaraClipsImageCache;
class SmartButton;

// Where the top bar shows the player's balance.
class IUserBalanceView : public Interface {
    INTERFACE()
    // It has the labels "#Highlight_Show" and "#Highlight_Hide". Null when the art has none.
    virtual Ref<RaraClip> getCoinsLauncherTargetHighlightClip() = 0;
};

// Where it shows the level, for those who celebrate a new one. Both are null when the art has none.
class IXpLevelView : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> getLevelUpHighlightClip() = 0;
    virtual Ref<Container> getLevelUpMessageHolder() = 0;
};

// The bar above the lobby and the rooms, as the rest of the program sees it.
class ITopBarView : public Interface {
    INTERFACE()
    // On the virtual stage; the lobby and the rooms begin there.
    virtual double getGlobalBottomY() = 0;
    // Builds it, once after the login.
    virtual void init() = 0;
    // Another one after the device has turned.
    PROPERTY virtual Ref<RaraClip> view() = 0;
    // Lights up balance and XP together, or lets them fade.
    virtual Ref<ITask> getHighlightVisibilityTask(bool visible) = 0;
    virtual Ref<IXpLevelView> getXpLevelView() = 0;
    virtual Ref<IUserBalanceView> getUserBalanceView() = 0;
    virtual void changeToRoomState() = 0;
    virtual void changeToLobbyState(Ref<LobbyType> lobbyType) = 0;
    virtual Ref<RaraClip> getUserBalanceClip() = 0;
    virtual Ref<SmartButton> getBackToLobbyClip() = 0;
    virtual void changeToRoomLoadingState() = 0;
    virtual Ref<Signal<>> getPlayerProfileClickedSignal() = 0;
    PROPERTY virtual Ref<RaraClipsImageCache> profilePicturesCache() = 0;
    // The package whose art announces the next message in the inbox.
    virtual void setNewMessageIndicatorPakName(Text name) = 0;
};

// Where everybody finds the top bar.
class TopBarViewHelper : public Object {
    CLASS()
public:
    // Null before it is built, and after its end.
    static Ref<ITopBarView> getInstance() { return _instance; }
    PROPERTY static void setInstance(Ref<ITopBarView> instance) { _instance = instance; }

private:
    static inline Ref<ITopBarView> _instance;
};
