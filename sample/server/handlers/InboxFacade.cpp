// The inbox. Features add messages to game.player["inbox"] in the form that the client expects. A message with a
// mini-game also has the "kind" of the mini-game that the player gets.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/slots/Machine.h"

namespace sample {

// Type ids of messages. wire() puts them under "$", where the code below compares them to choose
// the picture's field, the daily limit and the reply.
constexpr const char *kGift = "X8l9", *kCoins = "1600001", *kCampaign = "5Y1F", *kMiniGame = "1600003";

// Returns a place in the stored inbox, not a copy. It becomes invalid as soon as a message is
// erased or added, so callers must read what they need first. An unknown id ends the call with a
// Refusal, so callers needn't check for the end.
static Json::iterator messageOf(Game& game, const Json& id)
{
    Json& inbox = game.player["inbox"];
    auto message = std::find_if(inbox.begin(), inbox.end(), [&](auto& one) { return one["id"] == id; });
    if (message == inbox.end())
        throw Refusal{"There is no such message."};
    return message;
}

static Json listed(Game& game)
{
    // Works on a copy: "kind" must stay in the stored message, because claiming it needs to know
    // which mini-game to award.
    Json messages = game.player["inbox"];
    for (Json& message : messages) {
        message.erase("kind");
        if (message.contains("senderId"))
            message[message["$"] == kGift ? "profileImageUrl" : "senderProfileImageUrl"] =
                portraitOf(game, message["senderId"]);
    }
    return messages;
}

SHARE("login", "inbox") { answer["inboxMessages"] = listed(game); }

POLL("1600010") { return wire("1600011", {{"messages", listed(game)}}); }

// Not a mere test: a true result has already used up one of today's gifts, so call this once per
// claim. The count starts again at 0 when the number of the day changes. With a limit of "2", two
// claims raise the count to 2 and the third returns false without changing it.
static bool mayClaimGift(Game& game)
{
    double today = std::floor(game.now() / kDay);
    Json& claimed = game.player["claimedGifts"];
    if (claimed["day"] != today)
        claimed = {{"day", today}, {"count", 0}};
    std::string most = game.player["systemParams"]["client.giftsConfig.playerMaxGiftsToClaimPerDay"];
    if (claimed["count"] >= std::stoi(most))
        return false;
    claimed["count"] = int(claimed["count"]) + 1;
    return true;
}

PAYING_CALL("inboxFacade.claimInboxMessage")
{
    auto place = messageOf(game, request.at("id"));
    // The message is copied because erasing it invalidates `place`, while the payment and the
    // reply still need its fields. The limit is checked before the erase, so a refused gift stays
    // in the inbox for another day.
    Json message = *place, id = message["id"];
    if (message["$"] == kGift && !mayClaimGift(game))
        return wire("1600006", {{"id", id}, {"inboxClaimError", "No more gifts today. Come back tomorrow!"}});
    game.player["inbox"].erase(place);
    // Messages without coins pay 0 here. A mini-game is awarded further down, after its message
    // has gone.
    game.pay(message.value("coins", 0.));
    if (message["$"] == kCoins || message["$"] == kCampaign)
        return wire("1600007", {{"id", id}, {"coins", message["coins"]}});
    if (message["$"] == kMiniGame)
        return wire("1600008", {{"id", id}, {"miniGameData", awardMiniGame(game, message["kind"])}});
    return wire("1600006", {{"id", id}});
}

CALL("inboxFacade.deleteInboxMessage")
{
    game.player["inbox"].erase(messageOf(game, request.at("id")));
    return nullptr;
}

CALL("inboxFacade.claimLuckyCardInboxMessage")
{
    auto place = messageOf(game, request.at("object").at("id"));
    Json pick = wire("1sqo", {{"stickerName", (*place)["sticker"]}, {"isNew", true}});
    // The client can ask for the sticker without removing the message. The answer is built before
    // the erase because it reads from `place`.
    if (request["object"].at("reallyRemove"))
        game.player["inbox"].erase(place);
    return wire("fT0C", {{"picks", Json::array({pick})}});
}

// Adds a message that is older than all others.
static void deliver(Game& game, const char* typeId, Json fields)
{
    // Both values follow from the number of messages present. In an empty inbox the first gets id
    // 501 and is 1 minute old, the second gets 502 and is 8 minutes old, and the third gets 503
    // and is 15 minutes old.
    int count = int(game.player["inbox"].size());
    fields.update({{"id", 501 + count}, {"dateSent", game.now() - (1 + 7 * count) * kMinute}});
    game.player["inbox"].push_back(wire(typeId, fields));
}

static void deliverGift(Game& game, int senderId)
{
    Json sender = personOf(game, senderId);
    deliver(game, kGift,
        {{"senderId", senderId}, {"coins", raisedByVip(game, 5000, "friendGiftFactor")},
            {"senderName", std::string(sender["firstName"]) + " " + std::string(sender["lastName"])}});
}

SCENE("inbox", "The inbox holds a message of every kind")
{
    deliverGift(game, kFirstPerson);
    deliver(game, kCoins, {{"messageText", "Thank you for playing!"}, {"coins", 25000}});
    deliver(game, kCampaign, {{"programName", "welcome-back"}, {"coins", 100000}});
    deliver(game, kMiniGame, {{"messageText", "A surprise is waiting for you"}, {"kind", "CurrencyAward"}});
    deliver(game, "2LRQ", {{"senderId", kFirstPerson + 2}, {"senderFirstName", "Ingrid"}, {"sticker", "Golden Key"}});
    deliver(game, "1600002",
        {{"name", "inbox-offer"}, {"messageText", "Triple coins, just for you"},
            {"matchingSegmentation",
                wire("8hex", {{"matchingProperties", Json::array()}, {"productOfferIds", {2912}}})}});
    deliver(game, "1600000", {{"messageText", "Dive into the deep"}, {"roomId", game.machine("Fish").roomId}});
    game.player["friends"]["asking"] = {kFirstPerson + 10, kFirstPerson + 11};
}

SCENE("many-gifts", "Friends have sent three gifts, and two can be collected today")
{
    for (int i = 0; i < 3; ++i)
        deliverGift(game, kFirstPerson + i);
    // The limit is text, like the setting it replaces, since mayClaimGift() parses it with
    // std::stoi().
    game.player["systemParams"]["client.giftsConfig.playerMaxGiftsToClaimPerDay"] = "2";
}

SCENE("urgent-message", "The inbox opens by itself, once")
{
    deliver(game, kCoins, {{"messageText", "Sorry about yesterday's downtime"}, {"coins", 50000}, {"autoOpen", true}});
}

} // namespace sample
