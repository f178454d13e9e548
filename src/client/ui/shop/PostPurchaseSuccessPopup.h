#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class MiniGameData;
class PaymentSuccessMessage;
class ProductOffer;
class RaraPak;
class SoundDefinition;
class TickupHelper;

// Celebrates a purchase: counts up the coins, shows what else the player gets, and credits the coins. They are credited
// exactly once, no matter how the popup is closed.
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
    // Creates the clip that shows a mini-game which the player gets with the purchase. Returns null if there is no art
    // for it.
    Ref<RaraClip> createMiniGameBenefitRaraClip(Ref<MiniGameData> miniGame);
    // Creates a clip from the package. Returns null if the package has no clip with this name.
    Ref<RaraClip> createClip(Text linkageName, Ref<RaraPak> pak);

    void startTickupIfPossible();
    void endTickupSound();
    void showBenefitsOneByOne();
    void playIdleAnimation(int index);

    void claim();
    void payOut(bool isShown);

    const Ref<PaymentSuccessMessage> _message;
    // The offer that was bought, or null if the shop no longer has it.
    const Ref<ProductOffer> _offer;
    const double _coins;
    bool _isPaid = false;
    const Ref<List<Ref<RaraClip>>> _benefits = make<List<Ref<RaraClip>>>(), _holders = make<List<Ref<RaraClip>>>();
    // The animation that shows one by one what the player gets besides the coins, and then the idle animation.
    Ref<ITask> _animation;
    Ref<TickupHelper> _tickup;
    Ref<SoundDefinition> _tickupLoop, _tickupEnd;
    unsigned _soundTimeoutId = 0;
};
