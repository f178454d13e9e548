/*
 * Plays queued steps one after another, each of which says how long the next has to wait. A
 * snapshot's steps are queued first and closed by finish(), which adds the reports to the models
 * and calls run(). That works through _steps until the queue is empty or a timeout stands in
 * _pause, and onPauseOver() resumes it. destroy() empties the queue, which also ends a run() that
 * is still in progress.
 */
#include "v00/ui/cards/CardTablePresenter.h"

#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/cards/CardTableRecords.h"
#include "data/table/TableRecords.h"
#include "pm/CoinLedger.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "runtime/Turn.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/levelUp/LevelUpTasks.h"
#include "v00/ui/cards/CardRoomManagerBase.h"
#include "v00/ui/cards/CardTablePm.h"

// Frames are counted by both, but not from the same one.
static constexpr int kAfterFullBarMs = 200;

CardTablePresenter::CardTablePresenter(Ref<CardTablePm> driver) : _driver(std::move(driver)) {}

void CardTablePresenter::destroy()
{
    endCallbacks(this);
    _pause = clearTimeoutInRoom(_pause);
    _steps.clear();
}

void CardTablePresenter::then(Step step) { _steps.push_back({step, false}); }
void CardTablePresenter::repeat(Step step) { _steps.push_back({step, true}); }

void CardTablePresenter::thenAtOnce(Function<void()> step)
{
    then({this, [step] {
              step();
              return 0;
          }});
}

void CardTablePresenter::run()
{
    // The last step of a snapshot can bring the next one.
    if (std::exchange(_isRunning, true))
        return;
    while (!_steps.empty() && !_pause) {
        // A copy, because the step may add entries or clear the queue while it runs. Its entry
        // stays in front until then, so steps that it adds come later.
        auto [step, repeats] = _steps.front();
        // A step that fails leaves this value as it is, so its entry is removed without a pause,
        // even if it repeats.
        int millis = kNothingLeft;
        turn([&] { millis = step(); });
        // The step may have led out of the room.
        if (_steps.empty())
            break;
        if (!repeats || millis == kNothingLeft)
            _steps.erase(_steps.begin());
        // A repeating step that returns 0 is called again at once. While hurrying, so is one that
        // asks for 300 ms.
        if (millis > 0 && !_hurries)
            _pause = invokeLaterInRoom({this, &CardTablePresenter::onPauseOver}, millis);
    }
    _isRunning = false;
}

void CardTablePresenter::onPauseOver()
{
    // run() executes nothing as long as _pause is set.
    _pause = nullptr;
    run();
}

void CardTablePresenter::setHurries(bool hurries)
{
    _hurries = hurries;
    // While a step is running _pause is null, and run() reads the new flag after the step has
    // returned.
    if (!hurries || !_pause)
        return;
    clearTimeoutInRoom(_pause);
    onPauseOver();
}

void CardTablePresenter::thenCelebrateLevel(Text taskName, Ref<CardTableGameData> game)
{
    // Whether a level was reached is asked when the step runs, not when it is queued.
    then({this, [this, taskName, game] {
              if (!_driver->isLevelAdvancedOnCompletedGame())
                  return 0;
              auto task = RaraUtils::createInstance("com.orvanta.client.ui.levelUp." + taskName, arrayOf(game));
              as<ITask>(task)->execute();
              return TableLevelUpTask::FULL_BAR_MILLIS + kAfterFullBarMs;
          }});
}

void CardTablePresenter::takePlayersData(Ref<CardTableGameData> game)
{
    auto seat = game->appUserSeat();
    CoinLedger::showOutcome();
    UserPm::instance->updateUserData(seat->user ? seat->user->score : -1, CoinLedger::balanceAfter(seat->balance, game),
        true, !_driver->isLevelAdvancedOnCompletedGame());
}

void CardTablePresenter::finish(Ref<CardTableGameData> game, Ref<List<Ref<PiggyBankSpinData>>> piggyBanks)
{
    thenAtOnce({PiggyBankPm::instance, &PiggyBankPm::updateOnResponse, piggyBanks});
    if (game->isCompleted())
        thenAtOnce({_driver, &CardTablePm::ackGame});
    thenAtOnce({_driver, &CardTablePm::onProcessGameDataCompleted});
    run();
}
