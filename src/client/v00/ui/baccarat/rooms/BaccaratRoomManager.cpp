/*
 * Supplies the baccarat parts that the shared card room manager asks for: model, stage, sounds,
 * popup and presenter. The Macau variant builds the table from its own clip classes and presents
 * games through a BaccaratGameEventProcessor. For testers, it also offers prepared hands, each of
 * which becomes a hook that sends its cards to the server when called.
 */
#include "v00/ui/baccarat/rooms/BaccaratRoomManager.h"

#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "v00/ui/baccarat/BaccaratGameEventProcessor.h"
#include "v00/ui/baccarat/BaccaratMainStage.h"
#include "v00/ui/baccarat/BaccaratSounds.h"
#include "v00/ui/baccarat/BaccaratViews.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"

// ---- The manager ----

Ref<TablePm> BaccaratRoomManagerBase::driver() { return baccaratRoomPm; }
Ref<ITableMainStage> BaccaratRoomManagerBase::tableStage() { return _mainStage; }
Ref<TableSounds> BaccaratRoomManagerBase::sounds() { return BaccaratSounds::instance; }

Ref<TableKickedOutPopup> BaccaratRoomManagerBase::createKickedOutPopup()
{
    return make<BaccaratPlayerKickedOutPopup>();
}

bool BaccaratRoomManagerBase::isBuildingHalted(bool after)
{
    // The two hooks have separate names, so a script can step in before the table is built or
    // after it.
    return after ? notifyAspect<"BaccaratRoomManagerBase.initializeRoom.after">()
                 : notifyAspect<"BaccaratRoomManagerBase.initializeRoom.before">();
}

void BaccaratRoomManagerBase::onRoomDestroyed()
{
    // The constructor has set this. It is cleared before the base class cleans up, so code called
    // from there finds no open room.
    BaccaratRoomManager::instance = nullptr;
    CardRoomManagerBase::onRoomDestroyed();
}

void BaccaratRoomManagerMacau::initializeRoom()
{
    buildTable("com.orvanta.baccarat.macau.BaccaratMainStage", "com.orvanta.baccarat.BetChip");
}

Ref<CardTablePresenter> BaccaratRoomManagerMacau::createPresenter()
{
    return make<BaccaratGameEventProcessor>(mainStage());
}

// ---- For testers ----

Ref<List<Ref<DemoHook>>> BaccaratRoomManagerBase::getDemoHooks()
{
    // Each row has a label, the Player's cards and the Banker's cards. A side has two or three
    // cards, or none as in the first row, which sends two empty lists.
    const struct {
        const char* label;
        std::vector<int> player, banker;
    } prepared[] = {
        {"ALPHA-1", {}, {}},
        {"Player Wins", {12, 9}, {6, 10}},
        {"Banker Wins", {5, 8}, {12, 8}},
        {"Tie", {1, 10}, {1, 10}},
        {"Pairs", {6, 6}, {6, 6}},
        {"Naturals", {6, 3}, {3, 6}},
        {"Player Natural", {6, 3}, {3, 4}},
        {"Banker Natural", {4, 3}, {3, 6}},
        {"Banker takes card", {13, 7}, {7, 4, 7}},
        {"All take card", {10, 10}, {6, 6}},
        {"test", {3, 3, 9}, {6, 9, 6}},
    };
    auto hooks = make<List<Ref<DemoHook>>>();
    for (auto& [label, player, banker] : prepared)
        hooks->push(make<BaccaratDemoHook>(label, make<List<int>>(player), make<List<int>>(banker))->getDemoHook());
    return hooks;
}

Ref<DemoHook> BaccaratDemoHook::getDemoHook()
{
    return make<DemoHook>(_label)->setCallback({this, &BaccaratDemoHook::send});
}

void BaccaratDemoHook::send()
{
    // The field names are part of the request that "prepareCards" receives. No handler is passed
    // for its answer.
    auto request = make<GenericData>()->add("playerCards", _playerCards)->add("bankerCards", _bankerCards);
    make<OrvixRPC>("baccaratFacade", "prepareCards", request)->call();
}
