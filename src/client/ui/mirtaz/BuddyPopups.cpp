#include "ui/mirtaz/BuddyPopups.h"
#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SimpleList.h"
#include "common/tasks/AsyncTaskTask.h"
#include "common/tasks/ITask.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/buddy/News.h"
#include "pm/buddy/BuddyTeamPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/mirtaz/BuddyRoomTasks.h"
#include "ui/mirtaz/BuddyView.h"

static AnyFunction showing(Ref<Buddy> buddy)
{
    return {buddy, [buddy](Ref<RaraClip> clip) { make<BuddyView>(buddy)->init(clip); }};
}

BuddyInfoPopup::BuddyInfoPopup(Ref<Buddy> buddy) : CustomizedPopup(BuddyTeam::infoPopupPakUrl(), "Buddy_Info_Popup")
{
    processRaraClip("buddyView", showing(buddy));
    label("chapterNameLabel", buddy->chapterName);
    label("powerNameLabel", buddy->power ? buddy->power->name : nullptr);
    label("powerDescriptionLabel", buddy->power ? buddy->power->description : nullptr);
    closeButton();
}

MirtazNewsPopup::MirtazNewsPopup(Ref<List<Ref<NewsEntry>>> entries)
    : CustomizedPopup(BuddyTeam::newsPopupUrl(), "Mirtaz_News_Popup")
{
    auto present = make<List<Ref<NewsEntry>>>(presentIn(entries));
    processRaraClip("newsList",
        {present, [present](Ref<RaraClip> clip) { make<SimpleList>(clip, present, &MirtazNewsPopup::fill); }});
    closeButton();
    closeButton("okButton");
}

void MirtazNewsPopup::fill(Ref<RaraClip> row, Ref<NewsEntry> entry)
{
    auto snag = as<SnagNewsEntry>(entry);
    auto strike = as<StrikeNewsEntry>(entry);
    auto frozen = strike ? Buddy::getBuddy(strike->buddy) : nullptr;
    ClipUtils::fishAndStop(row, "kind", snag ? "#Snag" : frozen ? "#Frozen" : "#Shield");
    ContainerUtils::updateSmartTextField(row, "firstNameLabel", entry->attackerName);
    if (snag || frozen)
        ContainerUtils::updateSmartTextFieldWithSingleParam(
            row, "messageLabel", snag ? NumberFormatUtils::formatNumber(snag->coins) : frozen->name);
    auto pictures = snag ? MirtazSnagIncidentsTask::ImageCache() : BuddyView::StrikeAttackers();
    pictures->setOrLoad(row->fishRaraClip("profileImage"), entry->attackerImageUrl);
}

Ref<ITask> ReplaceStrongerBuddyPopup::createFutureTask(Ref<Buddy> buddy, Function<void()> keepLoaded)
{
    auto create = [buddy, keepLoaded]() -> Ref<ITask> {
        if (keepLoaded)
            keepLoaded();
        Ref<Buddy> strongest;
        if (BuddyTeam::team)
            for (auto other : BuddyTeam::team->unlockedMirtaz())
                if (other->programName != buddy->programName
                    && (!strongest || other->attackPower > strongest->attackPower))
                    strongest = other;
        if (!strongest || strongest->attackPower >= buddy->attackPower)
            return make<NoOpTask>();
        return make<ReplaceStrongerBuddyPopup>(buddy, strongest);
    };
    return make<AsyncTaskTask>(AnyFunction(buddy, create));
}

ReplaceStrongerBuddyPopup::ReplaceStrongerBuddyPopup(Ref<Buddy> stronger, Ref<Buddy> replaced)
    : CustomizedPopup(BuddyTeam::infoPopupPakUrl(), "Replace_Stronger_Buddy_Popup")
{
    processRaraClip("strongerBuddy", showing(stronger));
    processRaraClip("replacedBuddy", showing(replaced));
    closeButton("okButton");
}

static Ref<List<Ref<DialogButton>>> teamButtons()
{
    auto buttons = make<List<Ref<DialogButton>>>();
    auto model = BuddyTeamPm::instance;
    for (auto team : model->buddyTeams())
        buttons->push(make<DialogButton>(team->name, Function<void()>{model, &BuddyTeamPm::changeTeam, team}));
    buttons->push(make<DialogButton>("Reset", [] {
        auto reset = BuddyTeamPm::instance->createResetBuddyTeamTask();
        reset->getCompleteSignal()->addOnce([] { ApplicationRestartHelper::requestRestart("The team was reset"); });
        reset->execute();
    }));
    return buttons;
}

MirtazChangeTeamPopup::MirtazChangeTeamPopup() : ConfirmDialog("Change Buddy Team", teamButtons(), [] {}) {}
