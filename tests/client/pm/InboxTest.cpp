#include "tests/client/starpak/script/ScriptedGame.h"

#include "data/lobby/InboxMessage.h"
#include "pm/InboxPm.h"
#include "pm/InboxRequests.h"

struct ScriptedInbox : ScriptedGame {
    Ref<InboxPm> inbox = make<InboxPm>();
};

TEST_F(ScriptedInbox, PaysAMessageThatAScriptHasMade)
{
    load(R"(
class Gift {
    var claimed;
    var answer;
    var coins = 0;
    function Gift(signal, answer) { claimed = signal; this.answer = answer; }
    function processEntry(entry) { }
    function claim(message) { coins = message.coins; claimed.dispatch(answer); }
})");
    auto message = make<CoinsInboxMessage>(inbox->getAvailableInternalMessageId());
    message->coins = 500;
    auto gift = create("Gift",
        arrayOf(make<Signal<Ref<BaseOrvixRPCObject>>>(), make<CoinsInboxMessageClaimResponse>(message->id, 500)));
    message->setReflectedProperty("internalMessageHandler", gift);
    inbox->addInboxMessage(message);
    double paid = 0;
    inbox->claimCoinsInboxMessage(
        message, {inbox, [&](Ref<CoinsInboxMessageClaimResponse> answer) { paid += answer->coins; }});
    EXPECT_EQ(RaraUtils::getProperty(gift, "coins"), Value(500));
    EXPECT_EQ(paid, 500);
    EXPECT_EQ(inbox->messageCount(), 0);
}
