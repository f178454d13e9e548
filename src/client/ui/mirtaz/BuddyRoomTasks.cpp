#include "ui/mirtaz/BuddyRoomTasks.h"
#include "ApplicationRestartHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyTeam.h"
#include "data/buddy/News.h"
#include "data/minigame/MiniGameData.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "pm/StickerAlbumPm.h"
#include "pm/UserPm.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "pm/buddy/SlotRoomBuddyPm.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/mirtaz/BuddyPopups.h"
#include "ui/mirtaz/BuddyRoomViews.h"
#include "ui/mirtaz/BuddyView.h"
#include "ui/mirtaz/MirtazHelpers.h"
#include "ui/mirtaz/MirtazLevelUpCelebrationTask.h"
#include "ui/stickerAlbum/CustomizedPopup.h"
#include "v00/ui/slot/tutorial/SpinTheReelsTutorialTask.h"

// Creates the mini-game only when its step is reached, so that invalid data affects only this step.
static void appendMiniGame(TaskSequence& tasks, Ref<MiniGameData> game)
{
    tasks.appendAsyncTask(
        {game, [game] { return MiniGameTaskFactory::createMiniGamePopupOrTask("BuddyChallenge", game); }});
}

// ---- After a spin ----

BuddySpinResultTask::BuddySpinResultTask(Ref<BuddyGameData> data) : TaskSequence("BuddySpinResult"), _data(data)
{
    setSkipsFailures(true);
    auto challenge = data->challenge;
    appendMethod({this, &BuddySpinResultTask::payPrizes});
    appendAsyncTask({this, &BuddySpinResultTask::createAttack});
    appendMethod({this, &BuddySpinResultTask::showProgress});
    if (challenge && challenge->miniGame)
        appendMiniGame(*this, challenge->miniGame);
    appendAsyncTask({this, &BuddySpinResultTask::createStrikes});
    if (data->snagData)
        appendTask(make<MirtazSnagIncidentsTask>(data->snagData->incidents));
    if (challenge && challenge->levelUpData)
        appendTask(make<BuddyChallengeLevelUpTask>(challenge));
}

void BuddySpinResultTask::payPrizes()
{
    auto room = SlotRoomBuddyView::instance;
    if (_data->shieldWon) {
        if (!BuddyTeam::team->includes(_data))
            BuddyTeam::team->incShieldCount();
        if (room)
            room->showPrize("#Shield", 1);
    }
    if (_data->energyWon > 0) {
        SlotRoomBuddyPm::credit(_data->energyWon, 0, _data);
        if (room)
            EnergyLauncherHelper::moveToBottom(room->showPrize("#Energy", _data->energyWon), _data->energyWon);
    }
}

Ref<ITask> BuddySpinResultTask::createAttack()
{
    auto tasks = make<TaskSequence>();
    auto enemy = SlotRoomBuddyPm::instance->buddyEnemyView;
    auto goal = _data->challenge ? _data->challenge->getEnemyGoal() : nullptr;
    double damage = enemy ? enemy->damageTo(goal) : 0;
    if (!(damage > 0))
        return tasks;
    if (auto buddy = SlotRoomBuddyView::instance ? SlotRoomBuddyView::instance->buddyView() : nullptr)
        buddy->playAnimationTaskAndIdle("Attack");
    tasks->appendTask(BuddyAttackAnimationView::createAttackTask(damage));
    tasks->appendTask(enemy->createHitTask(goal));
    return tasks;
}

void BuddySpinResultTask::showProgress()
{
    if (!std::isnan(_data->xpScore))
        BuddyTeam::team->setXpScore(toInt32(_data->xpScore));
    SlotRoomBuddyPm::instance->showChallenge();
}

Ref<ITask> BuddySpinResultTask::createStrikes()
{
    auto news = make<List<Ref<NewsEntry>>>();
    for (auto strike : presentIn(_data->strikeIncidents)) {
        auto entry = make<StrikeNewsEntry>();
        entry->buddy = strike->buddy;
        if (strike->attacker) {
            entry->attackerName = strike->attacker->firstName;
            entry->attackerImageUrl = strike->attacker->profileImageUrl;
        }
        news->push(entry);

        if (!strike->buddy) {
            if (!BuddyTeam::team->includes(_data))
                BuddyTeam::team->decShieldCount();
        } else if (auto buddy = Buddy::getBuddy(strike->buddy)) {
            buddy->freezeData = make<FreezeData>();
            buddy->freezeData->revivePrice = strike->revivePrice;
            buddy->freezeData->attacker = strike->attacker;
            BuddyTeamPm::instance->updateBuddy(buddy);
        }
        if (auto replacing = Buddy::getBuddy(strike->replacingBuddy); replacing && SlotRoomBuddyView::instance)
            SlotRoomBuddyView::instance->replaceBuddy(replacing);
    }
    if (news->isEmpty())
        return make<NoOpTask>();
    return make<MirtazNewsPopup>(news);
}

Ref<RaraClipsImageCache> MirtazSnagIncidentsTask::ImageCache()
{
    return MirtazImageCaches::named("MirtazSnagIncidentsTask", 10);
}

MirtazSnagIncidentsTask::MirtazSnagIncidentsTask(Value incidents)
{
    auto news = make<List<Ref<NewsEntry>>>();
    for (auto incident : listOf<SnagIncident>(incidents)) {
        auto entry = make<SnagNewsEntry>();
        entry->attackerName = incident->attackerName;
        entry->attackerImageUrl = incident->attackerImageUrl;
        entry->coins = incident->coins;
        news->push(entry);
    }
    if (news->isEmpty())
        return;
    appendTask(make<MirtazNewsPopup>(news));
    appendMethod([] { UserPm::instance->updateVisualBalanceFromModel(); });
}

// ---- The end of a level ----

BuddyChallengeLevelUpTask::BuddyChallengeLevelUpTask(Ref<BuddyChallenge> completed)
    : TaskSequence("BuddyChallengeLevelUp"), _completed(completed)
{
    // Enough time for the coins to leave the button.
    constexpr int kLingeringMs = 700;
    setSkipsFailures(true);
    appendAsyncTask({this, &BuddyChallengeLevelUpTask::createCelebration});
    appendFrameDelay(kLingeringMs);
    appendMethod({this, &BuddyChallengeLevelUpTask::endCelebration});
    // The mini-games come before the next level, because its leader may join the team in one of them.
    for (auto game : presentIn(completed->levelUpData->miniGames))
        appendMiniGame(*this, game);
    appendMethod({this, &BuddyChallengeLevelUpTask::beginNextLevel});
}

Ref<ITask> BuddyChallengeLevelUpTask::createCelebration()
{
    if (auto buddy = SlotRoomBuddyView::instance ? SlotRoomBuddyView::instance->buddyView() : nullptr)
        buddy->playAnimationTaskAndIdle("BigWin");
    ApplicationRestartHelper::onNextRestart([] { _celebration = nullptr; });
    return _celebration = make<MirtazLevelUpCelebrationTask>(_completed, _completed->levelUpData);
}

void BuddyChallengeLevelUpTask::notifyLevelUpRewardsDoubled()
{
    if (auto view = _celebration ? _celebration->view() : nullptr)
        if (auto offer = view->fishRaraClip("level_up_da"))
            offer->setTouchable(false);
}

void BuddyChallengeLevelUpTask::endCelebration()
{
    auto celebration = std::exchange(_celebration, nullptr);
    if (!celebration)
        return;
    celebration->cancel();
    celebration->dispose();
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::BuddyChallengeCompletedMessageOnReels);
}

void BuddyChallengeLevelUpTask::beginNextLevel()
{
    auto team = BuddyTeam::team;
    SlotRoomBuddyPm::instance->updateModelOnChallengeLevelUp();
    SlotRoomBuddyPm::instance->showChallenge();
    SlotRoomBuddyPm::instance->updateBets();

    auto pages = _completed->levelUpUnlockedCardsPages;
    auto album = StickerAlbumPm::instance->getStickerAlbum(team->cardsStickerAlbumId);
    if (!album || !pages || pages->isEmpty())
        return;
    for (Text name : pages)
        if (auto page = album->getPageByProgramName(name))
            page->locked = false;
    StickerAlbumPm::instance->updateAlbum(album);
    if (_completed->levelNumber == team->firstCardPageUnlockLevel())
        team->cardsAlbumFeatureUnlocked->dispatch();
}

void BuddyChallengeLevelUpTask::cancel()
{
    TaskSequence::cancel();
    endCelebration();
}

// ---- The first visit ----

Ref<ITask> MirtazTutorialManager::getFirstDisplayTask()
{
    auto tasks = make<TaskSequence>();
    tasks->appendTask(
        make<CustomizedPopup>(BuddyTeam::introClipPakUrl(), "Mirtaz_Intro_Popup")->closeButton("playButton"));
    tasks->appendTask(make<SpinTheReelsTutorialTask>());
    return tasks;
}
