/*
 * Plays through the inbox, the gift list, profiles and invitations as a player would, and compares
 * what the screen shows with what the client's models hold and what the simulated server keeps in
 * game.player. A test starts a scene, adjusts game.player, waits for the lobby and then taps its
 * way through the popups. Faults are arranged with server.behave() before the tap that causes the
 * call, so the order of these lines matters. The last journey runs on a phone and installs a small
 * social network that logs in at once and delivers two fixed friends.
 */
#include "GameSignals.h"
#include "data/friends/PlayerActivity.h"
#include "data/lobby/InboxMessage.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/extensions/Accounts.h"
#include "pm/GiftSendDates.h"
#include "pm/InboxPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/playersactivity/LoadPlayerActivitesTask.h"
#include "pm/playersactivity/PlayersActivityPm.h"
#include "services/facebook/FacebookService.h"
#include "tests/journeys/DesktopJourney.h"
#include "tests/journeys/PhoneJourney.h"
#include "ui/application/TandivoGameController.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/playerProfile/PlayerProfilePopup.h"

using sample::Json;

// Names of calls for server.behave(). Returning a gift and inviting friends of the social network
// both go through kSend.
constexpr auto kClaim = "inboxFacade.claimInboxMessage", kSend = "userFacade.sendToFriends";

struct InboxJourney : DesktopJourney {
    // With atGifts, the popup opens at the list of friends who can get a gift instead of at the
    // messages.
    void openInbox(bool atGifts = false)
    {
        // A popup that is still closing has the same container. Without this wait, waitFor() below
        // could be satisfied by the old popup.
        waitUntilGone("tabsContainer");
        turn([&] { make<PlayerInboxPopup>(atGifts)->show(); });
        waitFor("tabsContainer");
        wait(500);
    }
    // A row can be found while it can't be tapped, for example while the rows are moving, so
    // finding the name isn't enough. The result is false if nothing has this name.
    bool canTapAny(const std::string& name)
    {
        return std::ranges::any_of(findAll(name), [&](auto& thing) { return bool(placeToTap(thing)); });
    }
    // Taps the thing with this name that is nearest to the top of the screen.
    void tapFirst(const std::string& name)
    {
        // This wait makes sure that the loop finds at least one place, so that first is set when
        // it is dereferenced.
        waitUntil(name, [&] { return canTapAny(name); });
        std::optional<Point> first;
        // The order of findAll() is not relied on; the smallest y wins. Things that can't be
        // tapped are skipped.
        for (auto& thing : findAll(name))
            if (auto place = placeToTap(thing); place && (!first || place->y < first->y))
                first = place;
        tapAt(*first);
        wait(300);
    }
    Json& gifted() { return game.player["friends"]["gifted"]; }
    // Friend requests count as messages too: rejecting one lowers this number by one.
    int messages() { return InboxPm::instance->messageCount(); }
};

TEST_F(InboxJourney, MessagesTellTheirAge)
{
    start("inbox");
    // Without the requests, the inbox consists of just the messages whose dates are set below.
    game.player["friends"]["asking"] = Json::array();
    Json& inbox = game.player["inbox"];
    // The ages lie on both sides of the limits between the units. 48 * 60 - 1 = 2879 minutes are
    // 47 hours and 59 minutes, which are rounded down to 47 h; one minute more makes 2 days.
    const std::pair<double, const char*> ages[] = {
        {59, "59 min ago"}, {60, "1 h ago"}, {48 * 60 - 1, "47 h ago"}, {48 * 60, "2 days ago"}};
    // Keeps the first four messages, one for each age. The scene must contain at least that many.
    inbox.erase(inbox.begin() + std::ssize(ages), inbox.end());
    for (size_t i = 0; auto& [minutes, text] : ages)
        inbox[i++]["dateSent"] = game.now() - minutes * sample::kMinute;
    waitForLobby();
    openInbox();
    for (auto& [minutes, text] : ages)
        EXPECT_TRUE(sees(std::string("'") + text)) << text;
}

TEST_F(InboxJourney, EveryKindOfMessageIsShownAndSettled)
{
    start("inbox");
    waitForLobby();
    // Read before the first claim, because the sums below are relative to it.
    double balance = game.balance();
    EXPECT_EQ(textOf("messageCounter"), "9");
    tap("inboxPopupButton");
    waitFor("claimButton");
    wait(800);
    picture("inbox: the messages");

    tapFirst("claimButton");
    tap("sendBackButton");
    waitFor("sentMark");
    // The first claimed gift came from friend 8001, so returning it must store exactly this id.
    EXPECT_EQ(gifted(), Json({8001}));
    // Together with the gift above, three messages are claimed. They pay 5,000, 25,000 and
    // 100,000, which is 130,000 in total.
    for (int i = 0; i < 2; ++i)
        tapFirst("claimButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), balance + 5000 + 25'000 + 100'000);
    picture("inbox: the rest");

    // This message pays through a popup that has to be collected. The check asks just for more
    // than the 130,000 from before, not for an exact sum.
    tapFirst("claimButton");
    tap("collectButton");
    waitUntilGone("collectButton");
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), balance + 130'000);

    tapFirst("claimButton");
    waitFor("'Golden Key");
    wait(500);
    picture("inbox: a lucky card");
    tap("okButton");
    waitUntilGone("firstNameLabel");
    picture("inbox: an offer and requests");

    // One request is approved and one rejected. Both must leave the list of open requests, and the
    // client must count the same ten friends as the server.
    tapFirst("approveButton");
    tapFirst("rejectButton");
    EXPECT_EQ(game.player["friends"]["ids"].size(), 10u);
    EXPECT_TRUE(game.player["friends"]["asking"].empty());
    EXPECT_EQ(PlayerFriendsPm::instance->friends()->size(), 10);

    // After the purchase, a single message is left. Claiming it takes the player into a room, so
    // the empty inbox is then opened from there and not from the lobby.
    tap("offer0/buyButton");
    waitUntil("the purchase", [&] { return messages() == 1; });
    closePopups();
    openInbox();
    tapFirst("claimButton");
    waitForRoom();
    EXPECT_TRUE(game.player["inbox"].empty());

    openInbox();
    picture("inbox: empty");
    tap("sendButton");
    waitFor("selectAllFriendsButton");
    // Here the popup is closed by the signal instead of by its button.
    turn([] { GameSignals::instance->closeInboxPopup->dispatch(); });
    waitUntilGone("tabsContainer");
    waitUntilAtRest();
}

TEST_F(InboxJourney, NoRowJumpsUnderTheFinger)
{
    start("inbox");
    waitForLobby();
    openInbox();
    // The first row offers to return the gift, and the second one disappears.
    tapFirst("claimButton");
    waitFor("sendBackButton");
    tapFirst("claimButton");
    // Keeps hold of the row itself, found by its text, so that its position can be measured again
    // while it moves.
    auto third = find("'100,000 coins")->parent();
    double before = boundsOf(third).y;
    wait(200);
    picture("inbox: the gap closes");
    EXPECT_TRUE(sees("sendBackButton"));
    // A smaller y is further up, so the row must have risen by more than 5 by now. While it moves,
    // no claim or return button may react, since the finger could hit the wrong row.
    EXPECT_GT(before - boundsOf(third).y, 5);
    EXPECT_FALSE(canTapAny("claimButton") || canTapAny("sendBackButton"));
    wait(500);
    picture("inbox: the gap is closed");
    EXPECT_TRUE(canTapAny("claimButton"));

    // The offer to return the gift is still there when the player comes back from the other tab.
    tap("tab1Button");
    waitFor("selectAllFriendsButton");
    tap("tab0Button");
    // The offer must not just be visible after the change of tabs, but still work.
    tap("sendBackButton");
    waitFor("sentMark");
    // The next claim also removes the row that is marked as sent.
    tapFirst("claimButton");
    EXPECT_FALSE(sees("sentMark"));
    // Opening the inbox anew builds the list again, without old offers to return a gift.
    closePopups();
    openInbox();
    EXPECT_FALSE(sees("sendBackButton"));
}

TEST_F(InboxJourney, AGiftCanBeReturnedEvenIfTheListWasUpdatedDuringTheClaim)
{
    start("inbox");
    waitForLobby();
    openInbox();
    // The delay of 4000 ms leaves time to change the tab twice while the claim is still open.
    server.behave({{"what", kClaim}, {"how", "late"}, {"ms", 4000}});
    tapFirst("claimButton");
    tap("tab1Button");
    waitFor("selectAllFriendsButton");
    tap("tab0Button");
    wait(500);
    // Before the answer there is nothing to return yet. The offer must then appear in the list
    // that is shown by that time, not in the one that was tapped.
    EXPECT_FALSE(sees("sendBackButton"));
    waitFor("sendBackButton");
}

TEST_F(InboxJourney, WhateverFailsNoGiftIsLostOrPaidTwice)
{
    start("many-gifts");
    // The art of these messages can't be loaded.
    for (std::string name : {"../../../shop/shop", "gone"})
        game.player["inbox"].push_back(
            sample::wire("5Y1F", {{"id", name.size()}, {"programName", name}, {"coins", 7}}));
    allowError("");
    // The lobby must be reached although the data of the friends fails twice.
    server.behave({{"what", "userFacade.getUserFriendsData"}, {"how", "error"}, {"times", 2}});
    server.behave({{"what", "inbox-message-crm-gone.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    waitForLobby();
    double balance = game.balance();
    openInbox();
    EXPECT_TRUE(sees("'7 coins"));
    // The name that climbs out of its folder must not end up in any request, while the text of its
    // message is still shown.
    EXPECT_THAT(server.asked().dump(), testing::Not(testing::HasSubstr("crm-..")));

    // A refused claim pays nothing, which the sums further down confirm.
    server.behave({{"what", kClaim}, {"how", "error"}});
    tapFirst("claimButton");
    tap("'OK");
    wait(600);
    EXPECT_EQ(messages(), 5);

    // The answer is lost, and the player closes the inbox before the client has asked again.
    server.behave({{"what", kClaim}, {"how", "lost"}});
    tapFirst("claimButton");
    // No second claim can be started while the first one is still open.
    EXPECT_FALSE(canTapAny("claimButton"));
    tap("closeButton");
    waitUntilAtRest();
    // The server has paid although its answer was lost, so the 5,000 must arrive once, even with
    // the inbox closed.
    EXPECT_EQ(shownBalance(), balance + 5000);

    openInbox();
    tapFirst("claimButton");
    // Set after the claim and right before the tap, so that it hits the returned gift.
    server.behave({{"what", kSend}, {"how", "error"}});
    tap("sendBackButton");
    wait(300);
    EXPECT_TRUE(GiftSendDates::isGiftSendingPossible("8002")) << "the server has refused it";
    tapFirst("claimButton");
    waitFor("'No more gifts today");
    picture("inbox: enough for today");
    // Of the five messages, the lost claim and the one after it are gone. The gift that exceeded
    // the daily limit stays in the inbox.
    EXPECT_EQ(messages(), 3);
    waitUntilAtRest();
    // Two gifts of 5,000 were paid. The refused claim and the one over the limit add nothing.
    EXPECT_EQ(shownBalance(), balance + 10'000);
}

TEST_F(InboxJourney, AGiftCannotBeClaimedTwice)
{
    start("inbox");
    waitForLobby();
    allowError("");
    // The failing round comes first, because it leaves its gift in the inbox for the second round.
    for (bool fails : {true, false}) {
        openInbox();
        size_t rows = findAll("claimButton").size();
        // In the first round the claim gets no answer at all, in the second it gets one after 3000
        // ms.
        server.behave({{"what", kClaim}, {"how", fails ? "never" : "late"}, {"ms", 3000}, {"times", 2}});
        double before = shownBalance();
        tapFirst("claimButton");
        tap("closeButton");
        openInbox();
        // The row must stay hidden in the reopened inbox while its claim is open, or the player
        // could claim it again.
        EXPECT_EQ(findAll("claimButton").size(), rows - 1);
        wait(fails ? 20'000 : 3000);
        // !fails counts as 0 or 1: after a failure the row is back, so there are as many rows as
        // before; after a success there is one less.
        EXPECT_EQ(findAll("claimButton").size(), rows - !fails);
        closePopups();
        waitUntilAtRest();
        EXPECT_EQ(shownBalance() > before, !fails);
        EXPECT_EQ(shownBalance(), game.balance());
    }
}

TEST_F(InboxJourney, AGiftCountsOnceIfATablePaysMeanwhile)
{
    start();
    for (int id = 1; id <= 7; ++id)
        game.player["inbox"].push_back(sample::wire("1600001", {{"id", id}, {"coins", 5000}}));
    // The messages are added before the room is entered.
    enter("Macau");
    openInbox();
    // Delay the answers, so that one of them is still missing when the table pays a win.
    server.behave({{"what", kClaim}, {"how", "late"}, {"ms", 4500}, {"times", 7}});
    // One message per round. After each one, the shown balance must agree with the server's,
    // whether the table or the gift was paid first.
    while (messages() > 0) {
        tapFirst("claimButton");
        wait(8500);
        EXPECT_EQ(shownBalance(), game.balance());
    }
}

TEST_F(InboxJourney, AClaimWithoutAnAnswerIsPaidAndTheInboxStillWorks)
{
    start("inbox");
    waitForLobby();
    openInbox();
    allowError("");
    double before = game.balance();
    // Two answers in a row are lost, so asking once more is not enough to get one.
    server.behave({{"what", kClaim}, {"how", "lost"}, {"times", 2}});
    tapFirst("claimButton");
    wait(20'000);
    closePopups();
    waitUntilAtRest();
    EXPECT_GT(game.balance(), before);
    EXPECT_EQ(shownBalance(), game.balance());

    openInbox();
    // Drags the list up by 400, to reach rows further down that can be deleted or rejected.
    fingerDown({400, 520});
    for (double y : {420, 320, 220, 120})
        fingerTo({400, y});
    fingerUp();
    wait(1000);
    // Counted after the claim has been settled, since the loop counts down from here.
    int left = messages();
    for (auto [button, call] : {std::pair{"deleteButton", "inboxFacade.deleteInboxMessage"},
             {"rejectButton", "userFacade.removeFriendRelation"}}) {
        server.behave({{"what", call}, {"how", "error"}});
        tapFirst(button);
        tap("'OK");
        wait(600);
        // The row disappears even though the server has refused the call. left goes down by one
        // per round.
        EXPECT_EQ(messages(), --left);
    }
    picture("inbox: after refusals");
}

TEST_F(InboxJourney, ARejectedPlayerCanBeInvitedLater)
{
    start("inbox");
    // With an empty inbox, the request of 8030 is the only row.
    game.player["inbox"] = Json::array();
    game.player["friends"]["asking"] = {8030};
    waitForLobby();
    openInbox();
    tapFirst("rejectButton");
    closePopups();
    turn([] { make<PlayerProfilePopup>(8030)->show(); });
    tap("addFriendButton");
    waitFor("requestSentMark");
    // The rejection must not block the way back: the server now stores a request from the player
    // to the same person.
    EXPECT_EQ(game.player["friends"]["asked"], Json({8030}));
}

TEST_F(InboxJourney, UrgentMessagesOpenTheInboxOnceAndSettledOnesDoNotReturn)
{
    start("urgent-message");
    // A copy, not a reference, because the loop changes its id and appends to the array it comes
    // from.
    Json urgent = game.player["inbox"][0];
    for (int id = 1; id <= 6; ++id) {
        urgent["id"] = id;
        game.player["inbox"].push_back(urgent);
    }
    // Nothing has opened the inbox here; the urgent messages do it themselves.
    waitFor("claimButton");
    wait(500);
    startAgain();
    waitForLobby();
    // Leaves time for the popup to appear, so that the check below means something.
    wait(3000);
    EXPECT_FALSE(sees("tabsContainer"));

    auto inbox = InboxPm::instance;
    turn([&] { inbox->removeMessageById(3); });
    game.player["friends"]["asking"] = {8020};
    game.player["inbox"].push_back(sample::wire("1600000", {{"id", 40}, {"roomId", 987'654}}));
    game.player["inbox"].push_back(sample::wire("1600001", {{"id", 41}, {"dateSent", game.now()}}));
    turn([&] { inbox->refreshNow(); });
    // The message dated now must be sorted to the front.
    waitUntil("the new message", [&] { return inbox->messages()->first()->id == 41; });
    EXPECT_EQ(messages(), 7) << "neither the removed one, nor that of an unknown room";

    // Messages made by the client itself get negative ids. After -701 has been added and removed,
    // the next one is -702, so an id isn't handed out twice.
    double id = inbox->getAvailableInternalMessageId();
    EXPECT_EQ(id, -701);
    turn([&] { inbox->addInboxMessage(make<CoinsInboxMessage>(id)), inbox->removeMessageById(id); });
    EXPECT_EQ(inbox->getAvailableInternalMessageId(), -702);
}

TEST_F(InboxJourney, GiftsGoToFiftyOfManyFriendsOnceADay)
{
    device = kUprightPhone;
    start("many-friends");
    waitForLobby();
    openInbox(true);
    // The scene has more than fifty friends, but the list creates rows for just a part of them.
    EXPECT_LT(findAll("selectButton").size(), 40u);
    EXPECT_FALSE(canTap("sendButton"));
    tap("selectAllFriendsButton");
    wait(500);
    picture("gifts: all are chosen");
    // The place is remembered because the second tap must land there even if the button has
    // already gone. The double tap must not send a second batch.
    Point send = *placeToTap("sendButton");
    tapAt(send);
    tapAt(send);
    waitUntilGone("tabsContainer");
    EXPECT_EQ(gifted().size(), 50u);

    device = kPhone;
    startAgain();
    waitForLobby();
    openInbox(true);
    picture("gifts: sent");
    // The friends at the top have got their gift and can't be chosen again, even after a restart.
    // The others are further down, so the list has to be dragged.
    EXPECT_FALSE(canTapAny("selectButton"));
    fingerDown({400, 520});
    for (double y : {420, 320, 220})
        fingerTo({400, y});
    fingerUp();
    waitUntil("the friends further down in the list", [&] { return canTapAny("selectButton"); });
    EXPECT_LT(findAll("selectButton").size(), 40u);

    tap("searchTextField");
    // The search ignores case and outer spaces, and matches across the first and the last name:
    // "grid sa" is inside "Ingrid Sato".
    type(" GRID SA ");
    wait(300);
    EXPECT_EQ(textOf("nameLabel"), "Ingrid Sato");
    tapFirst("selectButton");
    wait(500);
    picture("gifts: one by name");
    tap("sendButton");
    waitUntilGone("tabsContainer");
    // The 50 from before and the one chosen by name.
    EXPECT_EQ(gifted().size(), 51u);
}

TEST_F(InboxJourney, ProfilesLetThePlayerLikeBefriendAndRename)
{
    start();
    // Set before the lobby, for the short id that is copied further down.
    game.player["user"]["fbUserId"] = "1000004711004711";
    waitForLobby();
    turn([] { make<PlayerProfilePopup>(8030)->show(); });
    double likes = numberOf("likesLabel");
    tap("likeButton");
    tap("addFriendButton");
    waitFor("requestSentMark");
    picture("profile: a stranger");
    EXPECT_EQ(numberOf("likesLabel"), likes + 1);
    EXPECT_FALSE(canTap("likeButton"));
    EXPECT_EQ(game.player["friends"]["asked"], Json({8030}));
    tap("closeButton");
    waitUntilGone("likesLabel");
    turn([] { make<PlayerProfilePopup>(8030)->show(); });
    waitFor("likesLabel");
    wait(800);
    // The limit must survive closing and reopening the profile.
    EXPECT_FALSE(canTap("likeButton")) << "one like a minute is enough";
    tap("closeButton");
    waitUntilGone("likesLabel");

    tap("playerProfileButton");
    tap("editStatusButton");
    wait(800);
    type("Feeling lucky");
    picture("profile: a status line");
    press("Return");
    waitForText("statusLabel", "Feeling lucky");
    wait(800);
    // The emoji behind the nineteen characters must not get into the name.
    system->copied = "Nineteen characters👑";
    tap("editNameButton");
    wait(800);
    // Selects the old name first, so that the pasted text replaces it.
    press("a", kCtrl);
    press("v", kCtrl);
    press("Return");
    waitFor("'Nineteen characters");
    EXPECT_EQ(game.player["user"]["firstName"], "Nineteen characters");
    wait(800);
    tap("selectInputLabelButton");
    press("c", kCtrl);
    // The last ten of the sixteen digits; the leading 100000 is dropped.
    EXPECT_EQ(system->copied, "4711004711") << "the short form of the id";
    picture("profile: the player's own");
    // Changing the name must not have overwritten the status line.
    EXPECT_EQ(game.player["user"]["statusLine"], "Feeling lucky");
    tap("androidLinkButton");
    EXPECT_EQ(system->opened->last(), "https://play.google.com/store/apps/details?id=com.orvanta.casino");
    tap("closeButton");
    waitUntilGone("likesLabel");

    allowError("");
    server.behave({{"what", "userFacade.getPlayerProfile"}, {"how", "error"}});
    tap("playerProfileButton");
    tap("'OK");
    waitForLobby();
}

TEST_F(InboxJourney, AListWithoutFriendsSaysSo)
{
    start();
    waitForLobby();
    openInbox(true);
    // Waits for the friends first. Otherwise the check below could pass just because nothing has
    // loaded yet.
    waitFor("selectButton");
    EXPECT_FALSE(sees("'No friends found"));
    closePopups();

    // On desktops, there is no social network whose members can be invited.
    tap("friendsButton");
    tap("inviteButton");
    waitFor("'No friends found");
    wait(600);
    picture("invite: nobody");
    closePopups();
}

// A network that answers within the call itself, without asking the player. The token is set
// before loggedIn is dispatched, so listeners already find the player logged in.
class FriendlyNetwork : public SocialLogin {
    CLASS()
public:
    bool isSupported() override { return true; }
    bool isLoggedIn() override { return bool(token); }
    void logIn(Ref<List<Text>>) override
    {
        token = make<SocialToken>();
        token->token = "s3cr3t-of-robin";
        loggedIn->dispatch();
    }
    Ref<SocialToken> accessToken() override { return token; }
    Text profileId() override { return "47110815"; }
    void loadFriends(bool, Function<void(Ref<List<Ref<SocialFriend>>>)> ended) override
    {
        // The first one already plays and has an id; the second one has just an id for
        // invitations.
        auto player = make<SocialFriend>(), stranger = make<SocialFriend>();
        player->id = "90008002";
        player->firstName = "Tommy";
        stranger->invitableId = "invite-ann";
        stranger->firstName = "Ann";
        ended(make<List<Ref<SocialFriend>>>(std::vector{player, stranger}));
    }
    void sendRequest(Ref<List<Text>> to, Text, Text, Function<void(Ref<List<Text>>)> ended) override { ended(to); }

    Ref<SocialToken> token;
};

TEST_F(PhoneJourney, FriendsOfTheSocialNetworkAreMergedAndInvited)
{
    install<FriendlyNetwork>();
    start();
    waitForLobby();
    auto invite = [] { turn([] { TandivoGameController::instance->openInviteFriendsPopup(); }); };
    invite();
    waitFor("'Connect to invite");
    wait(500);
    picture("invite: not connected");
    tap("connectButton");
    waitUntilGone("'Connect to invite");
    // The condition also does the tapping: whichever connect button can be tapped is tapped, until
    // the service reports the connection.
    waitUntil("the connection", [&] {
        for (auto* name : {"connectButton", "facebookConnectButton"})
            if (auto place = placeToTap(name))
                tapAt(*place);
        return FacebookService::instance->isUserConnected();
    });
    wait(1000);
    closePopups();

    invite();
    tap("selectAllFriendsButton");
    wait(600);
    picture("invite: a friend");
    // Just Ann can be invited. Tommy is already a friend in the game.
    EXPECT_EQ(findAll("selectButton").size(), 1u);
    tap("sendButton");
    waitUntilGone("selectButton");
    EXPECT_EQ(sent(kSend)[0]["fbUserIds"], Json({"invite-ann"}));

    auto friends = PlayerFriendsPm::instance;
    // Tommy is merged into friend 8002, so there are still ten friends, now with the first name
    // from the network. Friend 8001 must stay untouched.
    EXPECT_EQ(friends->friends()->size(), 10);
    EXPECT_EQ(friends->getFriendUserById(8002)->firstName, "Tommy");
    EXPECT_TRUE(friends->isFacebookFriend(8002));
    EXPECT_TRUE(friends->getFriendUserById(8001)->fbUserId.isNull());

    // In the list of active players, friends take the place of strangers.
    auto activities = make<List<Ref<PlayerActivity>>>();
    // One friend and two strangers are active.
    for (double id : {8001, 1, 2}) {
        activities->push(make<PlayerActivity>());
        activities->last()->userId = id;
    }
    PlayersActivityPm::instance->updatePlayerActivityList(activities);
    auto loading = PlayersActivityPm::instance->getLoadPlayerActivitesTask(3);
    turn([&] { loading->execute(); });
    std::vector<double> shown;
    for (auto activity : loading->playerActivityList())
        shown.push_back(activity->userId);
    // Stranger 1 has given way to another friend, whose id is above 8001. Neither the order nor
    // the choice of this friend is fixed.
    EXPECT_THAT(shown, testing::UnorderedElementsAre(8001, 2, testing::Gt(8001)));
}

#include "tests/journeys/InboxJourneyTest.classes.h"
