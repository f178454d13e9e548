#pragma once

#include "runtime/Runtime.h"

class LobbyType;
class TaskSequence;

// The functions of the lobby that other screens can use.
class ISelvinaLobbyManager : public Interface {
    INTERFACE()
    // Opens this page of the lobby. Does nothing if the page is shown already.
    virtual void gotoToLobby(Ref<LobbyType> target, bool animate) = 0;
    // Dispatched after the login, before the second group of popups is shown. Carries the tasks that show them, to
    // which listeners can add their own.
    PROPERTY virtual Ref<Signal<Ref<TaskSequence>>> loginPhase2Tasks() = 0;
};

class SelvinaLobbyManagerService : public Object {
    CLASS()
public:
    // The lobby's manager that was created last. This is a weak reference, which doesn't keep the manager alive.
    PROPERTY static Ref<ISelvinaLobbyManager> instance() { return as<ISelvinaLobbyManager>(_instance.get()); }
    PROPERTY static void setInstance(Ref<ISelvinaLobbyManager> manager) { _instance = Ref(manager.object()); }

private:
    static inline Weak<Object> _instance;
};
