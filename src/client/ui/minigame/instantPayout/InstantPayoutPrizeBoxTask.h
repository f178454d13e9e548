#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class RaraClip;
class InstantPayoutMiniGameData;
class InstantPayoutMiniGameTask;
class InstantPayoutPrize;

// Lights up the boxes "prize_0", "prize_1" ... of a panel one after the other, slower and slower, and stops at the
// winning one. A box has the labels "#Idle", "#Lit", "#Win" and "#Dim". At the end, the panel plays "#Reveal".
class InstantPayoutPrizeBoxTask : public AbstractTask {
    CLASS()
public:
    InstantPayoutPrizeBoxTask(Ref<InstantPayoutMiniGameTask> game, Ref<RaraClip> panel) : _game(game), _panel(panel) {}
    // Shows a prize in a box. The child "prizeArt" goes to the label that consists of "#" and the prize's
    // `programName`, and "amountLabel" shows the coins.
    static void updatePrizeBox(Ref<RaraClip> box, Ref<InstantPayoutMiniGameData> data, Ref<InstantPayoutPrize> prize);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void light(int index, Text others);

    const Ref<InstantPayoutMiniGameTask> _game;
    const Ref<RaraClip> _panel;
    Ref<List<Ref<RaraClip>>> _boxes;
    Ref<TaskSequence> _steps;
};
