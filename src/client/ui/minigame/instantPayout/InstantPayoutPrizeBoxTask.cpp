/*
 * Builds the run of the light over the prize boxes as one sequence of steps, whose end completes
 * the task. The winner comes from the game's data, and the light is timed to stop there.
 */
#include "ui/minigame/instantPayout/InstantPayoutPrizeBoxTask.h"

#include "common/tasks/TaskSequence.h"
#include "data/minigame/DecidedMiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/instantPayout/InstantPayoutMiniGameTask.h"

void InstantPayoutPrizeBoxTask::updatePrizeBox(
    Ref<RaraClip> box, Ref<InstantPayoutMiniGameData> data, Ref<InstantPayoutPrize> prize)
{
    auto controls = make<ViewControlsProcessor>(box);
    controls->gotoLabel("prizeArt", "#" + prize->programName);
    // A mini-game has no coin amount to show, so its label is left as the art has it.
    if (!prize->isMiniGame())
        controls->showNumber("amountLabel", prize->computeWinAmount(data->bet));
}

void InstantPayoutPrizeBoxTask::executeImpl(Ref<ExecutionContext>)
{
    constexpr int kRounds = 3;
    constexpr double kFastest = 50, kSlowest = 420;
    _boxes = _panel->fishClipsByIndex("prize_");
    _steps = make<TaskSequence>(nullptr, getCompleteSignal());
    // An index outside the boxes skips the run and goes straight to "#Reveal". Inside, count is at
    // least 1, so last is at least 3 and the division below is valid.
    if (int count = _boxes->size(), won = as<InstantPayoutMiniGameData>(_game->gameData())->prizeIndex;
        won >= 0 && won < count) {
        // With 8 boxes and winner 3, last is 27, and 27 % 8 is 3.
        int last = kRounds * count + won;
        for (int step = 0; step <= last; ++step) {
            _steps->appendMethod({this, &InstantPayoutPrizeBoxTask::light}, {step % count, "#Idle"});
            // The fourth power keeps the delay short for long: 50 at the start, about 73 halfway,
            // 420 at the end.
            _steps->appendFrameDelay(toInt32(kFastest + (kSlowest - kFastest) * std::pow(double(step) / last, 4)));
        }
        _steps->appendMethod({this, &InstantPayoutPrizeBoxTask::light}, {won, "#Dim"});
        _steps->appendMethod({_game->sounds(), &MiniGameSounds::play}, {"Win"});
        _steps->appendClipPlay(_boxes[won], "#Win");
    }
    _steps->appendClipPlay(_panel, "#Reveal");
    _steps->execute();
}

void InstantPayoutPrizeBoxTask::light(int index, Text others)
{
    for (int i = 0; i < _boxes->size(); ++i)
        _boxes[i]->gotoAndStopIfExists(i == index ? "#Lit" : others);
    _game->sounds()->play("Tick");
}

void InstantPayoutPrizeBoxTask::cancel()
{
    if (_steps)
        _steps->cancel();
}
