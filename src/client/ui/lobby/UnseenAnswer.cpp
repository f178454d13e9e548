#include "ui/lobby/UnseenAnswer.h"

#include "common/utils/TimeoutHelper.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/user/UserMessages.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/lobby/UnseenPrizesTask.h"

// How long the answer is awaited after the player has left the room.
static constexpr int kPatienceMs = 10'000;

void receiveUnseen(const Ref<OrvixRPC>& call, OrvixRPC::Callback take)
{
    if (ApplicationGameView::currentView() != ApplicationGameView::BackToLobby)
        return call->dispose();
    call->addCallback(take);
    // The balance in the answer may not include all prizes.
    call->addCallback({UserPm::instance, [] { CoinLedger::askServer(); }});
    TimeoutHelper::invokeLater({call, &OrvixRPC::dispose}, kPatienceMs);
    call->stopRetrying();
}

void takeUnseen(Ref<BasicUser> from)
{
    if (!from)
        return;
    auto player = UserPm::instance;
    // If this answer comes late, another room may have reported a higher score already.
    from->score = std::max(from->score, player->userScore());
    player->onUpdateBasicUser(make<UpdateBasicUserMessage>(from));
    VipLevelPm::instance->takeScoreOf(from);
    if (!ApplicationGameView::isLobbyShown())
        return player->updateVisualBalanceFromModel();
    player->onBackToLobby();
    make<UnseenPrizesTask>()->execute();
}
