#pragma once

#include "ui/application/IdleAnimationPlayer.h"

class Container;
class RaraClip;

// Chooses which part of the lobby plays its idle animation next. The lobby says when.
class LobbyIdleAnimationManager : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<LobbyIdleAnimationManager> instance;

    // ---- For the parts ----
    // The clip "idleAnimation", anywhere in the container, from its label "#Play". Answers whether there is one.
    static bool playDefaultIdleAnimation(Ref<Container> container);
    static bool playDeepChild(Ref<Container> container, Text childName, Text frameLabel);
    // Of a child of the container itself.
    static bool playChild(Ref<Container> container, Text childName, Text frameLabel);
    // The clip then takes no touches from what it lies on.
    static void fishAndInitIdleAnimation(Ref<Container> parent, Text idleAnimationFqdn = "idleAnimation");
    void addPlayer(Ref<IdleAnimationPlayer> player);
    void removePlayer(Ref<IdleAnimationPlayer> player);

    // ---- For the lobby ----
    void playRandomAnimation();
    // One of the rooms on the page that is shown.
    void playRandomPageIdleAnimation(Ref<List<Ref<IdleAnimationPlayer>>> players);
    void stopIdleAnimations() { _enabled = false; }

    // For testers.
    void toggleGlobalEnabled();
    PROPERTY bool enabled() const { return _enabled && _globalEnabled; }

    ON_INIT void init();
    ON_DESTROY void destroy();

private:
    void resumeIdleAnimations() { _enabled = true; }

    Ref<List<Ref<IdleAnimationPlayer>>> _players = make<List<Ref<IdleAnimationPlayer>>>();
    // Places in the list, shuffled; taken from the end.
    Ref<List<int>> _order = make<List<int>>();
    Ref<IdleAnimationPlayer> _lastPagePlayer;
    // False while the lobby is hidden.
    bool _enabled = true;
    bool _globalEnabled = true;
};
