#pragma once

#include "runtime/Runtime.h"

class LobbyPm;

// Decides whether a player begins in a room instead of the lobby, and in which. What it has once answered holds until
// the application restarts.
class TutorialHelper : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<TutorialHelper> instance;
    // The room that the advert promised which led the player here; a restart keeps it.
    static inline double tutorialRoomIdFromTrafficSource = -1;

    // Whether the room and the lobby explain themselves.
    virtual bool isLoadInTutorialMode();
    virtual bool isLoadAppStraightToRoom();
    // 0 or less for none.
    virtual double getTutorialRoomId();

private:
    ON_INIT void init() { instance = Ref(this); }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    bool decideStraightToRoom() const;
    double findTutorialRoomId() const;
    double roomIdOf(const Text& uniqueName) const;

    INJECT Ref<LobbyPm> lobbyPm;

    std::optional<bool> _isLoadAppStraightToRoom;
    std::optional<double> _tutorialRoomId;
};
