#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class VipLevel;

class VipLevelUtils : public Object {
    CLASS()
public:
    // The clip shows its frame for the level ("#Gold"), or else holds the level's own badge. Without a level it is the
    // player's.
    static void configureBadge(Ref<RaraClip> clip, bool animate, Ref<VipLevel> level = nullptr);
    // The badge of that name, or null. The boosted one is shown only during a boost.
    static Ref<RaraClip> initVipLevelView(Ref<RaraClip> container, Text name, bool boost);
    // Fills what the clip has of the player's standing: badge, name, score, bar, and the columns of three levels.
    static void showStatus(Ref<RaraClip> clip);
    // Null for the highest.
    static Ref<VipLevel> nextLevel();
    // To the next level; 0 without one.
    static double pointsLeft();
};

// What a level brings, one text a benefit: "purchaseCoinsLabel" and the like.
class VipLevelBenefitColumn : public Object {
    CLASS()
public:
    // The part "highlight" marks the player's own level among others.
    VipLevelBenefitColumn(Ref<RaraClip> clip, Ref<VipLevel> level, bool highlighted);
};

// The player's standing in any clip with the label "@Init PlayerVipView"; it follows level-ups and purchases.
class PlayerVipView : public Object {
    CLASS()
public:
    static void initByRaraClip(Ref<RaraClip> clip) { make<PlayerVipView>(clip); }
    explicit PlayerVipView(Ref<RaraClip> clip);

private:
    void listen(bool listen);
    void refresh();
    void onCloseClicked();
    void onBenefitsClicked();

    Ref<RaraClip> _clip;
};
