#pragma once

#include "runtime/Runtime.h"

class Container;
class ITask;
class LobbyType;
class RaraClip;
class RaraClipsImageCache;
class SmartButton;

// The part of the top bar that shows the player's balance.
class IUserBalanceView : public Interface {
    INTERFACE()
    // Returns the clip that is highlighted when coins arrive, or null if the art has none. Its labels are
    // "#Highlight_Show" and "#Highlight_Hide".
    virtual Ref<RaraClip> getCoinsLauncherTargetHighlightClip() = 0;
};

// The part of the top bar that shows the player's level, and where a new level is celebrated. Its functions return null
// if the art doesn't contain the clip.
class IXpLevelView : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> getLevelUpHighlightClip() = 0;
    virtual Ref<Container> getLevelUpMessageHolder() = 0;
};

// The bar above the lobby and the rooms.
class ITopBarView : public Interface {
    INTERFACE()
    // Returns the y coordinate of the bar's lower edge on the virtual stage. The lobby and the rooms begin there.
    virtual double getGlobalBottomY() = 0;
    // Creates the bar. Called once, after the login.
    virtual void init() = 0;
    // The bar's clip. It is replaced when the device is rotated.
    PROPERTY virtual Ref<RaraClip> view() = 0;
    // Returns a task that turns the highlight of the balance and the XP on or off.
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
    // Sets the package with the art that announces the next message in the inbox.
    virtual void setNewMessageIndicatorPakName(Text name) = 0;
};

// Gives access to the top bar.
class TopBarViewHelper : public Object {
    CLASS()
public:
    // Returns the top bar. Returns null before it is created, and after it has been destroyed.
    static Ref<ITopBarView> getInstance() { return _instance; }
    PROPERTY static void setInstance(Ref<ITopBarView> instance) { _instance = instance; }

private:
    static inline Ref<ITopBarView> _instance;
};
