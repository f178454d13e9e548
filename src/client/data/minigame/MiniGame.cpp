/*
 * Creates the clip for an extra in an offer and fills it in. Creation ends in the virtual
 * decorate, so a derived class can add its own values to the same clip. Hooks run before and after
 * the decoration.
 */
#include "data/minigame/MiniGame.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/AspectHooks.h"
#include "services/shop/PaymentType.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/shop/ProductOfferView.h"

Ref<RaraClip> MiniGame::createProductOfferRaraClip(Ref<RaraPak> pak, Ref<PaymentType> paymentType)
{
    auto clip = pak->createRaraClipInstance("ProductOfferMiniGame");
    decorate(clip, paymentType);
    return clip;
}

void MiniGame::decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType)
{
    clip->putClientProperty("$$MiniGame$$", Ref(this));
    // A true result ends only this method, after the clip has been linked to this object. An
    // override that called it still fills its own fields.
    if (notifyAspect<"MiniGame.decorate.before">(this, clip, paymentType))
        return;
    auto decorator = make<ProductOfferBenefitDecorator>(clip);
    decorator->decorate();
    if (auto art = clip->fishRaraClip("artProgramName"); art && isNotBlank(programName))
        art->gotoAndStopIfExists("#" + programName);
    notifyAspect<"MiniGame.decorate.after">(this, clip, paymentType, decorator);
}
