#pragma once

class RaraClip;
class VipLevel;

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
