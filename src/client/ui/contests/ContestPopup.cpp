/*
 * Gives contest popups their clip, buttons, logo and lists, and cleans up after them.
 * createPopup() has to run first, because the other methods look up their parts in the clip that
 * it sets. Whatever is passed to own(), and the task that loads the logo, lives until
 * popupHidden() releases it. The history popup builds on this: createHistory() makes the list that
 * showRecords() later fills.
 */
#include "ui/contests/ContestPopup.h"

#include "GameClock.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/TimeSpan.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "pm/LobbyPm.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/contests/ContestRows.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/RaraPaksGC.h"

void ContestPopup::closeThen(Function<void()> then)
{
    if (!isClosing())
        return closePopup(then);
    // From here on the popup is already closing or closed. While its clip exists, the function
    // waits for the complete signal; without a clip there is nothing left to wait for, so it runs
    // at once.
    if (!then)
        return;
    if (popup)
        getCompleteSignal()->addOnce(then);
    else
        then();
}

void ContestPopup::initOnTournamentFeature(Ref<LazyFeature> feature, Function<void()> init)
{
    // The exceptions are entered before loading is requested, so they are in place whenever init
    // runs.
    for (auto url : feature->urlsAsStrings())
        if (url.contains("tournament-sounds"))
            disposeExcludedPakUrls()->push(url);
    initOnFeatureLoaded(feature, init);
}

void ContestPopup::createPopup(Text linkage, Text pakUrl)
{
    // If no library is found for the address, the clip is created as if no address had been given.
    auto pak = pakUrl ? RaraPakLibrary::getLibrary(pakUrl) : nullptr;
    popup = pak ? pak->createRaraClipInstance(linkage) : GuiUtils::createClip(linkage);
    _additionalScaleFactor =
        popup->getClientProperty(GameProperties::getPlatform()->isMobile() ? "mobileScale" : "webScale", 1).toNumber();
}

double ContestPopup::processScaleFactor(double scale)
{
    // The factors are multiplied: 0.8 from the base class and a "mobileScale" of 1.5 give 1.2.
    // Clips without the property keep the factor 1.
    return BaseMessagePopup::processScaleFactor(scale) * _additionalScaleFactor;
}

void ContestPopup::showRoomLogo(double roomId)
{
    auto room = LobbyPm::instance->getRoomById(roomId);
    if (!room)
        return;
    _logoLoadTask = room->getRoomSymbolMediaLoaderTask(popup->fishRaraClip("roomImageHolder"), RoomSymbolType::Square);
    // Paired with the remove() in popupHidden(), which must use the same package name and owner.
    RaraPaksGC::add(_logoLoadTask->pakName(), this);
    _logoLoadTask->execute();
}

Ref<SmartButton> ContestPopup::onFirstClick(Text name, Function<void()> action)
{
    return popup->fishSmartButton(name, action);
}

void ContestPopup::closeOn(Text buttonName)
{
    onFirstClick(buttonName, {this, [this] { closeThen(nullptr); }});
}

void ContestPopup::leaveRoomOn(Text buttonName)
{
    onFirstClick(buttonName, {this, [this] { closeThen(&BackToLobbyHelper::goBackWithDefaultTask); }});
}

Ref<ContestList> ContestPopup::createList(Text name)
{
    auto list = make<ContestList>(popup->fishRaraClip(name));
    own(list);
    return list;
}

Ref<ProfilePicturesCache> ContestPopup::pictures()
{
    // Created at the first call, so popups that show no pictures don't get a cache.
    if (!_pictures)
        own(_pictures = make<ProfilePicturesCache>(100, classOf().simpleName()));
    return _pictures;
}

void ContestPopup::popupHidden()
{
    DestroyUtils::destroyAll(_parts);
    _parts->clear();
    // The member is emptied first, so a second call finds no task and doesn't remove the entry
    // again.
    if (auto task = std::exchange(_logoLoadTask, nullptr)) {
        RaraPaksGC::remove(task->pakName(), this);
        task->cancel();
    }
}

void ContestHistoryPopup::createHistory(Text linkage)
{
    createPopup(linkage);
    closeOn("closeButton");
    _list = createList("list");
    // The number of records isn't known yet. showRecords() decides whether the message appears.
    ContainerUtils::hideObject(popup, "emptyMessage");
}

void ContestHistoryPopup::showRecords(int count, Function<void(Ref<RaraClip>, int)> fill)
{
    ContainerUtils::hideObject(popup, "loadingIndicator");
    ContainerUtils::setVisible(popup, "emptyMessage", count == 0);
    _list->show(count, fill);
}

// Names only the largest unit with a count above zero: 1 day and 5 hours become "1 day ago", 2
// days "2 days ago". If no unit has such a count, the text is "Just now".
static Text timeAgo(double time)
{
    auto span = TimeSpan::fromDates(time, GameClock::instance->nowTime());
    auto ago = [](int count, const char* unit) { return Text::of(count) + unit + (count == 1 ? " ago" : "s ago"); };
    if (span->totalDays() > 0)
        return ago(span->totalDays(), " day");
    if (span->totalHours() > 0)
        return ago(span->totalHours(), " hour");
    return span->totalMinutes() > 0 ? ago(span->totalMinutes(), " minute") : "Just now";
}

void ContestHistoryPopup::fillRecord(
    Ref<RaraClip> row, Text name, double expiryTime, bool isOver, int rank, double winAmount)
{
    ContainerUtils::updateSmartTextField(row, "nameLabel", name);
    ContainerUtils::updateSmartTextField(row, "timeLabel", isOver ? timeAgo(expiryTime) : "Still running");
    // Ranks count from 1, so 0 or less is shown as a dash.
    ContainerUtils::updateSmartTextField(row, "rankLabel", rank > 0 ? GuiUtils::getOrdinalString(rank) : "-");
    ContainerUtils::setVisible(row, "prizeMC", isOver && winAmount > 0);
    ContainerUtils::updateSmartTextFieldNumber(row, "prizeLabel", winAmount);
}
