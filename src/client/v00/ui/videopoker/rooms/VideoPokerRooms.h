#pragma once

#include "gameBase/RoomContextBase.h"
#include "v00/ui/videopoker/VideoPokerRoomManagerBase.h"

// The three kinds of video poker: "Deuces" with wild Twos, "Jacks", and "Jacks10" with several hands.

class VideoPokerRoomContextFactory : public Object, public virtual IRoomContextFactory {
    CLASS()
public:
    Ref<IRoomContext> createRoomContext(Text name) override;
    PROPERTY Ref<RoomType> roomType() override;
};

class VideoPokerRoomContextBase : public RoomContextBase {
    CLASS()
public:
    // For modules and scripts that add objects of their own. A restart drops its listeners.
    PROPERTY static Ref<Signal<Ref<VideoPokerRoomContextBase>>> createContextBeansSignal();

protected:
    void createContextBeans() override;
    UNLISTED void addGame(const Class& manager, const Class& board);

private:
    static inline Ref<Signal<Ref<VideoPokerRoomContextBase>>> _createContextBeansSignal;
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
