/*
 * Declares the shared base of the video poker rooms, which a subclass completes by passing the
 * linkage name of its main clip. The signals, stage, layout manager and models are injected, and
 * the private handlers connect them: a deal request comes in through the signals, and the
 * responses arrive the same way.
 */
#pragma once

#include "v00/ui/common/RoomManagerBase.h"
#include "v00/ui/videopoker/VideoPokerRoomManager.h"

class IGameRoomLayoutManager;
class UserPm;
class VideoPokerDealResponse;
class VideoPokerRoomPm;

// Builds a video poker room, takes the bet from the player's balance and shows the win.
class VideoPokerRoomManagerBase : public RoomManagerBase, public virtual IVideoPokerRoomManager {
    CLASS()
public:
    PROPERTY Ref<VideoPokerRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<RoomSignalsBase> signalsBase() override;
    PROPERTY Ref<IVideoPokerMainStage> videoPokerMainStage() override { return _mainStage; }
    // A room where Twos are wild overrides this, and the board then holds them on its own.
    PROPERTY bool hasDeucesWild() override { return false; }
    Ref<RaraClip> getMainStageClip() override;
    Ref<RemoteAssets> getRoomPakUrls() override;
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;
    Text getRoomLogoutStatsString() override { return Text("Games Played: ") + _gamesPlayed; }

protected:
    explicit VideoPokerRoomManagerBase(Text mainClipLinkage);

    void addCommonAssets(Ref<RemoteAssets>) override {}
    void addDynamicContentAssets(Ref<RemoteAssets>) override {}
    PROPERTY bool lazyLoadingAllowed() override { return true; }
    void initializeRoomManagerPostLoad() override;
    // Builds the stage between the two aspects of initializeRoomManagerPostLoad. An override has
    // to leave a main clip, which the layout needs next.
    virtual void initializeRoom();
    void onRoomDestroyed() override;

private:
    void setControlsEnabled(bool enabled);
    void onDealRequest(Ref<List<int>> heldCardIndices);
    void onDealFailedNotEnoughMoney();
    void onDealResponseArrived(Ref<VideoPokerDealResponse> response);
    void onAllCardsRevealed();

    INJECT Ref<VideoPokerRoomSignals> _signals;
    INJECT_ID("videoPokerMainStage") Ref<IVideoPokerMainStage> _mainStage;
    INJECT_ID("layoutManager") Ref<IGameRoomLayoutManager> _layoutManager;
    INJECT Ref<VideoPokerRoomPm> _roomPm;
    INJECT Ref<UserPm> _userPm;
    Text _mainClipLinkage;
    int _gamesPlayed = 0;
};
