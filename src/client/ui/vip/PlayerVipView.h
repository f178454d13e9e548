#pragma once

class RaraClip;
class VipLevel;

// Shows the benefits of a VIP level. Each has its own text field, for example "purchaseCoinsLabel".
class VipLevelBenefitColumn : public Object {
    CLASS()
public:
    // Shows the benefits of this level in the clip. If `highlighted` is true, the child "highlight" is visible. It
    // marks the player's own level.
    VipLevelBenefitColumn(Ref<RaraClip> clip, Ref<VipLevel> level, bool highlighted);
};

// Shows the player's VIP status in any clip with the label "@Init PlayerVipView". It is updated after level-ups and
// purchases.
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
