#pragma once

#include "v00/ui/cards/CardRoomManagerBase.h"

class BaccaratGameData;
class BaccaratRoomPm;
class BaccaratRoomSignals;
class IBaccaratMainStage;

class IBaccaratRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<BaccaratRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IBaccaratMainStage> mainStage() = 0;
};

// The baccarat room that is open.
class BaccaratRoomManager : public Object {
    CLASS()
public:
    // Null outside one.
    static inline Ref<IBaccaratRoomManager> instance;
};

// The room holds one for scripts, and doesn't call it: results are the event processor's to show.
class IBaccaratResultHandler : public Interface {
    INTERFACE()
    virtual void processGameData(Ref<BaccaratGameData> gameData) = 0;
};

class BaccaratResultHandler : public Object, public virtual IBaccaratResultHandler {
    CLASS()
public:
    void processGameData(Ref<BaccaratGameData>) override {}
};

class BaccaratRoomManagerBase : public CardRoomManagerBase, public virtual IBaccaratRoomManager {
    CLASS()
public:
    BaccaratRoomManagerBase() { BaccaratRoomManager::instance = this; }

    PROPERTY Ref<BaccaratRoomSignals> signals() override { return _signals; }
    PROPERTY Ref<IBaccaratMainStage> mainStage() override { return _mainStage; }
    Ref<List<Ref<DemoHook>>> getDemoHooks() override;

    INJECT Ref<BaccaratRoomPm> baccaratRoomPm;
    INJECT_ID("baccaratResultHandler") Ref<IBaccaratResultHandler> baccaratResultHandler;

protected:
    Ref<TablePm> driver() override;
    Ref<ITableMainStage> tableStage() override;
    Ref<TableSounds> sounds() override;
    Ref<TableKickedOutPopup> createKickedOutPopup() override;
    bool isBuildingHalted(bool after) override;
    void onRoomDestroyed() override;

private:
    INJECT Ref<BaccaratRoomSignals> _signals;
    INJECT_ID("baccaratMainStage") Ref<IBaccaratMainStage> _mainStage;
};

class BaccaratRoomManagerMacau : public BaccaratRoomManagerBase {
    CLASS(in macau)
protected:
    void initializeRoom() override;
    Ref<CardTablePresenter> createEventProcessor() override;
};

// With it a tester has the server deal these numbers in the next game.
class BaccaratDemoHook : public Object {
    CLASS()
public:
    BaccaratDemoHook(Text label, Ref<List<int>> playerCards, Ref<List<int>> bankerCards)
        : _label(std::move(label)), _playerCards(std::move(playerCards)), _bankerCards(std::move(bankerCards))
    {
    }
    Ref<DemoHook> getDemoHook();

private:
    void send();

    Text _label;
    Ref<List<int>> _playerCards, _bankerCards;
};
