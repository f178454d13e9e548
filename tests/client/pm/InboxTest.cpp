/*
 * Claims a coins message whose handler is a scripted object, and follows the claim through a
 * failure and a success. The script throws on its first attempt, takes the coins on the second,
 * and answers only when the test calls its pay method. Between the accepted claim and that answer
 * the message counts as being settled.
 */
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
    var attempts = 0;
    function Gift(signal, answer) { claimed = signal; this.answer = answer; }
    function processEntry(entry) { }
    function claim(message) {
        if (attempts++ == 0)
            throw "not yet";
        coins = message.coins;
    }
    function pay() { claimed.dispatch(answer); }
})");
    auto message = make<CoinsInboxMessage>(inbox->getAvailableInternalMessageId());
    message->coins = 500;
    // The arguments reach the script's constructor in this order: the signal it answers on, then
    // the answer, which carries the message's id and its 500 coins.
    auto gift = create("Gift",
        arrayOf(make<Signal<Ref<BaseOrvixRPCObject>>>(), make<CoinsInboxMessageClaimResponse>(message->id, 500)));
    message->setReflectedProperty("internalMessageHandler", gift);
    inbox->addInboxMessage(message);
    double paid = 0;
    int failures = 0;
    auto claim = [&] {
        inbox->claimCoinsInboxMessage(message,
            {inbox, [&](Ref<CoinsInboxMessageClaimResponse> answer) { paid += answer->coins; }},
            {inbox, [&] { ++failures; }});
    };
    turn(claim);
    EXPECT_EQ(failures, 1) << "so that the player can use the inbox again";
    EXPECT_FALSE(inbox->isBeingSettled(message->id));
    claim();
    EXPECT_TRUE(inbox->isBeingSettled(message->id)) << "so that it can't be claimed again meanwhile";
    EXPECT_EQ(RaraUtils::getProperty(gift, "coins"), Value(500));
    call(gift, "pay");
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(paid, 500);
    EXPECT_EQ(inbox->messageCount(), 0);
}
