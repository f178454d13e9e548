#pragma once

#include "common/tasks/AbstractTask.h"

class TaskSequence;
class RaraClip;
class InstantPayoutMiniGameData;
class InstantPayoutMiniGameTask;
class InstantPayoutPrize;

// A light runs over the boxes "prize_0", "prize_1" ... of a panel, ever slower, and stops on the one that wins. A box
// has the labels "#Idle", "#Lit", "#Win" and "#Dim"; the panel plays "#Reveal" in the end.
class InstantPayoutPrizeBoxTask : public AbstractTask {
    CLASS()
public:
    InstantPayoutPrizeBoxTask(Ref<InstantPayoutMiniGameTask> game, Ref<RaraClip> panel) : _game(game), _panel(panel) {}
    // Its "prizeArt" shows "#" and the prize's program name, its "amountLabel" the coins.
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
