#pragma once

#include "ui/rooms/IRoomManager.h"

class IVideoPokerMainStage;
class VideoPokerRoomSignals;

class IVideoPokerRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<VideoPokerRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IVideoPokerMainStage> videoPokerMainStage() = 0;
    // Returns whether Twos are wild cards. They are held automatically then.
    PROPERTY virtual bool hasDeucesWild() = 0;
};

class VideoPokerRoomManager : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a video poker room.
    static inline Ref<IVideoPokerRoomManager> instance;
};
