/*
 * Shows a player's profile once the art, the friends data and the server's answer are there, and
 * lets the player act on it. showImpl() gathers these three, askServer() fills `_user` and
 * `_statistics`, and init() then builds the clip and connects its buttons. The button handlers
 * change the model objects or ask the server, and end in draw(), which rewrites the texts and
 * button states from those objects. PlayerDetailsView is independent of the popup: it fills a clip
 * with the player's own names and ids and opens store pages.
 */
#include "ui/playerProfile/PlayerProfilePopup.h"

#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "data/friends/FriendRequest.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/GiftSendDates.h"
#include "pm/InboxPm.h"
#include "pm/LikesSentInterval.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/UserPm.h"
#include "pm/playersactivity/PlayersActivityPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/CallFailure.h"
#include "services/user/UserMessages.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/common/InputDialog.h"

// Both limits count UTF-16 units, not characters, so an emoji of two units uses up two of the 20.
static constexpr int kLongestName = 20, kLongestStatusLine = 60;

// Connects the button only if the clip has it, so callers can list buttons that exist in just some
// clips or frames.
static void onClick(const Ref<RaraClip>& clip, const char* buttonName, const Function<void()>& action)
{
    if (auto button = clip->fishSmartButton(buttonName))
        button->clicked()->add(action);
}

// ---- PlayerProfilePopup ----

PlayerProfilePopup::PlayerProfilePopup(double userId, double clubId) : _userId(userId), _clubId(clubId)
{
    _closePopupOnBackButton = true;
}

// Decides which frame is shown, which user object is used, and whether the buttons for other
// players are drawn.
bool PlayerProfilePopup::isOwn() const { return _userId == UserPm::instance->user->id; }

void PlayerProfilePopup::showImpl()
{
    // init() depends on the results of all three steps: the pak for the clip, the friends data for
    // drawRelation(), and askServer() for `_user` and `_statistics`.
    auto loading = make<TaskRace>();
    loading->appendTask(
        make<RaraPakAvailabilityTask>(LazyFeature::getPlayerProfilePopupPakUrl(), AvailabilityLevel::GPU));
    loading->appendTask(PlayerFriendsPm::instance->getInitTask());
    loading->appendAsyncMethod({this, &PlayerProfilePopup::askServer});
    initOnTaskCompleted(loading, {this, &PlayerProfilePopup::init}, true);
}

// `answered` ends this loading step. It is dispatched after both fields are set, because init()
// reads them. If the call fails, it isn't dispatched and the popup closes instead.
void PlayerProfilePopup::askServer(Ref<Signal<>> answered)
{
    auto onAnswer = [this, answered](Ref<PlayerProfile> profile) {
        // The player's own profile uses the object in UserPm, not the copy that the server sent. A
        // changed name or status line is therefore written to the object that UserPm holds.
        _user = isOwn() ? Ref<BasicUser>(UserPm::instance->user) : Ref<BasicUser>(&*profile->user);
        // Without statistics, an empty object takes their place, so that draw() and like() need no
        // null checks.
        _statistics = profile->statistics ? profile->statistics : make<PlayerProfileStatistics>();
        answered->dispatch();
    };
    auto call = make<OrvixRPC>("userFacade", "getPlayerProfile", make<PlayerProfileRequest>(_userId, _clubId),
        OrvixRPC::Callback{this, onAnswer});
    alsoOnFailure(call, {this, [this] { closePopup(); }})->call();
}

void PlayerProfilePopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.profile.PlayerProfilePopup");
    // The frame is chosen before the buttons are looked up. onClick() skips those it can't find,
    // so one list of buttons serves both kinds of profile.
    popup->gotoAndStop(isOwn() ? "#Own" : "#Other");
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
    _pictures = make<RaraClipsImageCache>("Player Profile", 1, 1);
    _pictures->setOrLoad(popup->fishRaraClip("profileImage"), _user->imageUrl);
    // The dialog starts with the trimmed name, which is also what changeName() compares with.
    // Approving an unchanged name of at most 20 units therefore sends nothing.
    onClick(popup, "editNameButton",
        {this, [this] { edit("Your name", _user->fullName().trim(), {this, &PlayerProfilePopup::changeName}); }});
    onClick(popup, "editStatusButton", {this, [this] {
                                            edit("What's on your mind?", _user->statusLine,
                                                {this, &PlayerProfilePopup::changeStatusLine});
                                        }});
    onClick(popup, "likeButton", {this, &PlayerProfilePopup::like});
    onClick(popup, "addFriendButton", {this, &PlayerProfilePopup::addFriend});
    onClick(popup, "sendGiftButton", {this, &PlayerProfilePopup::sendGift});
    draw();
}

// The cache belongs to this popup: init() creates it, and it has to be given up when the popup
// goes away.
void PlayerProfilePopup::popupHidden() { _pictures = DestroyUtils::destroy(_pictures); }

void PlayerProfilePopup::draw()
{
    // Callbacks of server calls also end here, at a time that the popup doesn't control, so the
    // clip is checked first.
    if (!popup)
        return;
    auto write = [&](const char* name, Text text) { ContainerUtils::updateSmartTextField(popup, name, text); };
    auto count = [&](const char* name, double number) {
        ContainerUtils::updateSmartTextFieldNumber(popup, name, number);
    };
    auto vipLevel = VipLevelPm::instance->getUserVipLevel(_user->vipScore);
    write("nameLabel", _user->fullName());
    write("statusLabel", _user->statusLine);
    write("countryLabel", _user->country);
    // The label is cleared for a score that has no VIP level.
    write("vipLabel", vipLevel ? vipLevel->displayName : nullptr);
    count("levelLabel", isOwn() ? UserPm::instance->levelNumber() : _user->level);
    count("spinsLabel", _statistics->spinsCount);
    count("totalWinsLabel", _statistics->totalWins);
    count("biggestWinLabel", _statistics->biggestWin);
    count("likesLabel", _statistics->likesCount);
    if (!isOwn())
        drawRelation();
}

void PlayerProfilePopup::drawRelation()
{
    // Friends can get a gift, and a player who still has to answer a request gets the mark
    // "requestSentMark". In any other relation, "addFriendButton" is offered.
    auto relation = PlayerFriendsPm::instance->getFriendRelationStatus(_userId);
    bool isFriend = relation == UserRelationStatus::Friends, isAsked = relation == UserRelationStatus::WaitingOther;
    // A button is hidden if it makes no sense for the relation, but only disabled if the action
    // isn't possible right now. "likeButton", for example, stays visible between two likes.
    auto offer = [&](const char* name, bool visible, bool enabled) {
        if (auto button = popup->fishSmartButton(name)) {
            button->setVisible(visible);
            button->setEnabled(enabled);
        }
    };
    offer("likeButton", true, LikesSentInterval::isLikeSendingPossible(_userId));
    // Disabled while a call is under way, so that a second click can't send the same request
    // again.
    offer("addFriendButton", !isFriend && !isAsked, !_isAskingToBeFriends);
    offer("sendGiftButton", isFriend, GiftSendDates::isGiftSendingPossible(Text::of(_userId)));
    ContainerUtils::setVisible(popup, "requestSentMark", isAsked);
}

// ---- The player's own profile ----

void PlayerProfilePopup::edit(Text prompt, Text text, Function<void(Text)> onApprove)
{
    // The status line may be null, but the dialog gets an empty text in that case.
    auto dialog = make<InputDialog>(prompt, Text(text.orEmpty()), onApprove, nullptr);
    dialog->setDevUserLimited(false);
    dialog->show();
}

// Doesn't cut a character that consists of two units, such as an emoji, in the middle.
static Text shortened(const Text& text, int longest)
{
    // unitAt(longest) is the first unit that is cut off. If it is the second half of a pair, the
    // first half has to go too. With a limit of 20 and an emoji in units 19 and 20, the text is
    // cut to 19 units.
    bool isSecondHalf = (text.unitAt(longest) & 0xfc00) == 0xdc00;
    return text.substring(0, isSecondHalf ? longest - 1 : longest);
}

void PlayerProfilePopup::changeName(Text name)
{
    // Trimmed before it is cut, so that leading spaces don't use up the limit.
    name = shortened(name.trim(), kLongestName);
    if (!name || name == _user->fullName().trim())
        return;
    // The name changes on screen only after the server has answered, so a failed call leaves the
    // old one. The whole name goes into `firstName`. The other two parts are emptied, or else the
    // old ones would still be part of the full name.
    auto onAnswer = [this, name] {
        _user->firstName = name;
        _user->middleName = _user->lastName = "";
        draw();
    };
    make<OrvixRPC>(
        "userFacade", "updatePlayerName", make<UpdatePlayerNameRequest>(name), OrvixRPC::Callback{this, onAnswer})
        ->call();
}

void PlayerProfilePopup::changeStatusLine(Text statusLine)
{
    // There is no check for an empty or unchanged text as in changeName(), so these are sent too.
    statusLine = shortened(statusLine.trim(), kLongestStatusLine);
    auto onAnswer = [this, statusLine] {
        _user->statusLine = statusLine;
        draw();
    };
    make<OrvixRPC>(
        "userFacade", "updateStatusLine", make<UpdateStatusLineRequest>(statusLine), OrvixRPC::Callback{this, onAnswer})
        ->call();
}

// ---- Another player's profile ----

void PlayerProfilePopup::like()
{
    // The count is raised at once, without waiting for the server. draw() then asks
    // LikesSentInterval again whether the button stays enabled.
    PlayersActivityPm::instance->sendLike(_userId);
    ++_statistics->likesCount;
    draw();
}

void PlayerProfilePopup::addFriend()
{
    // If the other player has already asked, this call approves their request, and its message is
    // removed from the inbox after the answer.
    auto request = PlayerFriendsPm::instance->getIncomingFriendRequestByUserId(_userId);
    // Runs after success and after failure. Otherwise, the button would stay disabled after a
    // failed call.
    Function<void()> ended{this, [this] {
                               _isAskingToBeFriends = false;
                               draw();
                           }};
    auto onAnswer = [request, ended] {
        if (request)
            InboxPm::instance->removeMessageById(request->id);
        ended();
    };
    // Set before the call, so that it can't overwrite the reset in `ended`, however early that
    // runs.
    _isAskingToBeFriends = true;
    PlayerFriendsPm::instance->addOrApproveFriend(_userId, {this, onAnswer}, ended);
    draw();
}

void PlayerProfilePopup::sendGift()
{
    LobbySoundPlayer::instance()->playSound(LobbySoundRole::SendGift);
    InboxPm::instance->sendGiftBack(_userId);
    // Asks GiftSendDates again, so that the button matches what is possible after this gift.
    draw();
}

// ---- PlayerDetailsView ----

static Text socialId() { return Text(UserPm::instance->user->fbUserId.orEmpty()); }

// Keeps the last ten characters: "123456789012345" has 15, so substring(5) returns "6789012345".
static Text shortSocialId() { return socialId().substring(socialId().length() - 10); }

// Opens the game's page in an app store. Launch values such as "store.ios.common" can name another page.
static void openStore(Text store, Text address, Text ofHarvale, Text ofOthers)
{
    // The brand selects both the key and the default value. The value is appended to `address`, so
    // a launch value replaces only the end of the link.
    bool isHarvale = Brand::Harvale->isActive();
    NavigateToUrlHelper::navigate(address
        + HostVarsManager::getString(
            "store." + store + (isHarvale ? ".harvale" : ".common"), isHarvale ? ofHarvale : ofOthers));
}

void PlayerDetailsView::install()
{
    ViewInitRequestCommand::register_("PlayerDetailsView", &PlayerDetailsView::initByRaraClip);
}

void PlayerDetailsView::initByRaraClip(Ref<RaraClip> clip) { make<PlayerDetailsView>(clip); }

// The input is null if the child is missing or has another type. The buttons and labels are still
// set up then, and only the input's part is left out.
PlayerDetailsView::PlayerDetailsView(Ref<RaraClip> clip)
    : _clip(clip), _shortIdInput(as<InputTextField>(clip->fish("shortFbUserIdInputLabel")))
{
    onClick(
        clip, "iosLinkButton", [] { openStore("ios", "https://apps.apple.com/app/id", "0000000002", "0000000001"); });
    onClick(clip, "androidLinkButton", [] {
        openStore(
            "android", "https://play.google.com/store/apps/details?id=", "com.orvanta.harvale", "com.orvanta.casino");
    });
    auto user = UserPm::instance->user;
    for (auto& [name, text] : {std::pair{"fbUserIdLabel", socialId()}, {"shortFbUserIdLabel", shortSocialId()},
             {"firstNameLabel", user->firstName}, {"lastNameLabel", user->lastName}})
        ContainerUtils::updateSmartTextField(clip, name, text);
    if (!_shortIdInput)
        return;
    _shortIdInput->setText(shortSocialId());
    StageHelper::onAddedToStage(_shortIdInput, {this, &PlayerDetailsView::installInput});
}

// Runs once the input is on the stage. The button for selecting is connected here and not in the
// constructor, so selectInput() can't run before install().
void PlayerDetailsView::installInput()
{
    _shortIdInput->install();
    _shortIdInput->backgroundCanvas()->setVisible(false);
    if (auto field = _shortIdInput->nativeTextField())
        field->setSelectable(true);
    _shortIdInput->setText(shortSocialId());
    onClick(_clip, "selectInputLabelButton", {this, &PlayerDetailsView::selectInput});
}

void PlayerDetailsView::selectInput()
{
    _shortIdInput->requestFocus();
    // Selects the whole text, so that the player can copy the id in one go. The native field may
    // be missing, and then the input only gets the focus.
    if (auto field = _shortIdInput->nativeTextField())
        field->setSelection(0, field->text().length());
}
