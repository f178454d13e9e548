/*
 * Shows the state of a piggy bank on a clip, both in the top bar and in the bank's popup. A view
 * keeps only the bank's id and looks the bank up on each refresh, which is tied to the update
 * signal of PiggyBankPm. A click on the top bar button opens the popup, which attaches a second
 * view to its own clip.
 */
#include "ui/piggyBank/PiggyBankTopBarButton.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/piggyBanks/PiggyBank.h"
#include "pm/PiggyBankPm.h"
#include "starpak/ui/RaraClip.h"

PiggyBankView::PiggyBankView(Ref<RaraClip> clip, double piggyBankId) : _piggyBankId(piggyBankId)
{
    bind(clip, PiggyBankPm::instance->updated());
}

Ref<PiggyBank> PiggyBankView::bank() const
{
    return PiggyBankPm::instance ? PiggyBankPm::instance->getPiggyBankById(_piggyBankId) : nullptr;
}

void PiggyBankView::refresh()
{
    auto saved = bank();
    if (!saved)
        return;
    // Compares with the amount shown before, so this has to happen before `_shownValue` is
    // overwritten. Going from 100 to 150 plays the animation, but a drop from 150 to 0 doesn't.
    if (auto pig = part("pig"); pig && saved->value > _shownValue)
        pig->gotoAndPlayIfExists("#Fed");
    _shownValue = saved->value;
    write("valueLabel", saved->value);
    show("energyLabel", saved->energy > 0);
    write("energyLabel", saved->energy);
    show("full", saved->piggyBankFull);
    // Without a booster, the date is 0, which lies before the current time, so the booster clip is
    // hidden.
    double boostedUntil = saved->crmBooster ? saved->crmBooster->expirationDate : 0;
    show("booster", boostedUntil > GameClock::instance->nowTime());
    countDownTo(boostedUntil);
}

void PiggyBankTopBarButton::fromRaraClip(Ref<RaraClip> clip)
{
    Text name = clip->getClientProperty("programName").to<Text>();
    // A clip without a program name gets the first bank in the list. If no bank matches, the clip
    // is hidden.
    auto bank = firstIn(PiggyBankPm::instance->piggyBanks, [&](auto& it) { return !name || it.programName == name; });
    clip->setVisible(bool(bank));
    // A clip that is already managed by such a button only has its visibility updated. A second
    // button would handle each click twice.
    if (!bank || GuiUtils::getViewManager(clip).as<PiggyBankTopBarButton>())
        return;
    if (clip->fishRaraClip("button")) {
        make<PiggyBankTopBarButton>(clip, bank->id);
        return;
    }
    // The clip has no button of its own, so the bank's art is loaded and replaces its content. The
    // new button is attached to the loaded sign, not to the outer clip.
    load(bank->topBarPakUrl, {PiggyBankPm::instance, [clip, bank] {
                                  auto sign = createClip(bank->topBarPakUrl, "com.orvanta.piggyBank.TopBarButton");
                                  GuiUtils::removeAllAndSet(clip, sign);
                                  make<PiggyBankTopBarButton>(sign, bank->id);
                              }});
}

PiggyBankTopBarButton::PiggyBankTopBarButton(Ref<RaraClip> clip, double piggyBankId) : PiggyBankView(clip, piggyBankId)
{
    onClick("button", {this, &PiggyBankTopBarButton::openPopup});
}

void PiggyBankTopBarButton::openPopup()
{
    auto saved = bank();
    // Nothing opens if the bank no longer exists, has no popup package, or another modal window is
    // open.
    if (saved && saved->popupPakUrl && !BaseMessagePopup::hasOpenModalWindow())
        make<PiggyBankPopup>(saved)->show();
}

static Ref<DynamicAsset> contentOf(const PiggyBank& bank)
{
    auto content = make<DynamicAsset>();
    content->id = bank.id;
    content->name = bank.name;
    content->programName = bank.programName;
    content->assetType = DynamicAssetType::GenericPopup;
    content->url = bank.popupPakUrl;
    content->matchingSegmentation = make<MatchingSegmentation>();
    content->matchingSegmentation->productOfferIds = bank.productOfferIds;
    return content;
}

PiggyBankPopup::PiggyBankPopup(Ref<PiggyBank> bank) : DynamicAssetPopup(contentOf(*bank))
{
    // The `popup` clip is only available after the initialization, so the view can't be created in
    // the constructor itself.
    getInitSignal()->addOnce(this, [this, id = bank->id] { make<PiggyBankView>(popup, id); });
}
