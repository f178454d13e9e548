/*
 * Opens a chest, shows its contents one after another and credits each as it is shown. initImpl
 * builds the view, startGameImpl queues the steps, and ChestBenefitSequenceV2 turns the chest's
 * data into an ordered list of benefits. The index _credited marks how far crediting has come, so
 * an early grant can credit the rest without counting anything twice. The prize mini-game is
 * handed out once, either to be played as the last step or to be kept in _unplayedPrize. While the
 * sequence is current, a video ad award can add cards to the benefit on screen.
 */
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ITask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/dynamiccontent/DynamicAsset.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "modules/DeviceHelpers.h"
#include "platform/display/Container.h"
#include "pm/StickerAlbumPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "pm/shop/ShopPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGameTaskFactory.h"

void MirtazChestMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<MirtazChestMiniGameData>(data); }
Ref<MiniGameData> MirtazChestMiniGameTask::gameData() { return _data; }

void MirtazChestMiniGameTask::initImpl()
{
    constexpr auto kSymbol = "Mirtaz_Chest_Mini_Game";
    // In skin mode the view comes from the shared pak, and applySkin dresses it with parts from
    // _data->pakUrl. If there is no shared pak URL, _mainView stays null and the setup below is
    // skipped.
    if (!_data->skinMode()) {
        _mainView = createMiniGameView(kSymbol);
    } else if (Text shared = MirtazChestMiniGameData::LootBoxMainPakUrl()) {
        _mainView = RaraPakLibrary::getLibrary(shared)->createRaraClipInstance(kSymbol);
        applySkin();
    }
    if (!_mainView)
        return;
    if (_data->dynamicAsset && _data->productOffers)
        ShopPm::instance->addProductOffers(_data->productOffers);
    if ((_nextButton = _mainView->fishSmartButton("nextButton")))
        _nextButton->clicked()->add(this, &MirtazChestMiniGameTask::fastForward);
}

void MirtazChestMiniGameTask::applySkin()
{
    auto skin = RaraPakLibrary::getLibrary(_data->pakUrl)->createRaraClipInstance("Loot_Box_Skin");
    // Parts are matched by name: the first child of a skin part replaces the content of the clip
    // with the same name in the main view. The part itself stays in the skin, so the index remains
    // valid while children are moved.
    for (int i = 0; i < skin->numChildren(); ++i) {
        auto part = as<Container>(skin->getChildAt(i));
        auto place = part && part->name() ? _mainView->fishRaraClip(part->name()) : nullptr;
        if (place && part->numChildren() > 0)
            GuiUtils::removeAllAndSet(place, part->getChildAt(0));
    }
}

void MirtazChestMiniGameTask::startGameImpl()
{
    // Runs beside the steps below, which don't wait for it, so that the prize's paks can load
    // while the chest is being opened.
    if (_data->prizedMiniGame)
        RaraPakAvailabilityTask::getTaskRace(_data->prizedMiniGame->pakUrls(), AvailabilityLevel::Disk, 2)->execute();
    auto steps = createSteps();
    steps->appendMethod(MiniGameTaskUtils::notifyMiniGameStarted(_data));
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendTask(nextButtonClick());
    steps->appendClipPlay(_mainView, "#Introduction2");
    // The sequence is built when this step is reached. If grantImpl has run by then, the benefits
    // are still shown, but creditNext finds nothing left to credit.
    steps->appendAsyncTask({this, [this] { return benefits()->createBenefitSequence(); }});
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &MirtazChestMiniGameTask::dispatchComplete});
    steps->execute();
}

Ref<ITask> MirtazChestMiniGameTask::nextButtonClick()
{
    // A view without the button must not stall the steps, so the wait is replaced by a task that
    // does nothing.
    if (!_nextButton)
        return make<NoOpTask>();
    return make<SignalBasedTask>(_nextButton->clicked());
}

void MirtazChestMiniGameTask::fastForward()
{
    // The clip is set only while a benefit's #Show plays, so clicks at other times do nothing
    // here. A clip can opt out through "ff_enabled".
    if (!currentBenefitClip || !currentBenefitClip->getClientProperty("ff_enabled", true).toBoolean())
        return;
    // Clearing the field along with the jump allows one fast-forward per clip.
    std::exchange(currentBenefitClip, nullptr)->gotoAndPlayIfExists("#FastForward");
    HapticHelper::playHaptic();
}

Ref<ChestBenefitSequenceV2> MirtazChestMiniGameTask::benefits()
{
    // Created on first use, because either the steps or an early grantImpl may need it first. Both
    // must share one sequence, as it holds the crediting position.
    if (!_benefits)
        _benefits = make<ChestBenefitSequenceV2>(Ref(this));
    return _benefits;
}

void MirtazChestMiniGameTask::grantImpl() { _unplayedPrize = benefits()->creditTheRest(); }

void MirtazChestMiniGameTask::destroy()
{
    // Compared before _benefits is cleared, so that a sequence of another chest stays current.
    if (ChestBenefitSequenceV2::current == _benefits)
        ChestBenefitSequenceV2::current = nullptr;
    if (auto sequence = std::exchange(_benefits, nullptr))
        endCallbacks(sequence.get());
}

// ---- The contents of the chest ----

ChestBenefitSequenceV2::ChestBenefitSequenceV2(Ref<MirtazChestMiniGameTask> chest) : _chest(chest)
{
    auto data = chest->chestGameData();
    _prize = data->prizedMiniGame;
    _benefits = {{"#Coins", data->winAmount()}, {"#Energy", double(data->energy)}, {"#Gems", double(data->gems)},
        {"#Capacity", double(data->energyMaxCapacityAddition)}, {"#Refill", double(data->energyRefillAddition)}};
    // Written as a negation so that NaN is removed along with zero and negative amounts. Stickers
    // and boosters are added afterwards and so aren't filtered by amount.
    std::erase_if(_benefits, [](auto& benefit) { return !(benefit.amount > 0); });
    for (auto packs : presentIn(data->stickerPackAwards))
        _benefits.push_back({"#Stickers", double(packs->quantity), nullptr, packs});
    for (auto booster : presentIn(data->boosterAwards))
        _benefits.push_back({booster->buddyUnlocked ? "#Buddy" : "#Cards", double(booster->cards), booster});
}

Ref<ITask> ChestBenefitSequenceV2::createBenefitSequence()
{
    // From here on LastActionAwardMiniGameTask can find this sequence and leave its attack cards
    // to it.
    current = this;
    auto tasks = _chest->createSteps();
    // Each task is created when its turn comes, because createBenefitTask puts its clip on the
    // view at once.
    for (int index = 0; index < int(_benefits.size()); ++index)
        tasks->appendAsyncTask({this, &ChestBenefitSequenceV2::createBenefitTask, index});
    if (auto asset = _chest->chestGameData()->dynamicAsset)
        tasks->appendTask(make<DynamicAssetPopup>(asset));
    tasks->appendAsyncTask({this, &ChestBenefitSequenceV2::createPrizeTask});
    return tasks;
}

Ref<ITask> ChestBenefitSequenceV2::createBenefitTask(int index)
{
    show(index);
    auto tasks = _chest->createSteps();
    if (_clip) {
        tasks->appendClipPlay(_clip, "#Show");
        // After #Show a click should move on to the next step, not fast-forward the clip.
        tasks->appendMethod({this, [this] { _chest->currentBenefitClip = nullptr; }});
        tasks->appendTask(_chest->nextButtonClick());
    }
    // The clip is bound now and credited before #Hide, so it is still in place as the source from
    // which the rewards fly.
    tasks->appendMethod({this, &ChestBenefitSequenceV2::creditNext, _clip});
    tasks->appendClipPlay(_clip, "#Hide");
    tasks->appendMethod(GuiUtils::removeFromParentFunction(_clip));
    return tasks;
}

void ChestBenefitSequenceV2::show(int index)
{
    auto view = _chest->mainView();
    auto holder = view->fishRaraClip("benefitHolder");
    auto& benefit = _benefits[size_t(index)];
    _shownBooster = benefit.booster;
    _clip = holder && view->pak()->containsLinkageItem("Chest_Benefit")
        ? view->pak()->createRaraClipInstance("Chest_Benefit")
        : nullptr;
    // Counts the benefits after this one: with three in the list, index 0 shows 2 and index 2
    // shows 0.
    ContainerUtils::updateSmartTextFieldNumber(view, "benefitsLeftLabel", double(_benefits.size()) - index - 1);
    if (!_clip)
        return;
    holder->addChild(_clip);
    ClipUtils::fishAndStop(_clip, "picture", benefit.label);
    ContainerUtils::updateSmartTextFieldWithSingleParam(
        _clip, "amountLabel", NumberFormatUtils::formatNumber(benefit.amount));
    showBooster(benefit.booster);
    _chest->currentBenefitClip = _clip;
}

void ChestBenefitSequenceV2::showBooster(Ref<BoosterAward> booster)
{
    auto data = _chest->chestGameData();
    auto buddy = booster ? Buddy::getBuddy(booster->programName) : nullptr;
    if (auto offer = _clip->fishRaraClip("videoOffer")) {
        // Hidden for benefits without a buddy, and again once createVideoAdUpdateTask has cleared
        // videoAdBuddy.
        offer->setVisible(buddy && buddy->programName == data->videoAdBuddy);
        ContainerUtils::updateSmartTextFieldWithSingleParam(offer, "additionLabel", data->attackCardsVideoAdAddition);
    }
    if (!buddy)
        return;
    ContainerUtils::updateSmartTextField(_clip, "nameLabel", buddy->name);
    // A newly unlocked buddy appears as an animation, one that just gets cards as a photo. The
    // holder is emptied first, so this method can run again for the same clip.
    auto animation = booster->buddyUnlocked ? buddy->createAnimationClip() : nullptr;
    if (auto holder = _clip->fishRaraClip("buddyHolder"))
        GuiUtils::removeAllAndSet(
            holder, animation ? animation : Buddy::createProfilePhotoForBuddy(buddy->programName));
    if (animation)
        _chest->addDisposeExcludedPakUrls(buddy->animationPakUrl);
}

void ChestBenefitSequenceV2::creditNext(Ref<RaraClip> source)
{
    if (_credited == _benefits.size())
        return;
    // The index moves on before anything is credited, so no benefit can be taken twice. Crediting
    // follows the list, not the clip: `source` is only where the rewards fly from, and is null
    // when creditTheRest calls.
    auto benefit = _benefits[_credited++];
    auto team = BuddyTeam::team;
    int amount = toInt32(benefit.amount);
    if (benefit.label == "#Coins") {
        CoinLedger::credit(benefit.amount, _chest->gameData(), CoinLedger::Show::Later);
        MirtazChestMiniGameTask::fly(source, benefit.amount);
    } else if (benefit.packs) {
        if (benefit.packs->stickerAlbum)
            StickerAlbumPm::instance->updateAlbum(benefit.packs->stickerAlbum);
    } else if (!team) {
        // Coins and sticker packs are handled above this check because they don't depend on a
        // team.
        return;
    } else if (benefit.label == "#Energy") {
        SlotRoomBuddyPm::credit(amount, 0, _chest->gameData());
        MirtazChestMiniGameTask::fly(source, 0, amount);
    } else if (benefit.label == "#Gems") {
        SlotRoomBuddyPm::credit(0, amount, _chest->gameData());
        MirtazChestMiniGameTask::fly(source, 0, 0, amount);
    } else if (team->includes(_chest->gameData())) {
        // Cards, capacity and refill change the team directly, so they are skipped if it already
        // includes this chest.
        return;
    } else if (benefit.booster) {
        BuddyTeamPm::instance->addAttackCards(benefit.booster->programName, amount, benefit.booster->buddyUnlocked);
    } else {
        (benefit.label == "#Capacity" ? team->energyMaxCapacity : team->energyRefillAmount) += amount;
        team->energyUpdated->dispatch();
    }
}

Ref<MiniGameData> ChestBenefitSequenceV2::creditTheRest()
{
    while (_credited < _benefits.size())
        creditNext(nullptr);
    // Emptying _prize makes the first caller its owner. Once createPrizeTask has taken it, a later
    // grantImpl gets null and reports no unplayed prize.
    return std::exchange(_prize, nullptr);
}

Ref<ITask> ChestBenefitSequenceV2::createPrizeTask()
{
    // The last benefit's clip is gone by now, and a late video ad update must not write to it.
    _clip = nullptr;
    if (auto prize = creditTheRest())
        return MiniGameTaskFactory::createMiniGamePopupOrTask("MirtazChestMiniGameTask", prize);
    return make<NoOpTask>();
}

Ref<ITask> ChestBenefitSequenceV2::createVideoAdUpdateTask(
    Text buddyProgramName, int addition, bool buddyUnlocked, bool newAttackCardAvailable)
{
    auto update = [=, this] {
        // The extra cards are credited right here, whichever benefit is on screen; the checks
        // below concern just the display.
        if (BuddyTeam::team)
            BuddyTeamPm::instance->addAttackCards(buddyProgramName, addition, buddyUnlocked);
        // Has to come before showBooster, which reads videoAdBuddy to decide whether the offer
        // stays visible.
        if (!newAttackCardAvailable)
            _chest->chestGameData()->videoAdBuddy = nullptr;
        if (!_clip || !_shownBooster || _shownBooster->programName != buddyProgramName)
            return;
        // This only changes the displayed number. The chest's own cards are credited separately.
        _shownBooster->cards += addition;
        // With 10 cards in the chest and an addition of 5, the label shows 15. The 5 were added
        // above, and creditNext still adds 10, because the benefit keeps the amount copied in the
        // constructor.
        ContainerUtils::updateSmartTextFieldWithSingleParam(_clip, "amountLabel", _shownBooster->cards);
        showBooster(_shownBooster);
    };
    return MethodTask::create({this, update});
}
