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

// Shows one message in the inbox's list, and settles it. Each is made with the tab and the message.
class InboxMessageEntry : public Interface {
    INTERFACE()
    // Its child "bounds" is as high as the row.
    PROPERTY virtual Ref<RaraClip> view() = 0;
    PROPERTY virtual void setEnabled(bool enabled) = 0;
};

class AbstractInboxMessageEntry : public Object, public virtual InboxMessageEntry {
    CLASS(scriptable)
public:
    PROPERTY Ref<RaraClip> view() override;
    PROPERTY void setEnabled(bool enabled) override;
};

class InboxMessageEntryFactory : public Object {
    CLASS()
public:
    // By the full names of the classes. These come before the built-in kinds.
    static void registerInboxMessageEntry(Text modelFqdn, Text entryFqdn);
    static Text getEntryFqdn(Text modelFqdn);
    // Null for a message of another kind.
    static Ref<InboxMessageEntry> createBuiltInEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message);

private:
    static inline Ref<Map<Text, Text>> _entries;
};

// What the program's own entries share. The clip is that of the message's package, or else the one that the inbox's
// package has under the name of the entry's class. Any may have "messageLabel", "coinsLabel", "ageLabel",
// "profileImage" and a "deleteButton". What the server grants is paid also when the inbox was closed meanwhile.
class BuiltInInboxMessageEntry : public AbstractInboxMessageEntry {
    CLASS()
public:
    Ref<RaraClip> view() override { return _view; }
    void setEnabled(bool enabled) override;

protected:
    BuiltInInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<InboxMessage> message, Text linkage);

    // Null when the art has none.
    Ref<SmartButton> onClick(Text buttonName, Function<void()> action);
    void showSender(Text labelName, Text name, Text imageUrl);
    void showCoins(double coins);

    // The list takes no touch until one of the other two is called.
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

class CRMUserInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    CRMUserInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<CRMUserInboxMessage> message);
};

// Once it is collected it stays until the list is built anew, and offers to send a gift back.
class PlayerGiftInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    PlayerGiftInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<PlayerGiftInboxMessage> message);

private:
    void onClaimed(Ref<InboxMessageClaimResponse> answer);
    // One of "claimButton", "sendBackButton", "collectedMark" and "sentMark".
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

class RoomLoginInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    RoomLoginInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<RoomLoginInboxMessage> message);
};

// Sells its offers from "offer0", "offer1" ...; a purchase settles it.
class ProductOfferInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    ProductOfferInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<ProductOfferInboxMessage> message);
    void setEnabled(bool enabled) override;

private:
    const Ref<ProductOffersViewHelper> _offers;
};

// A tester's long touch claims the card without taking the message.
class LuckyCardInboxMessageEntry : public BuiltInInboxMessageEntry {
    CLASS()
public:
    LuckyCardInboxMessageEntry(Ref<InboxPopupTab> tab, Ref<LuckyCardInboxMessage> message);

private:
    void claim(bool reallyRemove);
    void onClaimed(Ref<StickerPackOpenResponse> answer, bool reallyRemove);

    const Ref<LuckyCardInboxMessage> _message;
};
