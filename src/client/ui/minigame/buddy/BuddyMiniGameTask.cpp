/*
 * Gives buddy mini-games the steps they share: sending rewards to the counters, preparing the art
 * of a chapter, finishing and bragging. Methods that look up clips expect _mainView to exist,
 * while launchesCoins() also works without it. A game can end through completeAfterChallenges(),
 * with the list from challengesOfRecord(); this dispatches completion once the challenge updates
 * are done.
 */
#include "ui/minigame/buddy/BuddyMiniGameTask.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/gui/tomahawk/CurrencyLauncher.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "data/buddy/Buddy.h"
#include "data/buddy/BuddyTeam.h"
#include "data/challenge/ChallengeData.h"
#include "data/minigame/MiniGameData.h"
#include "data/redshift/RedshiftEvent.h"
#include "platform/display/DisplayObject.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "pm/challenge/ChallengePm.h"
#include "rpc/CallFailure.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/mirtaz/MirtazHelpers.h"

// Amounts of zero or less are skipped. Coins without a source have nowhere to fly from, so the
// visible balance is brought up to date from the model instead.
void BuddyMiniGameTask::fly(Ref<DisplayObject> source, double coins, int energy, int gems)
{
    if (coins > 0 && source)
        CoinsLauncherHelper::moveCoinsToTopBar(source);
    else if (coins > 0)
        UserPm::instance->updateVisualBalanceFromModel();
    if (energy > 0)
        EnergyLauncherHelper::moveToBottom(source, energy);
    if (gems > 0)
        GemsLauncherHelper::moveToMainView(source, gems);
}

// Prefers the clip coinsSource, then the button, and falls back to the whole view, so that the
// coins have a place to start from.
Ref<RaraClip> BuddyMiniGameTask::coinsSourceOr(Text buttonName) const
{
    for (Text name : {Text("coinsSource"), buttonName})
        if (auto clip = _mainView->fishRaraClip(name))
            return clip;
    return _mainView;
}

bool BuddyMiniGameTask::launchesCoins() const
{
    return !_mainView || _mainView->getClientProperty("coinsLauncher", true).toBoolean();
}

// ---- Packages ----

void BuddyMiniGameTask::keepLoaded(Text pakUrl)
{
    if (auto popup = getMiniGamePopup(); popup && pakUrl)
        popup->disposeExcludedPakUrls()->push(pakUrl);
}

// Falls back from the named buddy to the team's leading buddy, and without either to
// Buddy::getLeadingBuddy().
Ref<Buddy> BuddyMiniGameTask::chapterBuddyOf(Text leadingBuddy)
{
    if (auto buddy = Buddy::getBuddy(leadingBuddy))
        return buddy;
    auto own = BuddyTeam::team ? BuddyTeam::team->leadingBuddy() : nullptr;
    return own ? own : Buddy::getLeadingBuddy();
}

// The result holds the background package first and the piggy package second, or nothing if there
// is no buddy, so check it before indexing.
Ref<List<Text>> BuddyMiniGameTask::registerChapterArt(Ref<Buddy> buddy)
{
    auto urls = make<List<Text>>();
    if (!buddy)
        return urls;
    urls->push(buddy->getPopupBackgroundPakUrl());
    urls->push(buddy->getPiggyArtPakUrl());
    ReplaceContentCommand::registerPak("Chapter", urls[0]);
    ReplaceContentCommand::registerPak("Piggy", urls[1]);
    return urls;
}

std::vector<Ref<DisplayObject>> BuddyMiniGameTask::showSnagBackground(Text pakUrl)
{
    std::vector<Ref<DisplayObject>> locations;
    auto pak = pakUrl ? RaraPakLibrary::getLibrary(pakUrl) : nullptr;
    if (!pak)
        return locations;
    auto background = pak->createRaraClipInstance("Mirtaz_Snag_Background");
    GuiUtils::removeAllAndSet(_mainView->fishRaraClip("backgroundHolder"), background);
    // The numbers have to run from 0 without a gap: with holeLocation0, holeLocation1 and
    // holeLocation3, the search stops after two. The index of a location in the result equals the
    // number in its name.
    while (auto location = background->fish(Text("holeLocation") + int(locations.size()))) {
        location->setVisible(false);
        locations.push_back(location);
    }
    return locations;
}

// ---- The end ----

Ref<ChallengeDataList> BuddyMiniGameTask::challengesOfRecord()
{
    return gameData()->getAppendixValue("challengeDataList").as<ChallengeDataList>();
}

// A null list is allowed and leads straight to completion. The update tasks are created only when
// their step runs.
void BuddyMiniGameTask::completeAfterChallenges(Ref<ChallengeDataList> challenges)
{
    auto steps = createSteps();
    if (challenges)
        steps->appendAsyncTask(
            {this, [challenges] { return ChallengePm::instance->createUpdateTasksFromChallengeDataList(challenges); }});
    steps->appendMethod({this, &BuddyMiniGameTask::dispatchComplete});
    steps->execute();
}

// ---- Bragging ----

void BuddyMiniGameTask::brag(Text event, Function<Text()> text, Function<void()> onAnswered)
{
    auto request = make<GenericData>()
                       ->add("buddyProgramName", nullptr)
                       ->add("bragEvent", event)
                       ->add("onelinkParams", MirtazOneLinkHelper::createMirtazOneLinkParams(nullptr, event))
                       ->add("hasPrize", false);
    auto share = [event, text, onAnswered](Value answer) {
        // onAnswered also runs for a failed call and for an answer without a link, so the caller
        // isn't left waiting. text() is called only if there is something to share.
        onAnswered();
        auto link = answer.as<GenericData>();
        if (!link || !link->data)
            return;
        NavigateToUrlHelper::navigate("share:" + text() + "\n" + link->data->get("url").to<Text>());
        RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("buddy_brag_claim")->logString("")->logString(event));
    };
    alsoOnFailure(make<OrvixRPC>("buddyFacade", "claimBragPrize", request, OrvixRPC::Callback{this, share}), onAnswered)
        ->call();
}

Text BuddyMiniGameTask::localized(Text key, Text fallback) const
{
    // Only a null text counts as missing; an empty translation is returned as it is.
    if (Text text = RaraPakLanguage::getText(_mainView->pak()->localizedStrings(), key); !text.isNull())
        return text;
    DebugMessagePopup::showSmallPopup("Error: Missing localization key '" + key + "'");
    return fallback;
}
