#pragma once

#include "runtime/Runtime.h"

class LobbyType;
class TaskSequence;

// What code outside the lobby's screens may ask of them.
class ISelvinaLobbyManager : public Interface {
    INTERFACE()
    // Nothing happens when that page is shown already.
    virtual void gotoToLobby(Ref<LobbyType> target, bool animate) = 0;
    // With the second phase of the popups that greet the player, before it runs. Listeners append their own.
    PROPERTY virtual Ref<Signal<Ref<TaskSequence>>> loginPhase2Tasks() = 0;
};

class SelvinaLobbyManagerService : public Object {
    CLASS()
public:
    // The last manager that was made; it is not kept alive for that.
    PROPERTY static Ref<ISelvinaLobbyManager> instance() { return as<ISelvinaLobbyManager>(_instance.get()); }
    PROPERTY static void setInstance(Ref<ISelvinaLobbyManager> manager) { _instance = Ref(manager.object()); }

private:
    static inline Weak<Object> _instance;
};
