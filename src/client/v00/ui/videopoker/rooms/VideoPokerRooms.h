#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/table/TableRoomContextFactory.h"
#include "v00/ui/videopoker/VideoPokerRoomManagerBase.h"

// The three video poker rooms: "Deuces" with wild Twos, "Jacks", and "Jacks10" with several hands.

class VideoPokerRoomContextFactory : public TableRoomContextFactory {
    CLASS()
public:
    VideoPokerRoomContextFactory();
};

class VideoPokerRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // Dispatched when a video poker room is created, before its room manager is added, so that modules and scripts can
    // add objects of their own to the room.
    PROPERTY static Ref<Signal<Ref<RoomContextBase>>> createContextBeansSignal() { return beansSignalOf(record()); }

protected:
    void createContextBeans() override;
    UNLISTED void addGame(const Class& manager, const Class& board);
};

class VideoPokerRoomContextDeuces : public VideoPokerRoomContextBase {
    CLASS()
protected:
    void createContextBeans() override;
};

class VideoPokerRoomContextJacks : public VideoPokerRoomContextBase {
    CLASS()
protected:
    void createContextBeans() override;
};

class VideoPokerRoomContextJacks10 : public VideoPokerRoomContextBase {
    CLASS()
protected:
    void createContextBeans() override;
};

class VideoPokerRoomManagerDeuces : public VideoPokerRoomManagerBase {
    CLASS()
public:
    VideoPokerRoomManagerDeuces() : VideoPokerRoomManagerBase("com.orvanta.videopoker.deuces.VideoPokerMainStage") {}
    PROPERTY bool hasDeucesWild() override { return true; }
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
};

class VideoPokerRoomManagerJacks : public VideoPokerRoomManagerBase {
    CLASS()
public:
    VideoPokerRoomManagerJacks() : VideoPokerRoomManagerBase("com.orvanta.videopoker.jacks.VideoPokerMainStage") {}
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
};

class VideoPokerRoomManagerJacks10 : public VideoPokerRoomManagerBase {
    CLASS()
public:
    VideoPokerRoomManagerJacks10() : VideoPokerRoomManagerBase("com.orvanta.videopoker.jacks10.VideoPokerMainStage") {}
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
};
