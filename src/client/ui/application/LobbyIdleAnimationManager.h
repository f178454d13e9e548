#pragma once

#include "ui/application/IdleAnimationPlayer.h"

class Container;
class RaraClip;

// Chooses which part of the lobby plays its idle animation next. The lobby decides when.
class LobbyIdleAnimationManager : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<LobbyIdleAnimationManager> instance;

    // ---- For the parts of the lobby ----
    // Plays the clip "idleAnimation", which may be nested anywhere in the container, from its label "#Play". Returns
    // false if there is no such clip.
    static bool playDefaultIdleAnimation(Ref<Container> container);
    static bool playDeepChild(Ref<Container> container, Text childName, Text frameLabel);
    // Plays the child with this name from the label. Unlike playDeepChild(), it only looks at the direct children of
    // the container.
    static bool playChild(Ref<Container> container, Text childName, Text frameLabel);
    // Makes the animation clips ignore touches, so that these reach what is below them.
    static void fishAndInitIdleAnimation(Ref<Container> parent, Text idleAnimationFqdn = "idleAnimation");
    void addPlayer(Ref<IdleAnimationPlayer> player);
    void removePlayer(Ref<IdleAnimationPlayer> player);

    // ---- For the lobby ----
    void playRandomAnimation();
    // Plays the idle animation of a random room. The list contains the rooms on the visible page of the lobby.
    void playRandomPageIdleAnimation(Ref<List<Ref<IdleAnimationPlayer>>> players);
    void stopIdleAnimations() { _enabled = false; }

    // For testers: switches all idle animations on or off.
    void toggleGlobalEnabled();
    PROPERTY bool enabled() const { return _enabled && _globalEnabled; }

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

private:
    void resumeIdleAnimations() { _enabled = true; }

    Ref<List<Ref<IdleAnimationPlayer>>> _players = make<List<Ref<IdleAnimationPlayer>>>();
    // The random order in which the parts of the lobby play their idle animations, as indexes into _players. The last
    // one is used next.
    Ref<List<int>> _order = make<List<int>>();
    Ref<IdleAnimationPlayer> _lastPagePlayer;
    // Whether the lobby plays idle animations. False while the lobby is hidden.
    bool _enabled = true;
    bool _globalEnabled = true;
};
