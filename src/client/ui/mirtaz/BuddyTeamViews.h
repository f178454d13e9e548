#pragma once

#include "ui/mirtaz/BuddyClipView.h"

class AspectJoinPoint;
class EnemyBuddyGoal;
class RaraClip;
class StickerAlbum;

// Small views of the team's balances and offers. Artists can place them on any screen.

// Shows the team's energy in "energyLabel".
class BuddyEnergyLabel : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyLabel(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// Shows the energy, its capacity, and the time until the next refill. Also adds the energy when a refill is due.
class BuddyEnergyView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    // Adds the refills that are due. Returns the milliseconds until the next one, or NaN if there is none.
    static double refill();
};

// Lets a test player set or refill the energy.
class BuddyEnergyHookView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyHookView(Ref<RaraClip> clip);
};

// Shows the team's gems, and has a button that opens the shop.
class MirtazGemsView : public BuddyClipView {
    CLASS()
public:
    explicit MirtazGemsView(Ref<RaraClip> clip);
    // Asks a test player for a new number of gems. It is only changed on this device, until the next login.
    static void onChangeBalanceClicked();

protected:
    void subscribe() override;
    void update() override;
};

// Shows how many shields the team has: "shield_0", "shield_1" ... are at "#Full" or "#Empty", and "shieldCountLabel"
// shows the number.
class StrikeShieldView : public BuddyClipView {
    CLASS()
public:
    // Registers the frame label "@Init StrikeShieldMainView", which creates this view. Clips outside of a room use it,
    // for example in the top bar or in a popup.
    static void registerMainView();
    explicit StrikeShieldView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    int _shown = -1;
};

// Shows the team's level and score in the top bar, instead of the player's own.
class BuddyXpScoreView : public BuddyClipView {
    CLASS()
public:
    // The view in the current top bar, or null.
    static inline Ref<BuddyXpScoreView> instance;
    static void initByJP(Ref<AspectJoinPoint> point);
    explicit BuddyXpScoreView(Ref<RaraClip> clip);

    // Shows the progress of this goal in the view's bar.
    void initOnRoomInitialize(Ref<EnemyBuddyGoal> goal);

protected:
    void subscribe() override;
    void update() override;

private:
    double _fraction = 0;
};

// Shows which buddy joins the team next, and at which level. Hidden when all buddies have joined.
class NextBuddyUnlockView : public BuddyClipView {
    CLASS()
public:
    static void register_();
    explicit NextBuddyUnlockView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// Shows how many buddies have become stronger since the player last opened the team popup. Hidden if there are none.
class AttackCardUpgradeHintView : public BuddyClipView {
    CLASS()
public:
    explicit AttackCardUpgradeHintView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// Shows the attack cards, which make buddies stronger, that are on sale today. They are in "buddy_0", "buddy_1" ...,
// with a button that opens the shop. Hidden if there is no sale.
class AttackCardsDailySaleView : public BuddyClipView {
    CLASS()
public:
    explicit AttackCardsDailySaleView(Ref<RaraClip> clip);

protected:
    void update() override;
};

// Opens the sticker album with the team's cards. Hidden until the team has unlocked its first page.
class SlotControlPanel_CardsStickerAlbumButton : public BuddyClipView {
    CLASS()
public:
    explicit SlotControlPanel_CardsStickerAlbumButton(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    static Ref<StickerAlbum> album();
};

// Lets the player invite a friend, and shows the energy that this earns. Hidden if the server offers no reward.
class InviteFriendIndicatorView : public BuddyClipView {
    CLASS()
public:
    explicit InviteFriendIndicatorView(Ref<RaraClip> clip);
};
