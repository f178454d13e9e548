/*
 * Gives the rest of the room access to the video poker stage through an interface, and declares
 * the class that implements it. The getters return what initFromRaraClip has built, so the clip
 * and the controls are null before that call. The board is the exception, as it is injected.
 */
#pragma once

#include "common/gui/Destroyable.h"
#include "ui/rooms/IRoomMainStage.h"

class IVideoPokerGameBoard;
class RaraClip;
class RoomDynamicAssetView;
class VideoPokerBetControlPanel;
class VideoPokerDealButton;
class VideoPokerPayTable;
class VideoPokerWinPanel;

class IVideoPokerMainStage : public virtual Destroyable, public virtual IRoomMainStage {
    INTERFACE()
    virtual void initFromRaraClip(Ref<RaraClip> clip) = 0;
    PROPERTY virtual Ref<RaraClip> mainRaraClip() = 0;
    PROPERTY virtual Ref<IVideoPokerGameBoard> gameBoard() = 0;
    PROPERTY virtual Ref<VideoPokerDealButton> dealButton() = 0;
    PROPERTY virtual Ref<VideoPokerBetControlPanel> betControlPanel() = 0;
    PROPERTY virtual Ref<VideoPokerWinPanel> winPanel() = 0;
    UNLISTED Object* object() const override = 0;
};

// Creates the board and the controls of a video poker room.
class VideoPokerMainStage : public Object, public virtual IVideoPokerMainStage {
    CLASS()
public:
    void initFromRaraClip(Ref<RaraClip> clip) override;
    ON_DESTROY void destroy() override;

    PROPERTY Ref<RaraClip> mainRaraClip() override { return _mainClip; }
    PROPERTY Ref<IVideoPokerGameBoard> gameBoard() override { return _gameBoard; }
    PROPERTY Ref<VideoPokerDealButton> dealButton() override { return _dealButton; }
    PROPERTY Ref<VideoPokerBetControlPanel> betControlPanel() override { return _betControlPanel; }
    PROPERTY Ref<VideoPokerWinPanel> winPanel() override { return _winPanel; }

private:
    // Injected through the interface, so this class works the same with one hand or several.
    INJECT Ref<IVideoPokerGameBoard> _gameBoard;
    Ref<RaraClip> _mainClip;
    Ref<VideoPokerDealButton> _dealButton;
    Ref<VideoPokerBetControlPanel> _betControlPanel;
    Ref<VideoPokerWinPanel> _winPanel;
    // Has no getter, as the interface doesn't offer the table. The stage keeps it to destroy it
    // with the rest.
    Ref<VideoPokerPayTable> _payTable;
    Value _challengeViewManager;
    Ref<List<Ref<RoomDynamicAssetView>>> _dynamicAssetViews;
};
