#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class MiniGameData;
class PaymentSuccessMessage;
class ProductOffer;
class RaraPak;
class SoundDefinition;
class TickupHelper;

// Celebrates a purchase: counts its coins up, shows what else comes with it, and pays the coins out. They reach the
// player's balance once, however it ends.
class PostPurchaseSuccessPopup : public BaseMessagePopup {
    CLASS()
public:
    static Ref<ITask> getPostPurchasePopupOrTask(Ref<PaymentSuccessMessage> message);
    explicit PostPurchaseSuccessPopup(Ref<PaymentSuccessMessage> message);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;
    void dispatchComplete() override;

private:
    void init();
    void determineHeader();
    void determineVipPoints();
    void determineMiniGameBenefits();
    void addBenefitsToContainer();
    void downloadMiniGames();
    // These give null when there is no art for it.
    Ref<RaraClip> createMiniGameBenefitRaraClip(Ref<MiniGameData> miniGame);
    Ref<RaraClip> createClip(Text linkageName, Ref<RaraPak> pak);

    void startTickupIfPossible();
    void endTickupSound();
    void showBenefitsOneByOne();
    void playIdleAnimation(int index);

    void claim();
    void payOut(bool isShown);

    const Ref<PaymentSuccessMessage> _message;
    // Null when it has left the shop meanwhile.
    const Ref<ProductOffer> _offer;
    const double _coins;
    bool _isPaid = false;
    const Ref<List<Ref<RaraClip>>> _benefits = make<List<Ref<RaraClip>>>(), _holders = make<List<Ref<RaraClip>>>();
    // What shows the benefits, and then lets them move.
    Ref<ITask> _animation;
    Ref<TickupHelper> _tickup;
    Ref<SoundDefinition> _tickupLoop, _tickupEnd;
    unsigned _soundTimeoutId = 0;
};
