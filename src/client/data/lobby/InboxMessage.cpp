/*
 * Builds inbox messages, creates their list entries and passes calls on to the handler of
 * client-made messages.
 */
#include "data/lobby/InboxMessage.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"

InboxMessage::InboxMessage(
    double id, Text pakUrl, double dateSent, Text messageText, bool autoOpen, double expirationTime)
    : id(id), pakUrl(pakUrl), dateSent(dateSent), messageText(messageText), autoOpen(autoOpen),
      expirationTime(expirationTime)
{
}

Ref<RaraClip> InboxMessage::createRaraClip() const
{
    // Only looks the package up, so the caller must have loaded it before.
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    if (!pak)
        throw Error("The package " + pakUrl + " of the inbox message " + id + " is not loaded");
    return pak->createRaraClipInstance("com.orvanta.inbox.MessageItem");
}

CoinsInboxMessage::CoinsInboxMessage(double id, Text pakUrl, double dateSent, Text messageText, bool autoOpen,
    double expirationTime, double coins, double dollars)
    : InboxMessage(id, pakUrl, dateSent, messageText, autoOpen, expirationTime), coins(coins), dollars(dollars)
{
}

void CoinsInboxMessage::callHandler(Text function, Value argument) const
{
    // Finds the function by its name at run time, which lets script objects work without
    // implementing the interface. The handler must be set before this call.
    internalMessageHandler->getReflectedProperty(function).to<Ref<Callable>>()->call({&argument, 1});
}

Ref<OrvixRPCObject> PlayerGiftInboxMessage::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // This field isn't received, so reading the JSON again must reset it here.
    sendBackMode = false;
    return InboxMessage::fromJSONObject(jsonObject);
}
