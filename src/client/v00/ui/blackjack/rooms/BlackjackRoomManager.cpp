/*
 * Connects the general card room manager with the blackjack parts: its overrides supply the model,
 * stage, sounds, popup and presenter, and the Nevada variant names the assets from which the table
 * is built. The rest serves testers, who pick a prepared set of cards that is then sent to the
 * server.
 */
#include "v00/ui/blackjack/rooms/BlackjackRoomManager.h"

#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "v00/ui/blackjack/BlackjackControls.h"
#include "v00/ui/blackjack/BlackjackGameEventProcessor.h"
#include "v00/ui/blackjack/BlackjackMainStage.h"
#include "v00/ui/blackjack/BlackjackSounds.h"
#include "v00/ui/blackjack/BlackjackViews.h"
#include "v00/ui/blackjack/pm/BlackjackRoomPm.h"

// ---- The manager ----

Ref<BlackjackPlayerView> BlackjackRoomManagerBase::getAppUserView()
{
    return _mainStage->playersView()->getAppUserView();
}

Ref<TablePm> BlackjackRoomManagerBase::driver() { return blackjackRoomPm; }
Ref<ITableMainStage> BlackjackRoomManagerBase::tableStage() { return _mainStage; }
Ref<TableSounds> BlackjackRoomManagerBase::sounds() { return BlackjackSounds::instance; }

Ref<TableKickedOutPopup> BlackjackRoomManagerBase::createKickedOutPopup()
{
    return make<BlackjackPlayerKickedOutPopup>();
}

// Called for both ends of the room's building; `after` selects which of the two aspect hooks is
// asked.
bool BlackjackRoomManagerBase::isBuildingHalted(bool after)
{
    return after ? notifyAspect<"BlackjackRoomManagerBase.initializeRoom.after">()
                 : notifyAspect<"BlackjackRoomManagerBase.initializeRoom.before">();
}

void BlackjackRoomManagerBase::onRoomDestroyed()
{
    // The constructor sets this pointer, so it must be cleared here, or it would keep referring to
    // a closed room.
    BlackjackRoomManager::instance = nullptr;
    CardRoomManagerBase::onRoomDestroyed();
}

void BlackjackRoomManagerNevada::initializeRoom()
{
    buildTable("com.orvanta.blackjack.nevada.BlackjackMainStage", "com.orvanta.blackjack.BetChip");
}

Ref<CardTablePresenter> BlackjackRoomManagerNevada::createPresenter()
{
    return make<BlackjackGameEventProcessor>(mainStage());
}

// ---- For testers ----

Ref<List<Ref<DemoHook>>> BlackjackRoomManagerBase::getDemoHooks()
{
    // The values are sent to the server as the target, so their order matters: Dealer is 0 and
    // Player is 1.
    enum { Dealer, Player };
    // Cards are listed by value, with 1 for an ace. The two hooks labelled "Split - win one lose
    // one" belong together: the player's 8, 8, 10, 7 make hands of 18 and 15 after the split, and
    // the dealer's 7 and 10 make 17, which beats only the second.
    const struct {
        int target;
        std::vector<int> cards;
        const char* label;
    } prepared[] = {
        {Dealer, {1, 10}, "Insurance - protects"},
        {Dealer, {1, 5}, "Insurance - miss"},
        {Dealer, {8, 5, 10}, "Dealer will loose"},
        {Dealer, {10, 1}, "Dealer has Blackjack"},
        {Player, {5, 5}, "Player can Split"},
        {Player, {10, 1}, "Player has Blackjack"},
        {Player, {10, 3, 8}, "Player will have Blackjack"},
        {Player, {10, 2, 8}, "Player double to 20"},
        {Player, {8, 8, 10, 7}, "Split - win one lose one"},
        {Dealer, {7, 10}, "Split - win one lose one"},
        {Player, {1, 1, 1, 1, 1, 1}, "Player - only 1s"},
    };
    auto hooks = make<List<Ref<DemoHook>>>();
    for (auto& [target, cards, label] : prepared)
        hooks->push(make<BlackjackDemoHook>(target, make<List<int>>(cards), label)->getDemoHook());
    return hooks;
}

Ref<DemoHook> BlackjackDemoHook::getDemoHook()
{
    return make<DemoHook>(_label)->setCallback({this, &BlackjackDemoHook::send});
}

void BlackjackDemoHook::send()
{
    // The keys "target" and "cards" are part of the call's format. No handler is attached, so the
    // tester gets no reply from here.
    auto request = make<GenericData>()->add("target", _target)->add("cards", _cards);
    make<OrvixRPC>("blackjackFacade", "prepareCards", request)->call();
}
