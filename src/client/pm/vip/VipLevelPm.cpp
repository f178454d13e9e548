/*
 * Keeps the VIP levels from the login and derives the player's level from the score in the user's
 * data. Spin answers and purchases change that score through updateScore(), which ignores them
 * during a boost. A boost writes its own score into the same field, so its end has to be learned
 * from the server by repeated queries. Listeners hear of changes through signals, which are
 * dispatched after the new state is in place.
 */
#include "pm/vip/VipLevelPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResponse.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "ui/vip/PlayerVipView.h"

static constexpr int kQueryIntervalMs = 30'000;

// The server can still report a boost that is over, because its clock is behind.
static bool isOver(const VipBoost& boost) { return !TimeSpan::computeTimeLeftUntilDate(boost.expiryDate); }

void VipLevelPm::init()
{
    instance = this;
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_VipLevelPm", {this, &VipLevelPm::onApplicationLoginResponseMessage});
    ViewInitRequestCommand::register_("PlayerVipView", &PlayerVipView::initByRaraClip);
}

void VipLevelPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto data = message->response()->appLoginVipLevel;
    // The default object stands in for missing VIP data, so that the lines below need no null
    // checks.
    if (!data)
        data = make<AppLoginVipData>();
    _levels = make<List<Ref<VipLevel>>>(presentIn(data->levels));
    _isEnabled = data->vipEnabled;
    // Only the first login sets this, so a later login doesn't bring the message back.
    if (message->firstLogin())
        _showUpgradeMessage = data->showUpgradeMessage;
    _vipBoost = data->vipBoost;
    // The boost stays set until the server answers. Until then hasVipBoost() is true and
    // updateScore() changes nothing.
    if (_vipBoost && isOver(*_vipBoost))
        queryVipStatus();
    dispatchVipLevelChanged();
}

// ---- Levels ----

Ref<VipLevel> VipLevelPm::getUserCurrentVipLevel() const
{
    return userPm->user ? getUserVipLevel(userPm->user->vipScore) : nullptr;
}

Ref<VipLevel> VipLevelPm::getUserVipLevel(double vipScore) const
{
    // With minimums of 0, 100 and 500, a score of 250 passes 0 and 100, stops at 500 and gives the
    // level of 100. A score below the first minimum gives the first level, and an empty list gives
    // null. This relies on the ascending order.
    Ref<VipLevel> reached;
    for (auto level : _levels) {
        if (!(level->minimalVipScore <= vipScore))
            return reached ? reached : level;
        reached = level;
    }
    return reached;
}

Ref<VipLevel> VipLevelPm::getLevel(int levelNumber) const
{
    return firstIn(_levels, [&](const VipLevel& level) { return level.levelNumber == levelNumber; });
}

Ref<List<Ref<VipLevel>>> VipLevelPm::findLevelsToShow(int columnsToShow) const
{
    // With 5 levels, the player at index 3 and 3 columns, the last possible start is 5 - 3 = 2, so
    // the levels at 2, 3 and 4 are returned. If the player has no level, the negative index
    // becomes 0.
    int count = std::clamp(columnsToShow, 0, _levels->size());
    int first = std::clamp(_levels->indexOf(getUserCurrentVipLevel()), 0, _levels->size() - count);
    return _levels->slice(first, first + count);
}

// ---- The score ----

void VipLevelPm::onSpinResponse(Ref<SpinResponse> spinResponse)
{
    if (auto state = spinResponse->roomState)
        takeScoreOf(state->user);
}

void VipLevelPm::takeScoreOf(Ref<BasicUser> player)
{
    // The answers of two calls may have crossed.
    if (!player || player->callTimes().sent < _scoreCall)
        return;
    // Rooms also show results some time after they have arrived.
    AnswerInProgress answer(player->callTimes());
    // While `answer` exists, CallTimes::current() in updateScore() gives the player's call.
    // Without it, a result shown late would get a new, higher number, and answers to calls sent
    // before that moment would then be rejected.
    updateScore(player->vipScore);
}

void VipLevelPm::updateScore(double vipScore)
{
    if (hasVipBoost() || vipScore == userPm->user->vipScore)
        return;
    _scoreCall = CallTimes::current().sent;
    // Compare before the new score is stored, because getUserCurrentVipLevel() reads the old one.
    // If there is a current level, the list isn't empty, so the second lookup can't be null.
    if (auto level = getUserCurrentVipLevel(); level && level->levelNumber != getUserVipLevel(vipScore)->levelNumber)
        levelUpNotificationNeeded = true;
    // No signal is dispatched here. The caller chooses the moment with dispatchVipLevelChanged().
    userPm->user->vipScore = vipScore;
}

void VipLevelPm::dispatchVipLevelChanged() { GameSignals::instance->vipLevelChanged->dispatch(); }

// ---- Boosts ----

void VipLevelPm::activateVipBoost(Ref<VipBoost> vipBoost)
{
    // Written directly, because updateScore() would refuse it during a boost and could ask for a
    // level-up celebration.
    userPm->user->vipScore = vipBoost->vipScore;
    _vipBoost = vipBoost;
    dispatchVipLevelChanged();
    vipBoostChanged->dispatch();
}

void VipLevelPm::queryVipStatus()
{
    // Clearing the old timer first keeps a single chain of queries. The next query is scheduled
    // before the call, so it also happens if this one fails, which is why errors can be ignored.
    TimeoutHelper::clearTimeoutById(_queryTimer);
    _queryTimer = TimeoutHelper::invokeLater({this, &VipLevelPm::queryVipStatus}, kQueryIntervalMs);
    make<OrvixRPC>("userFacade", "queryVipStatus")
        ->addCallback({this, &VipLevelPm::onVipStatus})
        ->ignoreErrors()
        ->call();
}

void VipLevelPm::onVipStatus(Ref<HashMap> status)
{
    auto boost = status->getValue("vipBoost").to<Ref<VipBoost>>();
    // A boost that is reported but over keeps the timer running, so the server is asked again 30
    // seconds after the last query.
    if (!boost || !isOver(*boost))
        TimeoutHelper::clearTimeoutById(_queryTimer);
    if (boost)
        return activateVipBoost(boost);
    _vipBoost = nullptr;
    // Without a number in the answer, the score of the boost remains.
    if (Value score = status->getValue("vipScore"); score.isNumber())
        userPm->user->vipScore = score.toNumber();
    vipBoostChanged->dispatch();
    dispatchVipLevelChanged();
}
