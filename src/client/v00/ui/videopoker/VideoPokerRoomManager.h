#pragma once

#include "ui/rooms/IRoomManager.h"

class IVideoPokerMainStage;
class VideoPokerRoomSignals;

class IVideoPokerRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<VideoPokerRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IVideoPokerMainStage> videoPokerMainStage() = 0;
    // Whether Twos stand for any card, and so are held by themselves.
    PROPERTY virtual bool hasDeucesWild() = 0;
};

class VideoPokerRoomManager : public Object {
    CLASS()
public:
    // Null outside a video-poker room.
    static inline Ref<IVideoPokerRoomManager> instance;
};
