#pragma once

#include "common/tasks/TaskSequence.h"

class SpinResult;
class SymbolLocation;

// The symbols that have won a classic machine's jackpot play "#Win_Jackpot", while the clip "jackpotBanner" of its
// stage plays "#Show". Without such symbols it does not start.
class JackpotSymbolsTask : public TaskSequence {
    CLASS()
public:
    explicit JackpotSymbolsTask(Text soundRole) : _soundRole(std::move(soundRole)) {}

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // On the reels of the open room; nobody waits for them.
    static void playSymbols(Ref<List<Ref<SymbolLocation>>> cells);

protected:
    // Null when the result has no jackpot.
    virtual Ref<List<Ref<SymbolLocation>>> findCells(Ref<SpinResult> result) = 0;
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<List<Ref<SymbolLocation>>> currentCells();

    Text _soundRole;
};
