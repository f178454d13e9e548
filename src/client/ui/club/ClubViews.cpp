/*
 * Draws the clubs screens from the model in ClubPm and sends the player's actions to the server.
 * ClubGroupView remembers the open page: openPage() switches the frame and connects its buttons,
 * then refresh() fills it. A click in a row carries the row number, which is turned into a club,
 * level or message with the same offset that was used for drawing. Server answers go into ClubPm,
 * whose clubUpdated() signal leads back to refresh(). The button opens the popup, and the popup
 * creates the view for its clip.
 */
#include "ui/club/ClubViews.h"

#include "GameClock.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "data/club/Club.h"
#include "pm/CoinLedger.h"
#include "pm/KeyedCollection.h"
#include "pm/UserPm.h"
#include "pm/club/ClubPm.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"

// Can be null, so the entry points below test it before they open or draw the clubs.
static Ref<ClubGroup> group() { return ClubPm::instance->getClubGroup(); }
static Ref<Club> ownClub() { return ClubPm::instance->getAppPlayerClub(); }
static double ownId() { return UserPm::instance->user->id; }
static int membersOf(const Club& club) { return int(presentIn(club.players).size()); }

// ---- The button ----

ClubButton::ClubButton(Ref<RaraClip> clip)
{
    bind(clip, ClubPm::instance->clubUpdated());
    // bind() takes one signal, so this second one is added and removed by hand as the clip enters
    // and leaves the stage. Both callbacks capture the same `update`, so that remove() gets the
    // listener that add() got.
    auto goals = ClubPm::instance->mirtazAppUserClubGoalsChanged();
    Function<void()> update{this, &ClubButton::refresh};
    StageHelper::listenToStage(
        clip, {this, [goals, update] { goals->add(update); }}, {this, [goals, update] { goals->remove(update); }});
    onClick("button", &ClubGroupPopup::showIfPossible);
}

void ClubButton::refresh()
{
    view()->setVisible(bool(group()));
    auto club = ownClub();
    // A rank of 7 gives "#7". Without a club, or with rank 0, the label reads "CLUBS".
    write("rankLabel", club && club->rank > 0 ? Text("#") + club->rank : "CLUBS");
    show("alert", ClubPm::instance->isMirtazAppUserClubGoalsReadyToClaim());
}

// ---- The pages ----

void ClubGroupView::onInitRequest(Ref<RaraClip> clip)
{
    // bind() registers the new view with the clip, so the result isn't kept here.
    if (group())
        make<ClubGroupView>(clip);
    else
        clip->setVisible(false);
}

ClubGroupView::ClubGroupView(Ref<RaraClip> clip)
{
    // For a clip off the stage, bind() calls refresh() at once, while _page is still null;
    // refresh() returns early then.
    bind(clip, ClubPm::instance->clubUpdated());
    for (Text page : {"clubs", "goals", "forum"})
        onClick(page + "Tab", {this, &ClubGroupView::openPage, page});
    StageHelper::onRemovedFromStage(clip, {this, &ClubGroupView::announce, Text("none")});
    // Below the unlock level the tabs stay disabled and the list of clubs isn't requested.
    if (UserPm::instance->levelNumber() < group()->unlockLevelNumber) {
        openPage("locked");
        return;
    }
    // The page opens with what the model already holds, before the first clubs are requested.
    openPage(ownClub() ? "goals" : "clubs");
    loadClubs(0);
}

void ClubGroupView::openPage(Text page)
{
    // Opening the current page again does nothing, so a second click on its tab doesn't connect
    // the buttons twice.
    if (std::exchange(_page, page) == page)
        return;
    // The frame must change first, because listenToPage() and refresh() look for parts in the
    // frame that is shown.
    stopAt("pages", "#" + page);
    listenToPage();
    refresh();
    announce(page);
}

void ClubGroupView::announce(Text page)
{
    // The page name is stored on the clip before the dispatch, because the signal carries just the
    // clip. "none" means that the clip has left the stage.
    view()->putClientProperty("view", page);
    RaraClipSharedSignal::getSignal("ClubView.viewChanged")->dispatch(view());
}

int ClubGroupView::rowCount(const char* prefix) const
{
    auto pages = part("pages");
    // The art decides how many rows there are. Without "pages" the count is 0, and the loops over
    // rows do nothing.
    return pages ? pages->fishClipsByIndex(prefix)->size() : 0;
}

// Connects the buttons of the current page, because each frame has its own.
void ClubGroupView::listenToPage()
{
    // The row number is bound, not a club, so the handler stays right after the list is turned:
    // join() adds _firstClub at the time of the click.
    for (int row = 0; row < rowCount("club"); ++row)
        onClick(Text("club") + row + ".joinButton", {this, &ClubGroupView::join, row});
    for (int row = 0; row < rowCount("level"); ++row)
        onClick(Text("level") + row + ".claimButton", {this, &ClubGroupView::claimLevel, row});
    for (int row = 0; row < rowCount("message"); ++row) {
        onClick(Text("message") + row + ".giveButton", {this, &ClubGroupView::actOnMessage, row, true});
        onClick(Text("message") + row + ".claimButton", {this, &ClubGroupView::actOnMessage, row, false});
        if (auto field = as<TextField>(part(Text("message") + row)->fish("textLabel")))
            field->setWordWrap(true);
    }
    // onClick() passes over parts that aren't found, so one list of connections serves all pages.
    onClick("previousButton", {this, &ClubGroupView::turnClubs, -1});
    onClick("nextButton", {this, &ClubGroupView::turnClubs, 1});
    onClick("createButton", {this, &ClubGroupView::beginToCreate});
    onClick("leaveButton", {this, &ClubGroupView::leave});
    onClick("logoButton", {this, [this] { ++_logo, refresh(); }});
    onClick("okButton", {this, &ClubGroupView::create});
    onClick("sendButton", {this, &ClubGroupView::post, false});
    onClick("askButton", {this, &ClubGroupView::post, true});
    // Looked up again for each page, so that typed() doesn't read the field of the page before.
    // Null if the page has no "input".
    if ((_input = as<InputTextField>(view()->fish("input")))) {
        _input->backgroundCanvas()->setVisible(false);
        _input->install();
    }
}

void ClubGroupView::refresh()
{
    if (!_page || !group())
        return;
    auto club = ownClub();
    // These pages need a club. Leaving them here also keeps `*club` below from being a null
    // dereference.
    if (!club && (_page == "goals" || _page == "forum"))
        return openPage("clubs");
    for (Text page : {"clubs", "goals", "forum"})
        if (auto tab = view()->fishSmartButton(page + "Tab")) {
            tab->setPressed(page == _page);
            // Without a club just the "clubs" tab works, and on the "locked" page none does.
            tab->setEnabled(_page != "locked" && (club || page == "clubs"));
        }
    show("waiting", _isWaiting);
    if (_page == "locked")
        write("levelLabel", group()->unlockLevelNumber);
    else if (_page == "clubs")
        showClubs();
    else if (_page == "goals")
        showGoals(*club);
    else if (_page == "forum")
        showForum();
    else if (_logos && !_logos->isEmpty())
        stopAt("logo", "#" + _logos[_logo % _logos->size()]->programName);
}

void ClubGroupView::showClubs()
{
    auto clubs = presentIn(ClubPm::instance->clubs());
    auto own = ownClub();
    int rows = rowCount("club"), count = int(clubs.size());
    for (int row = 0; row < rows; ++row) {
        Text in = Text("club") + row;
        // Rows past the end of the list get null and are hidden. With 12 clubs, 5 rows and
        // _firstClub 10, rows 0 and 1 show clubs 10 and 11, and rows 2 to 4 disappear.
        auto club = _firstClub + row < count ? clubs[size_t(_firstClub + row)] : nullptr;
        show(in, bool(club));
        if (!club)
            continue;
        write(in + ".rankLabel", club->rank);
        write(in + ".nameLabel", club->name);
        write(in + ".membersLabel", Text::of(membersOf(*club)) + " / " + club->maxPlayers);
        write(in + ".scoreLabel", club->score);
        stopAt(in + ".logo", "#" + (club->logo ? club->logo->programName : ""));
        show(in + ".own", own && own->id == club->id);
        // A player who has a club sees no join buttons. For others, a full club keeps its button,
        // but disabled.
        show(in + ".joinButton", !own);
        enable(in + ".joinButton", membersOf(*club) < club->maxPlayers);
    }
    enable("previousButton", _firstClub > 0);
    // The button also works at the end of the loaded clubs if the server has more; turnClubs()
    // requests them.
    enable("nextButton", _firstClub + rows < count || ClubPm::instance->hasMoreClubsAfter);
    show("createButton", !own);
    show("leaveButton", bool(own));
}

void ClubGroupView::showGoals(const Club& club)
{
    write("clubNameLabel", club.name);
    write("goalLabel", group()->goal ? group()->goal->description : "");
    Text members = "";
    for (auto& player : presentIn(club.players))
        members += (members ? ", " : "") + player->firstName;
    write("membersLabel", members);

    auto levels = presentIn(club.levels);
    int rows = rowCount("level"), count = int(levels.size());
    auto open =
        std::ranges::find_if(levels, [](auto& level) { return level->levelStatus != ClubLevelStatus::Claimed; });
    // Starts at the first unclaimed level, but leaves no empty rows at the end. With 8 levels, 3
    // rows and 6 claimed, min(6, 5) gives 5, so levels 5 to 7 are shown. With 2 levels, -1 is
    // raised to 0. claimLevel() uses the same offset.
    _firstLevel = std::max(std::min(int(open - levels.begin()), count - rows), 0);
    for (int row = 0; row < rows; ++row) {
        Text in = Text("level") + row;
        auto level = _firstLevel + row < count ? levels[size_t(_firstLevel + row)] : nullptr;
        show(in, bool(level));
        if (!level)
            continue;
        write(in + ".levelLabel", level->levelNumber);
        write(in + ".prizeLabel", level->prize);
        fill(in + ".progressBar", level->progress);
        show(in + ".claimButton", level->levelStatus == ClubLevelStatus::CompletedNotClaimed);
        show(in + ".claimed", level->levelStatus == ClubLevelStatus::Claimed);
    }
}

// Returns the message in this row. The rows show the latest messages.
Ref<ClubForumMessage> ClubGroupView::messageIn(int row) const
{
    auto messages = presentIn(ownClub() ? ownClub()->forumMessages : nullptr);
    // With 12 messages and 4 rows, row 0 is message 8 and row 3 is message 11. With 2 messages the
    // start is 0, and rows 2 and 3 return null.
    int count = int(messages.size()), index = std::max(count - rowCount("message"), 0) + row;
    return index < count ? messages[size_t(index)] : nullptr;
}

void ClubGroupView::showForum()
{
    for (int row = 0; row < rowCount("message"); ++row) {
        Text in = Text("message") + row;
        auto message = messageIn(row);
        show(in, bool(message));
        if (!message)
            continue;
        bool isOwn = message->userId == ownId();
        write(in + ".nameLabel", isOwn ? "You" : ClubPm::instance->getPlayerFirstName(message->userId));
        write(in + ".textLabel", message->text);
        // A gift can be given to another player's request, once: the button goes away when the
        // gifts include one from this player.
        show(in + ".giveButton",
            message->asksForGifts && !isOwn && !firstWith(message->gifts, &ClubForumGift::userId, ownId()));
        // One unclaimed gift is enough to show the button on the player's own message.
        show(in + ".claimButton", isOwn && firstWith(message->gifts, &ClubForumGift::claimed, false));
    }
    // The clock counts in milliseconds, so an interval of 30 minutes adds 1,800,000.
    double mayAskFrom = ClubPm::instance->lastGiftAskingTime + group()->giftAskingIntervalInMinutes * 60'000.;
    enable("askButton", GameClock::instance->nowTime() >= mayAskFrom);
}

// Spaces alone count as nothing typed, and so does a page without an input field.
Text ClubGroupView::typed() const { return _input && _input->text() ? _input->text().trim() : ""; }

// ---- Actions of the player ----

void ClubGroupView::callServer(Text method, Ref<GenericData> request, AnyFunction onAnswer)
{
    // A call made while another is running is dropped, not queued.
    if (std::exchange(_isWaiting, true))
        return;
    // Runs after a failure too; otherwise _isWaiting would stay true and block all later calls of
    // this view.
    Function<void()> ended{this, [this] { _isWaiting = false, show("waiting", false); }};
    show("waiting", true);
    auto call = make<OrvixRPC>("clubFacade", method, request, AnyFunction(ended))->addCallback(onAnswer);
    alsoOnFailure(call, ended)->call();
}

// The response is used even if the player has closed the clubs.
void ClubGroupView::change(Text method, Ref<GenericData> request, Function<void(Ref<ClubUpdateResponse>)> then)
{
    callServer(method, request, {this, [this, then](Ref<ClubUpdateResponse> response) {
                                     if (response->winAmount > 0)
                                         CoinLedger::credit(response->winAmount, response);
                                     // The model is updated before `then` runs, because
                                     // openPage("goals") falls back to "clubs" if the model has no
                                     // club for the player.
                                     ClubPm::instance->updateClub(response->club);
                                     // The follow-up steps change the clip or open a popup, so
                                     // they are skipped once the clip is off the stage.
                                     if (then && view()->stage())
                                         then(response);
                                 }});
}

void ClubGroupView::loadClubs(int offset)
{
    int count = ClubPm::CLUBS_PAGINATION_COUNT;
    callServer("getClubs", make<GenericData>()->add("offset", offset)->add("count", count),
        {this, [offset, count](Ref<ClubGroup> page) {
             auto model = ClubPm::instance;
             // A full page suggests that more clubs follow. If 20 were requested, 20 clubs mean
             // "maybe more" and 13 mean the end.
             bool hasMore = int(presentIn(page->clubs).size()) >= count;
             if (offset == 0)
                 model->initClubs(page->clubs, false, hasMore);
             else
                 model->updateClubs(page->clubs, false, hasMore);
             model->updateClub(page->appPlayerClub);
             model->updateClubListValidFor(true, false);
         }});
}

void ClubGroupView::turnClubs(int by)
{
    int rows = rowCount("club"), known = ClubPm::instance->clubs()->size();
    // Moves only to a position that is already loaded, and going back stops at 0.
    if (_firstClub + by * rows < known)
        _firstClub = std::max(_firstClub + by * rows, 0);
    // The player's own club may be further down in the list than the pages that were loaded.
    if (int page = std::max(ClubPm::CLUBS_PAGINATION_COUNT, 1);
        ClubPm::instance->hasMoreClubsAfter && _firstClub + 2 * rows > known)
        loadClubs(known / page * page);
    refresh();
}

void ClubGroupView::join(int row)
{
    // The list may have changed since it was drawn, so the position is checked again.
    auto clubs = presentIn(ClubPm::instance->clubs());
    if (_firstClub + row < int(clubs.size()))
        change("joinClub", make<GenericData>()->add("clubId", clubs[size_t(_firstClub + row)]->id),
            {this, &ClubGroupView::openPage, Text("goals")});
}

void ClubGroupView::leave()
{
    // No follow-up is passed: refresh() itself leaves the pages that need a club.
    if (auto club = ownClub())
        change("leaveClub", make<GenericData>()->add("clubId", club->id));
}

void ClubGroupView::beginToCreate()
{
    // The logos must arrive before the page opens, because create() reads _logos without a null
    // test.
    callServer("getLogos", make<GenericData>(), {this, [this](Ref<ClubLogosResponse> response) {
                                                     _logos = make<List<Ref<ClubLogo>>>(presentIn(response->logos));
                                                     if (view()->stage())
                                                         openPage("create");
                                                 }});
}

void ClubGroupView::create()
{
    // Without a name nothing is sent, and the cursor goes back to the field.
    if (!typed())
        return _input ? _input->requestFocus() : void();
    // The same remainder as in refresh(), so the logo that is sent is the one on the screen.
    Text logo = _logos->isEmpty() ? nullptr : _logos[_logo % _logos->size()]->programName;
    change("createClub", make<GenericData>()->add("name", typed())->add("logo", logo),
        {this, &ClubGroupView::openPage, Text("goals")});
}

void ClubGroupView::claimLevel(int row)
{
    auto level = presentIn(ownClub()->levels).at(size_t(_firstLevel + row));
    change("claimLevelPrize", make<GenericData>()->add("levelNumber", level->levelNumber),
        [](Ref<ClubUpdateResponse> response) {
            // The prize popup is optional: without a package the prize is credited by change() and
            // nothing more is shown.
            if (Text pakUrl = group()->prizeClaimPopupPakUrl)
                make<CustomizedPopup>(pakUrl, "com.orvanta.club.PrizePopup")
                    ->numericLabel("winAmountLabel", response->winAmount)
                    ->closeButton("okButton")
                    ->show();
        });
}

void ClubGroupView::post(bool asksForGifts)
{
    // A request for gifts may be sent without text, a plain message may not.
    if (!asksForGifts && !typed())
        return;
    change("postForumMessage", make<GenericData>()->add("text", typed())->add("asksForGifts", asksForGifts),
        {this, [this, asksForGifts] {
             // The waiting time starts when the server has answered, so a failed request doesn't
             // use it up. It is set before refresh(), which then disables "askButton" through
             // showForum().
             if (asksForGifts)
                 ClubPm::instance->lastGiftAskingTime = GameClock::instance->nowTime();
             if (_input)
                 _input->setText("");
             refresh();
         }});
}

void ClubGroupView::actOnMessage(int row, bool gives)
{
    // Looked up at the time of the click, when the row may no longer have a message.
    auto message = messageIn(row);
    if (!message)
        return;
    auto request = make<GenericData>()->add("messageId", message->id);
    // A claimed gift is also announced with a signal, after change() has updated the model. Giving
    // one needs no further step.
    if (gives)
        change("giveForumGift", request);
    else
        change("claimForumGift", request, [] { ClubPm::instance->giftClaimedSucceedSignal()->dispatch(); });
}

// ---- Popups ----

void ClubGroupPopup::showIfPossible()
{
    if (group() && group()->pakUrl)
        make<ClubGroupPopup>()->show();
}

ClubGroupPopup::ClubGroupPopup() : CustomizedPopup(group() ? group()->pakUrl : nullptr, "com.orvanta.club.GroupPopup")
{
    closeButton();
    // `popup` is read when this function runs, not while the constructor is running.
    postInit({this, [this] { ClubGroupView::onInitRequest(popup); }});
}

ClubUnlockPopup::ClubUnlockPopup(Ref<ClubGroup> group)
    : CustomizedPopup(group->unlockPopupPakUrl, "com.orvanta.club.UnlockPopup")
{
    closeButton();
    // The completion signal is handed on to the clubs popup, so that this popup's completion now
    // depends on that one.
    closeButtonWithoutPopupComplete("openButton", [](Ref<Signal<>> completed) {
        auto clubs = make<ClubGroupPopup>();
        clubs->setCompleteSignal(completed);
        clubs->show();
    });
}
