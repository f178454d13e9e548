#pragma once

#include "common/tasks/TaskSequence.h"

class SpinResult;
class SymbolLocation;

// Animates the symbols that have won a classic machine's jackpot: they play "#Win_Jackpot", and the stage's clip
// "jackpotBanner" plays "#Show". Doesn't start if there are no such symbols.
class JackpotSymbolsTask : public TaskSequence {
    CLASS()
public:
    explicit JackpotSymbolsTask(Text soundRole) : _soundRole(std::move(soundRole)) {}

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // Animates these symbols on the reels of the open room, and doesn't wait for the end.
    static void playSymbols(Ref<List<Ref<SymbolLocation>>> cells);

protected:
    // Returns the cells that have won the jackpot, or null.
    virtual Ref<List<Ref<SymbolLocation>>> findCells(Ref<SpinResult> result) = 0;
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<List<Ref<SymbolLocation>>> currentCells();

    Text _soundRole;
};
