#pragma once

#include "ui/mirtaz/BuddyClipView.h"

class AspectJoinPoint;
class EnemyBuddyGoal;
class RaraClip;
class StickerAlbum;

// The small views of the team's balances and offers, which art may put anywhere.

// "energyLabel".
class BuddyEnergyLabel : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyLabel(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// The energy against its capacity, and the time to the next refill, which it also adds.
class BuddyEnergyView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    // In milliseconds; NaN when none is to come.
    static double refill();
};

// Lets a test player set or refill the energy.
class BuddyEnergyHookView : public BuddyClipView {
    CLASS()
public:
    explicit BuddyEnergyHookView(Ref<RaraClip> clip);
};

class MirtazGemsView : public BuddyClipView {
    CLASS()
public:
    explicit MirtazGemsView(Ref<RaraClip> clip);
    // Asks a test player for a new balance, which holds until the next login.
    static void onChangeBalanceClicked();

protected:
    void subscribe() override;
    void update() override;
};

// "shield_0", "shield_1" ... each at "#Full" or "#Empty", or the number in "shieldCountLabel".
class StrikeShieldView : public BuddyClipView {
    CLASS()
public:
    // For "@Init StrikeShieldMainView", which stands outside a room: in the top bar, or on a popup.
    static void registerMainView();
    explicit StrikeShieldView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;

private:
    int _shown = -1;
};

// The team's level and score in the top bar, in place of the player's own.
class BuddyXpScoreView : public BuddyClipView {
    CLASS()
public:
    // Of the top bar as it was built last.
    static inline Ref<BuddyXpScoreView> instance;
    static void initByJP(Ref<AspectJoinPoint> point);
    explicit BuddyXpScoreView(Ref<RaraClip> clip);

    // Its bar shows how far that goal has come.
    void initOnRoomInitialize(Ref<EnemyBuddyGoal> goal);

protected:
    void subscribe() override;
    void update() override;

private:
    double _fraction = 0;
};

// Who joins next, and at which level; hidden when all have.
class NextBuddyUnlockView : public BuddyClipView {
    CLASS()
public:
    static void register_();
    explicit NextBuddyUnlockView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// How many buddies have become stronger unseen; hidden for none.
class AttackCardUpgradeHintView : public BuddyClipView {
    CLASS()
public:
    explicit AttackCardUpgradeHintView(Ref<RaraClip> clip);

protected:
    void subscribe() override;
    void update() override;
};

// The cards that are on sale today, as "buddy_0" ..., with a way to the shop; hidden without a sale.
class AttackCardsDailySaleView : public BuddyClipView {
    CLASS()
public:
    explicit AttackCardsDailySaleView(Ref<RaraClip> clip);

protected:
    void update() override;
};

// Opens the lucky cards; hidden until the team has a page of them.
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

// Invites a friend, and tells what that brings; hidden when the server offers nothing for it.
class InviteFriendIndicatorView : public BuddyClipView {
    CLASS()
public:
    explicit InviteFriendIndicatorView(Ref<RaraClip> clip);
};
