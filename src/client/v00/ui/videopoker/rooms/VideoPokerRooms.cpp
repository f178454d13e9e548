/*
 * Puts together the objects of the three video poker rooms and offers test hands that suit each of
 * them. The factory maps a room's name to a context class. That context first adds what all the
 * rooms share, then its own room manager and game board. The managers later take their test hands
 * from one table, filtered by whether Twos are wild.
 */
#include "v00/ui/videopoker/rooms/VideoPokerRooms.h"

#include "data/lobby/Room.h"
#include "data/videopoker/VideoPokerDealData.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/videopoker/VideoPokerGameBoard.h"
#include "v00/ui/videopoker/VideoPokerMainStage.h"
#include "v00/ui/videopoker/VideoPokerRoomPm.h"
#include "v00/ui/videopoker/VideoPokerSounds.h"
#include "v00/ui/videopoker/rooms/VideoPokerDemoHook.h"

// These names select the context of a room, so a further room needs an entry here as well as its
// own context and manager.
VideoPokerRoomContextFactory::VideoPokerRoomContextFactory()
    : TableRoomContextFactory(RoomType::VideoPoker,
          {{"Deuces", VideoPokerRoomContextDeuces::record().ref()},
              {"Jacks", VideoPokerRoomContextJacks::record().ref()},
              {"Jacks10", VideoPokerRoomContextJacks10::record().ref()}})
{
}

// ---- Contexts ----

void VideoPokerRoomContextBase::createContextBeans()
{
    addContextClass(VideoPokerRoomSignals::record().ref());
    addContextClass(VideoPokerMainStage::record().ref(), "videoPokerMainStage");
    addContextClass(RoomLayoutManager::record().ref(), "layoutManager");
    addContextClass(MainStageLayoutComponent::record().ref(), "mainStageLayoutComponent");
    addContextClass(VideoPokerRoomPm::record().ref());
    addContextClass(VideoPokerSounds::record().ref());
    // The shared objects are registered by now, but the manager and the board aren't, since the
    // derived contexts add them after this method returns.
    createContextBeansSignal()->dispatch(this);
}

// Each room registers its manager under the same name, "roomManager", so that it can be found
// without knowing which room it is.
void VideoPokerRoomContextBase::addGame(const Class& manager, const Class& board)
{
    addContextClass(manager.ref(), "roomManager");
    addContextClass(board.ref());
}

void VideoPokerRoomContextDeuces::createContextBeans()
{
    // The base must come first. It adds the shared objects and dispatches the signal that has to
    // precede the room manager.
    VideoPokerRoomContextBase::createContextBeans();
    addGame(VideoPokerRoomManagerDeuces::record(), VideoPokerGameBoard::record());
}

void VideoPokerRoomContextJacks::createContextBeans()
{
    VideoPokerRoomContextBase::createContextBeans();
    addGame(VideoPokerRoomManagerJacks::record(), VideoPokerGameBoard::record());
}

void VideoPokerRoomContextJacks10::createContextBeans()
{
    VideoPokerRoomContextBase::createContextBeans();
    // This is the only room with the board for several hands. The other two share
    // VideoPokerGameBoard.
    addGame(VideoPokerRoomManagerJacks10::record(), VideoPokerGameBoard_MultipleHands::record());
}

// ---- Test hands ----

using Hands = VideoPokerHookHandGenerator;

// The table holds functions instead of hands, because hands are created at run time and a
// constexpr table can't own them.
static constexpr struct {
    const char* label;
    Ref<VideoPokerHand> (*generate)();
    // A hand can be offered with wild Twos, without them, or in both cases. Hands that contain
    // Twos are only for rooms where these are wild.
    bool withWildTwos, without;
} kTestHands[] = {
    {"Royal Flush", Hands::generateRoyalFlushHand, true, true},
    {"Four Deuces", Hands::generateFourDeucesHand, true, false},
    {"Wild Royal Flush", Hands::generateWildRoyalFlush, true, false},
    {"5 Of A Kind", Hands::generateFiveOfAKind, true, false},
    {"Straight Flush", Hands::generateStraightFlushHand, true, true},
    {"4 of a Kind", Hands::generateFourOFAKindHand, true, true},
    {"Full House", Hands::generateFullHouseHand, true, true},
    {"Flush", Hands::generateFlushHand, true, true},
    {"Straight", Hands::generateStraightHand, true, true},
    {"3 of a Kind", Hands::generateThreeOFAKindHand, true, true},
    {"Two Pair", Hands::generateTwoPairHand, false, true},
    {"Jacks Or Better", Hands::generateJackOrBetterHand, false, true},
};

static Ref<List<Ref<DemoHook>>> testHands(bool areTwosWild)
{
    auto hooks = make<List<Ref<DemoHook>>>();
    // With wild Twos this picks 10 of the 12 hands, leaving out "Two Pair" and "Jacks Or Better".
    // Without them it picks 9, leaving out the three that contain Twos. The hooks keep the order
    // of the table, and each call creates new hands.
    for (auto& hand : kTestHands)
        if (areTwosWild ? hand.withWildTwos : hand.without)
            hooks->push(VideoPokerDemoHook::create(hand.label, hand.generate()));
    return hooks;
}

// The argument has to agree with hasDeucesWild of the same manager, which is true for this room.
Ref<List<Ref<DemoHook>>> VideoPokerRoomManagerDeuces::getDemoHooks() { return testHands(true); }
Ref<List<Ref<DemoHook>>> VideoPokerRoomManagerJacks::getDemoHooks() { return testHands(false); }
Ref<List<Ref<DemoHook>>> VideoPokerRoomManagerJacks10::getDemoHooks() { return testHands(false); }
