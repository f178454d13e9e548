#pragma once

class RaraClip;
class BaseOrvixRPCObject;
class CRMUserInboxMessage;
class CoinsInboxMessage;
class CoinsInboxMessageClaimResponse;
class FriendRequestInboxMessage;
class InboxMessage;
class InboxMessageClaimResponse;
class InboxPopupTab;
class LuckyCardInboxMessage;
class MiniGameInboxMessage;
class PlayerGiftInboxMessage;
class ProductOfferInboxMessage;
class ProductOffersViewHelper;
class RoomLoginInboxMessage;
class SmartButton;
class StickerPackOpenResponse;

// Shows one message in the inbox's list, and lets the player claim it. The constructors of all entries take the tab
// with the list and the message.
class InboxMessageEntry : public Interface {
    INTERFACE()
    // The entry's clip in the list. Its child "bounds" has the height of the row.
    PROPERTY virtual Ref<RaraClip> view() = 0;
    PROPERTY virtual void setEnabled(bool enabled) = 0;
};

// Base class for entries in the inbox's list. Subclasses have to define view() and setEnabled().
class AbstractInboxMessageEntry : public Object, public virtual InboxMessageEntry {
    CLASS(scriptable)
public:
    PROPERTY Ref<RaraClip> view() override;
    PROPERTY void setEnabled(bool enabled) override;
};

// Finds the class that shows a message, by the class of the message.
class InboxMessageEntryFactory : public Object {
    CLASS()
public:
    // Registers the class of the entry (`entryFqdn`) for a class of messages (`modelFqdn`). Both are full class names.
    // Registered classes are preferred to the built-in ones.
    static void registerInboxMessageEntry(Text modelFqdn, Text entryFqdn);
    static Text getEntryFqdn(Text modelFqdn);
    // Creates the program's own entry for a message. Returns null if there is none for this kind of message.
    static Ref<InboxMessageEntry> createBuiltInEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message);

private:
    static inline Ref<Map<Text, Text>> _entries;
};

// Base class of the program's own entries. The clip comes from the message's package, or else from the inbox's package,
// where it has the name of the entry's class. It may have "messageLabel", "coinsLabel", "ageLabel", "profileImage" and
// a "deleteButton". Coins are credited even if the inbox was closed before the server responded.
class BuiltInInboxMessageEntry : public AbstractInboxMessageEntry {
    CLASS()
public:
    Ref<RaraClip> view() override { return _view; }
    void setEnabled(bool enabled) override;

protected:
    BuiltInInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message, Text linkage);

    // Calls the function when the button is clicked. Returns the button, or null if the clip has none with this name.
    Ref<SmartButton> onClick(Text buttonName, Function<void()> action);
    void showSender(Text labelName, Text name, Text imageUrl);
    void showCoins(double coins);

    // Disables the whole list until endClaim() is called.
    void beginClaim();
    void endClaim();
    Function<void()> endingClaim() { return {this, &BuiltInInboxMessageEntry::endClaim}; }
    void pay(double coins, Ref<BaseOrvixRPCObject> answer);
    void payAndGo(Ref<CoinsInboxMessageClaimResponse> answer);

    const Ref<InboxPopupTab> _tab;
    Ref<RaraClip> _view;

private:
    std::vector<Ref<SmartButton>> _buttons;
};

class CoinsInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    CoinsInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<CoinsInboxMessage> message);
};

// A message with coins from a marketing campaign.
class CRMUserInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    CRMUserInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<CRMUserInboxMessage> message);
};

// A gift from another player. After it was claimed, the entry stays and offers to send a gift back.
class PlayerGiftInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    PlayerGiftInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<PlayerGiftInboxMessage> message);

private:
    void onClaimed(Ref<InboxMessageClaimResponse> answer);
    // Shows one of "claimButton", "sendBackButton", "collectedMark" and "sentMark", and hides the others.
    void showOnly(Text name);

    const Ref<PlayerGiftInboxMessage> _message;
};

class FriendRequestInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    FriendRequestInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<FriendRequestInboxMessage> message);
};

class MiniGameInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    MiniGameInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<MiniGameInboxMessage> message);
};

// A message that invites the player to a room. Its button opens the room.
class RoomLoginInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    RoomLoginInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<RoomLoginInboxMessage> message);
};

// A message that sells offers, which it shows in the clips "offer0", "offer1" and so on. A purchase claims the message.
class ProductOfferInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    ProductOfferInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<ProductOfferInboxMessage> message);
    void setEnabled(bool enabled) override;

private:
    const Ref<ProductOffersViewHelper> _offers;
};

// A sticker card from a friend. Testers can claim it with a long touch, which keeps the message.
class LuckyCardInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    LuckyCardInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<LuckyCardInboxMessage> message);

private:
    void claim(bool reallyRemove);
    void onClaimed(Ref<StickerPackOpenResponse> answer, bool reallyRemove);

    const Ref<LuckyCardInboxMessage> _message;
};
