/*
 * Doubles the rewards of a level-up on screen, or adds attack cards for a buddy, depending on
 * _data->actionType. For a level-up, findRewards attaches tickups to the reward slots,
 * doubleRewards counts them up, and grantImpl credits the kinds that got a tickup. Any other type
 * skips the animation and goes through executeWithoutPopupImpl, which passes attack cards to the
 * chest in ChestBenefitSequenceV2::current if there is one. The two tickup fields tie the display
 * to the grant, so findRewards has to run before a shown level-up is granted.
 */
#include "ui/minigame/buddy/LastActionAwardMiniGameTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NumberUtils.h"
#include "data/buddy/BuddyTeam.h"
#include "data/minigame/BuddyMiniGameData.h"
#include "data/minigame/MiniGameData.h"
#include "platform/display/Container.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/buddy/MirtazChestMiniGameTask.h"
#include "ui/mirtaz/BuddyRoomTasks.h"

static constinit Log logger(LastActionAwardMiniGameTask::record);

constexpr auto kLevelUp = "LevelUp", kAttackCard = "LootBoxAttackCard";

void LastActionAwardMiniGameTask::setMiniGameData(Ref<MiniGameData> data)
{
    _data = as<LastActionAwardMiniGameData>(data);
}
Ref<MiniGameData> LastActionAwardMiniGameTask::gameData() { return _data; }
void LastActionAwardMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.currency.LastActionAwardMiniGame");
}

Text LastActionAwardMiniGameTask::property(Text key) const
{
    // Without properties every key reads as null. amount then falls back to 0 and addition to 1,
    // so a card award that has no "addition" still adds one card.
    return _data->properties ? _data->properties->get(key) : nullptr;
}
double LastActionAwardMiniGameTask::amount(Text key) const { return NumberUtils::parseNumber(property(key), 0); }
int LastActionAwardMiniGameTask::addition() const { return NumberUtils::parseInt(property("addition"), 1); }

void LastActionAwardMiniGameTask::startGameImpl()
{
    auto steps = createSteps();
    if (_data->actionType != kLevelUp) {
        logger.warn("The award for the last action \"{0}\" can't be shown", _data->actionType);
        steps->appendFrameDelay(1);
        // There is no executor to pass on from here, hence the null Ref.
        steps->appendMethod({this, &LastActionAwardMiniGameTask::executeWithoutPopupImpl, Ref<ITask>()});
        return steps->execute();
    }
    // Has to run before the steps, because doubleRewards uses the tickups right after the
    // introduction.
    findRewards();
    steps->appendClipPlay(_mainView, "#Introduction");
    steps->appendMethod({this, &LastActionAwardMiniGameTask::doubleRewards});
    // The clip can set its own delay through this property; 700 applies if it doesn't.
    steps->appendFrameDelay(_mainView->getClientProperty("delayBeforeOutroduction", 700).toInt());
    steps->appendClipPlay(_mainView, "#Outroduction");
    steps->appendMethod({this, &LastActionAwardMiniGameTask::onOutroductionCompleted});
    steps->execute();
}

void LastActionAwardMiniGameTask::findRewards()
{
    constexpr int kSlots = 10;
    // The search starts at the tagged root above _mainView, so slots outside this clip are found
    // too. Without such a root, just the clip itself is searched.
    auto root = as<Container>(ContainerUtils::findRootTaggedParent(_mainView));
    auto rewards = ContainerUtils::fishClip(root ? root : Ref<Container>(_mainView), "rewards");
    // The names run from reward_0 to reward_9, and missing ones are skipped. If there is no
    // "rewards" clip, the loop never starts and both tickups stay null.
    for (int i = 0; rewards && i < kSlots; ++i) {
        auto slot = rewards->getRaraClip(Text("reward_") + i);
        auto field = slot ? slot->fishSmartTextField("valueLabel") : nullptr;
        if (!field)
            continue;
        // Read the number before TickupHelper clears the field.
        double shown = GuiUtils::guessNumber(as<ITextField>(field)->text());
        // The slot's current frame tells which reward it shows. With #Reward_Coins at frame 10 and
        // #Reward_Energy at frame 20, a slot at frame 15 counts as coins, and one at frame 25 as
        // energy. If the field held no readable number, the tickup starts from the amount in the
        // properties.
        for (auto [label, tickup] : {std::pair{"#Reward_Coins", &_coinsTickup}, {"#Reward_Energy", &_energyTickup}}) {
            if (!slot->hasLabel(label) || slot->getFrameNumber(label) > slot->currentFrame())
                continue;
            // A slot that has passed both labels shows the later one.
            Text other = tickup == &_coinsTickup ? "#Reward_Energy" : "#Reward_Coins";
            if (slot->hasLabel(other) && slot->getFrameNumber(other) > slot->getFrameNumber(label)
                && slot->getFrameNumber(other) <= slot->currentFrame())
                continue;
            *tickup = make<TickupHelper>(field);
            (*tickup)->setValue(std::isnan(shown) ? amount(tickup == &_coinsTickup ? "coins" : "energy") : shown);
        }
    }
}

void LastActionAwardMiniGameTask::doubleRewards()
{
    BuddyChallengeLevelUpTask::notifyLevelUpRewardsDoubled();
    // The target is twice the award, while grantImpl credits it once: for 500 coins the display
    // ends at 1000, and 500 are added.
    if (_coinsTickup)
        _coinsTickup->tickup(2 * amount("coins"), 1);
    if (_energyTickup)
        _energyTickup->tickup(2 * amount("energy"), 1);
    grantUnseen();
}

void LastActionAwardMiniGameTask::onOutroductionCompleted()
{
    // If the hook returns true, the balance update, #Hide and dispatchComplete below are all left
    // to it.
    if (notifyAspect<"LastActionAwardMiniGameTask.onOutroductionCompleted">(this))
        return;
    // During the celebration, the coins that fly to the top bar update the balance.
    if (!BuddyChallengeLevelUpTask::isCelebrating())
        UserPm::instance->updateVisualBalanceFromModel();
    play(_mainView, "#Hide", {this, &LastActionAwardMiniGameTask::dispatchComplete});
}

void LastActionAwardMiniGameTask::executeWithoutPopupImpl(Ref<ITask> miniGameExecutor)
{
    auto chest = ChestBenefitSequenceV2::current;
    if (_data->actionType != kAttackCard || !chest)
        return BuddyMiniGameTask::executeWithoutPopupImpl(miniGameExecutor);
    // This adds no cards here, since grantImpl skips them while a chest is current. The update
    // task below adds them instead, so they are counted once.
    grant();
    auto steps = createSteps();
    steps->appendTask(chest->createVideoAdUpdateTask(property("buddy"), addition(), property("buddyUnlocked") == "true",
        property("newAttackCardAvailable") == "true"));
    steps->appendMethod({this, &LastActionAwardMiniGameTask::dispatchComplete});
    steps->execute();
}

void LastActionAwardMiniGameTask::grantImpl()
{
    if (_data->actionType == kLevelUp) {
        // If the rewards are shown, only those that have a slot are doubled.
        if (_coinsTickup || !_mainView)
            addCoins(amount("coins"));
        if (_energyTickup || !_mainView)
            addEnergy(toInt32(amount("energy")));
    } else if (_data->actionType == kAttackCard && !ChestBenefitSequenceV2::current && BuddyTeam::team
        && !BuddyTeam::team->includes(_data)) {
        // Reached only without a current chest, and only if the team doesn't already include this
        // award.
        BuddyTeamPm::instance->addAttackCards(property("buddy"), addition(), property("buddyUnlocked") == "true");
    }
}
