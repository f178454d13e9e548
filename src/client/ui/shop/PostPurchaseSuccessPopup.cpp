/*
 * Shows the result of a purchase, counts up its coins, presents the other benefits one by one and
 * settles the coins. Once the packages are loaded, init() fills the clip, and popupShown() starts
 * the animations. claim(), popupHidden() and dispatchComplete() can each trigger the payout;
 * `_isPaid` lets only the first of them through. Many steps notify an aspect first, which can take
 * over the step or replace its result.
 */
#include "ui/shop/PostPurchaseSuccessPopup.h"

#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/MiniGameData.h"
#include "data/shop/ProductOffer.h"
#include "data/shop/PurchasePrice.h"
#include "data/user/Economy.h"
#include "data/vip/VipLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/UserPm.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

static constinit Log logger(PostPurchaseSuccessPopup::record);

// ---- Creating the popup ----

static Ref<ProductOffer> offerOf(const Ref<PaymentSuccessMessage>& message)
{
    // Null if there is no shop yet or the shop has no such offer. The popup can still be shown
    // then, but without an amount.
    auto shop = ShopPm::instance ? ShopPm::instance->shop : nullptr;
    return shop ? shop->getProductOffer(message->productOfferId) : nullptr;
}

Ref<ITask> PostPurchaseSuccessPopup::getPostPurchasePopupOrTask(Ref<PaymentSuccessMessage> message)
{
    if (auto replaced = notifyAspect<"PostPurchaseSuccessPopup.getPostPurchasePopupOrTask", Ref<ITask>>(message))
        return *replaced;
    // With this brand, an offer without coins gets no popup. An offer that can't be found still
    // gets one.
    if (auto offer = offerOf(message); Brand::Mirtaz->isActive() && offer && !(offer->coinsToAward() > 0))
        return make<NoOpTask>();
    return make<PostPurchaseSuccessPopup>(message);
}

// `_coins` is computed from `_offer`, so `_offer` has to be initialized first. Without an offer
// the amount is 0, which hides the amount and skips the count-up.
PostPurchaseSuccessPopup::PostPurchaseSuccessPopup(Ref<PaymentSuccessMessage> message)
    : _message(message), _offer(offerOf(message)), _coins(_offer ? _offer->coinsOfPurchase(message->duration) : 0)
{
    _closePopupOnBackButton = true;
}

void PostPurchaseSuccessPopup::showImpl()
{
    auto urls = LazyFeature::PurchaseSuccessPopup->urlsAsStrings();
    // A mini-game can bring its benefit art in a package of its own. It is loaded together with
    // the popup, because createMiniGameBenefitRaraClip() looks it up in the library without
    // waiting. Blank addresses are skipped.
    for (auto miniGame : _message->miniGameDatas)
        if (miniGame->benefitPakUrl && miniGame->benefitPakUrl.trim())
            urls->push(miniGame->benefitPakUrl);
    initOnRaraPaksInGpu(urls, {this, &PostPurchaseSuccessPopup::init});
}

void PostPurchaseSuccessPopup::init()
{
    // An aspect that answers here replaces all of init(), including the creation of `popup`. The
    // one named "determines" replaces only the filling of the clip, and "after" only the download.
    if (notifyAspect<"PostPurchaseSuccessPopup.init.before">(this))
        return;
    popup = RaraPakLibrary::createRaraClip("com.orvanta.popup.PostPurchaseSuccess");
    popup->fish("claimButton")->addEventListener("click", {this, &PostPurchaseSuccessPopup::claim});
    ContainerUtils::setVisible(popup, "paymentAmountHolder", _coins > 0);
    if (!notifyAspect<"PostPurchaseSuccessPopup.init.determines">(this)) {
        determineHeader();
        // The order matters: benefits are placed in the order in which they are collected, so the
        // VIP points come before the mini-games. Placing them has to come last.
        determineVipPoints();
        determineMiniGameBenefits();
        addBenefitsToContainer();
        setShowAnimationFrameLabel("#Show");
        _tickupLoop = SoundDefinition::forName("com.orvanta.purchase.success.TickupLoop");
        _tickupEnd = SoundDefinition::forName("com.orvanta.purchase.success.TickupEnd");
    }
    if (!notifyAspect<"PostPurchaseSuccessPopup.init.after">(this))
        downloadMiniGames();
}

void PostPurchaseSuccessPopup::determineHeader()
{
    // A missing offer or payment type is treated as an ordinary purchase. Just one of the two
    // headers is visible, and only that one is animated.
    Ref<PaymentType> type = _offer && _offer->paymentType ? _offer->paymentType : PaymentType::Purchase;
    ContainerUtils::setVisible(popup, "header", _coins > 0);
    ContainerUtils::setVisible(popup, "headerWithoutCoins", !(_coins > 0));
    if (auto header = popup->fishRaraClip(_coins > 0 ? "header" : "headerWithoutCoins"))
        header->gotoAndPlay("#Show" + type->name());
}

void PostPurchaseSuccessPopup::determineVipPoints()
{
    auto step =
        _offer && _offer->currencyId <= 0 ? UserPm::instance->economy()->findPurchasePrice(_offer->rawPrice) : nullptr;
    if (!step || !(step->vipScoreAddition > 0))
        return;
    auto clip = createClip("com.orvanta.purchase.success.VipPoints", popup->pak());
    if (!clip)
        return;
    // The player's VIP level multiplies the points: an addition of 50 with a factor of 2 is shown
    // as 100. Without a level the factor is 1.
    auto level = VipLevelPm::instance->getUserCurrentVipLevel();
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        clip, "vipPointsLabel", step->vipScoreAddition * (level ? level->vipScoreAdditionFactor : 1));
    GuiUtils::putViewManager(clip, step);
    _benefits->push(clip);
}

void PostPurchaseSuccessPopup::determineMiniGameBenefits()
{
    // Silent surprises aren't shown as benefits, but showImpl() and downloadMiniGames() still load
    // their packages.
    for (auto miniGame : _message->miniGameDatas)
        if (miniGame->miniGameType && !miniGame->silentSurprise)
            if (auto clip = createMiniGameBenefitRaraClip(miniGame))
                _benefits->push(clip);
}

Ref<RaraClip> PostPurchaseSuccessPopup::createMiniGameBenefitRaraClip(Ref<MiniGameData> miniGame)
{
    // This aspect can replace the clip before any art is looked up. The second one below gets the
    // clip that was found, which can be null, and can exchange it.
    if (auto replaced = notifyAspect<"PostPurchaseSuccessPopup.createMiniGameBenefitRaraClip.before", Ref<RaraClip>>(
            this, miniGame))
        return *replaced;
    Text linkageName = "com.orvanta.minigame.benefits." + miniGame->miniGameType;
    // Falls back to the popup's own package if the mini-game names none or its library isn't
    // there.
    auto own = miniGame->benefitPakUrl ? RaraPakLibrary::getLibrary(miniGame->benefitPakUrl) : nullptr;
    auto clip = createClip(linkageName, own ? own : popup->pak());
    if (auto replaced = notifyAspect<"PostPurchaseSuccessPopup.createBenefitRaraClip", Ref<RaraClip>>(
            this, miniGame, linkageName, clip))
        return *replaced;
    if (!clip)
        return nullptr;
    clip->putClientProperty("gameData", miniGame);
    miniGame->configureBenefitRaraClip(clip);
    GuiUtils::putViewManager(clip, miniGame);
    return clip;
}

Ref<RaraClip> PostPurchaseSuccessPopup::createClip(Text linkageName, Ref<RaraPak> pak)
{
    if (auto replaced = notifyAspect<"PostPurchaseSuccessPopup.createClip", Ref<RaraClip>>(this, linkageName, pak))
        return *replaced;
    // Missing or broken art must not stop the popup. The problem is logged, and on null the
    // callers leave out this benefit.
    try {
        // An item with the suffix "_override" takes precedence over the one in `pak`.
        if (RaraPakLibrary::hasLinkage(linkageName + "_override"))
            return RaraPakLibrary::createRaraClip(linkageName + "_override");
        if (pak->containsLinkageItem(linkageName))
            return pak->createRaraClipInstance(linkageName);
        logger.debug("Could not find benefit RaraClip: {0}", linkageName);
    } catch (const std::exception& error) {
        logger.error("Error creating benefit RaraClip: {0}\n{1}", linkageName, Error::from(error).stackText());
    }
    return nullptr;
}

void PostPurchaseSuccessPopup::addBenefitsToContainer()
{
    auto container = popup->fishRaraClip("benefitsHolder");
    // If there are more benefits than the art has places for, show as many as fit.
    for (int count = _benefits->size(); count >= 0 && !container->gotoAndStopIfExists(Text("#Items") + count);)
        --count;
    // The number of holders filled so far is also the index of the next place. With five benefits
    // and places holder0 to holder2, the first three are placed; the other two look for holder3,
    // find nothing and are left out.
    for (auto benefit : _benefits)
        if (auto holder = container->fishRaraClip(Text("holder") + _holders->size())) {
            GuiUtils::removeAllAndSet(holder->fishRaraClip("content"), benefit);
            _holders->push(holder);
        }
    notifyAspect<"PostPurchaseSuccessPopup.addBenefitsToContainer">(this);
}

void PostPurchaseSuccessPopup::downloadMiniGames()
{
    auto urls = make<List<Text>>();
    for (auto miniGame : _message->miniGameDatas)
        urls->append(*miniGame->pakUrls());
    // Fetched to disk ahead of time; the popup doesn't wait for it. The aspect gets the prepared
    // task and can take over running it.
    auto downloads = RaraPakAvailabilityTask::getTaskRace(urls, AvailabilityLevel::Disk, 1);
    if (!notifyAspect<"PostPurchaseSuccessPopup.downloadMiniGames">(this, downloads))
        downloads->execute();
}

// ---- The animations ----

void PostPurchaseSuccessPopup::beforeShowPopup()
{
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::SuccessfulPayment);
}

void PostPurchaseSuccessPopup::popupShown()
{
    startTickupIfPossible();
    showBenefitsOneByOne();
}

void PostPurchaseSuccessPopup::startTickupIfPossible()
{
    if (notifyAspect<"PostPurchaseSuccessPopup.startTickupIfPossible">(this) || !(_coins > 0))
        return;
    _tickup = TickupHelper::fish(popup, "paymentAmountLabel");
    _tickup->tickup(_coins, 2);
    if (!_tickupLoop)
        return;
    _tickupLoop->playInfinitely();
    // The loop has no end of its own, so a timer stops it and plays the closing sound.
    // popupHidden() clears the timer if the popup goes first.
    _soundTimeoutId = TimeoutHelper::invokeLater({this, &PostPurchaseSuccessPopup::endTickupSound}, 1800);
}

void PostPurchaseSuccessPopup::endTickupSound()
{
    _tickupLoop->stop(0.1);
    _tickupEnd->play(0, 0, 0.1);
}

void PostPurchaseSuccessPopup::showBenefitsOneByOne()
{
    if (notifyAspect<"PostPurchaseSuccessPopup.showBenefitsOneByOne">(this))
        return;
    auto sound = make<SoundDefinition>("ShowBenefitSound", "com.orvanta.purchase.success.sounds.ShowBenefit");
    auto tasks = make<TaskSequence>();
    for (auto holder : _holders) {
        tasks->appendTask(sound->getTask());
        tasks->appendClipPlay(holder, "#Show");
    }
    tasks->appendFrameDelay(250);
    // Without holders there is nothing to animate, and the modulo in playIdleAnimation() would
    // divide by zero.
    if (!_holders->isEmpty())
        tasks->getCompleteSignal()->addOnce(this, &PostPurchaseSuccessPopup::playIdleAnimation, 0);
    _animation = tasks;
    tasks->execute();
    notifyAspect<"PostPurchaseSuccessPopup.showBenefitsOneByOne.after">(this);
}

void PostPurchaseSuccessPopup::playIdleAnimation(int index)
{
    // With three holders, the index runs 0, 1, 2 and then 0 again. The pause is 200 between
    // holders and 1000 after the last one, before the next round.
    int next = (index + 1) % _holders->size();
    auto tasks = make<TaskSequence>();
    tasks->appendClipPlay(_holders[index], "#Idle");
    tasks->appendDelay(next == 0 ? 1000 : 200);
    tasks->getCompleteSignal()->addOnce(this, &PostPurchaseSuccessPopup::playIdleAnimation, next);
    // Each sequence starts its successor, so the cycle has no end of its own. The field must hold
    // the current one, because popupHidden() destroys it to stop the cycle.
    _animation = tasks;
    tasks->execute();
}

void PostPurchaseSuccessPopup::popupHidden()
{
    TimeoutHelper::clearTimeoutById(_soundTimeoutId);
    for (auto& sound : {_tickupLoop, _tickupEnd})
        if (sound)
            sound->stop();
    _animation = DestroyUtils::destroy(_animation);
    _tickup = DestroyUtils::destroy(_tickup);
    // Pays if the popup was closed without a click on the claim button. After claim(), this has no
    // effect.
    payOut(true);
}

// ---- The coins ----

void PostPurchaseSuccessPopup::payOut(bool isShown)
{
    // The flag is set before anything is credited, so later calls return here.
    if (std::exchange(_isPaid, true))
        return;
    // Without an offer the amount is unknown, and coins that may be credited already could be
    // counted twice. In both cases the server is asked for the balance instead.
    if (_offer && !_message->mayBeCreditedAlready)
        CoinLedger::credit(_coins, _message, isShown ? CoinLedger::Show::AtOnce : CoinLedger::Show::Later);
    else
        CoinLedger::askServer();
}

// Also called if the art couldn't be loaded.
void PostPurchaseSuccessPopup::dispatchComplete()
{
    payOut(true);
    // The server may have used another level for the coins. Its balance also includes prizes that came with the
    // purchase.
    if (_message->isOver)
        CoinLedger::askServer();
    else
        _message->postPurchase->addOnce(&CoinLedger::askServer);
    BaseMessagePopup::dispatchComplete();
}

void PostPurchaseSuccessPopup::claim()
{
    // Ignores further clicks while the popup waits to close.
    if (_isPaid)
        return;
    PlayerLoggingPm::instance()->logEvent("Saw \"Purchase Success\" Popup and clicked its \"Claim\" Button", "payment");
    bool hasMiniGames = !_message->miniGameDatas->isEmpty();
    // With mini-games the popup closes immediately, so the credit is shown at once. Otherwise it
    // is shown later, as any coins first move from the button to the top bar.
    payOut(hasMiniGames);
    if (!hasMiniGames)
        LobbySoundPlayer::instance()->playSound(LobbySoundRole::BonusClaim);
    if (hasMiniGames || !(_coins > 0))
        return closePopup();

    // The popup closes while the coins may still be moving. The end of their animation is to
    // complete the task, so closing must not do it as well.
    _dispatchCompleteOnClose = false;
    TimeoutHelper::invokeLater({this, [this] { closePopup(); }}, 500);
    CoinsLauncherHelper::moveCoinsToTopBar(
        popup->fish("claimButton"), {this, &PostPurchaseSuccessPopup::dispatchComplete});
}
