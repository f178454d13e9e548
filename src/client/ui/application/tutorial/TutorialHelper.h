#pragma once

#include "runtime/Runtime.h"

class LobbyPm;

// Decides whether a player begins in a room instead of the lobby, and in which room. The decisions stay the same until
// the application restarts.
class TutorialHelper : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TutorialHelper> instance;
    // The room that was promised by the advert through which the player came, or -1. A restart keeps the value.
    static inline double tutorialRoomIdFromTrafficSource = -1;

    // Returns whether the room and the lobby show the tutorial.
    virtual bool isLoadInTutorialMode();
    virtual bool isLoadAppStraightToRoom();
    // Returns the id of the room in which the player begins, or 0 or less if there is none.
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
