/*
 * Takes a popup from its loading task to the release of its packages. load() lets hooks change its
 * arguments, shows the waiting message, registers the popup as a user of its packages and runs the
 * task, whose signals lead back to the popup. When the popup has gone, end() or cancel() takes it
 * off the list of users and asks it to dispose its media. That list is shared by all loaders, so
 * that a package which another modal popup still needs stays loaded. forgetPackageUsers() creates
 * the list and must run before the first popup loads.
 */
#include "gameBase/popups/PopupLoader.h"

#include "GameSignals.h"
#include "common/tasks/AbstractTaskAggregator.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gameBase/popups/IWaitingMessage.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"

static constinit Log logger(PopupLoader::record);

// ---- Loading ----

void PopupLoader::load(
    Ref<ITask> task, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs)
{
    // The loader has only a plain pointer to the popup, so this reference keeps the popup alive
    // while hooks, listeners and the task run.
    Ref popup(_popup);
    auto asked = arrayOf(popup, task, initFunction, showWaitingPopup, showCloseButtonAfterInMs);
    // A hook that returns true here takes over the whole loading. The same hook is called again at
    // the end of this method, after the task has been started.
    if (notifyAspect<"BaseMessagePopup.initOnTaskCompleted">(asked))
        return;
    task = notifyAspect<"BaseMessagePopup.replaceLoadingTask", Ref<ITask>>(asked).value_or(task);
    initFunction = notifyAspect<"BaseMessagePopup.replaceInitFunction", Function<void()>>(asked).value_or(initFunction);
    // The container's client property, read below, wins over this hook, and the hook wins over the
    // argument. The hooks get the original arguments, even if an earlier hook has replaced one.
    showWaitingPopup = notifyAspect<"BaseMessagePopup.ShowWaitingPopup", bool>(asked).value_or(showWaitingPopup);
    if (auto container = popup->_popupContainer; container && container->containsClientProperty("showWaitingPopup"))
        showWaitingPopup = container->getClientProperty("showWaitingPopup").toBoolean();

    auto& message = popup->_waitingMessage;
    if (showWaitingPopup && !message)
        message = popup->createWaitingMessage(showCloseButtonAfterInMs);
    if (showWaitingPopup && message) {
        if (auto canceled = message->cancelSignal())
            canceled->addOnce(popup, [popup] { popup->errorLoadingPopup("Canceled Waiting Popup"); });
        message->showMessage();
        // Showing the message can already have closed the popup, for example through the cancel
        // signal. The task must not be started then.
        if (popup->isClosing())
            return;
    }
    _task = task;
    // The packages are claimed before the task starts, so that another popup that closes during
    // the loading doesn't release them.
    usePackages();
    // The listeners are added before execute(), because the task may complete at once.
    task->getCompleteSignal()->addOnce(popup, [popup, initFunction] { popup->initLazyPopup(initFunction); });
    task->getErrorSignal()->addOnce(popup, &BaseMessagePopup::errorLoadingPopup);
    try {
        initRetries();
        task->execute();
    } catch (const std::exception& error) {
        // The popup was loaded immediately and is already visible, so the error comes from a listener.
        if (popup->popup && popup->popup->stage())
            throw;
        // A group of tasks has already reported the error before throwing it.
        if (!popup->isClosing())
            popup->errorLoadingPopup(Error::from(error).message());
        return;
    }
    notifyAspect<"BaseMessagePopup.initOnTaskCompleted">(
        popup, task, initFunction, showWaitingPopup, showCloseButtonAfterInMs);
}

void PopupLoader::initRetries()
{
    if (notifyAspect<"BaseMessagePopup.initRetries">(_popup))
        return;
    _task->setRetryId(_popup->retryId());
    // The player can cancel the loading of a popup, because the game continues without it.
    auto type = _popup->retryType();
    if (type == RetryType::Prompt)
        type = RetryType::PromptWithCancel;
    // A popup with a retry id above 0 gets a session even if it has no retry type. Without a
    // session _retryId stays 0, and stopWaiting() has nothing to unregister.
    if (type || _popup->retryId() > 0)
        _retryId = _task->registerRetry(type, "BaseMessagePopup: " + RaraUtils::getFqdnOfInstance(_popup),
            {_popup, &BaseMessagePopup::onRetryResponse});
}

void PopupLoader::hideWaitingMessage()
{
    // The field is cleared before the message is hidden, so a nested or second call does nothing.
    if (auto message = std::exchange(_popup->_waitingMessage, nullptr))
        message->hideMessage();
}

void PopupLoader::stopWaiting()
{
    hideWaitingMessage();
    if (int retry = std::exchange(_retryId, 0))
        RetryManager::unregisterFromSession(retry, {_popup, &BaseMessagePopup::onRetryResponse});
}

void PopupLoader::end()
{
    // The popup leaves the list first. Otherwise removePaksUsedByOtherPopups() could find the
    // popup itself and keep its packages loaded.
    _packageUsers->remove(_popup);
    _popup->disposeFeatureMedia();
}

void PopupLoader::cancel()
{
    end();
    // There is no task yet if load() returned early or was not called.
    if (_task)
        _task->destroy();
}

// ---- The packages ----

void PopupLoader::collectPakNames(Ref<ITask> task, Ref<List<Text>> names)
{
    // Groups can contain other groups, so this descends into each part. Tasks that are neither
    // groups nor package loaders add nothing.
    if (auto group = as<AbstractTaskAggregator>(task)) {
        for (auto part : group->getTasks())
            collectPakNames(part, names);
    } else if (auto loading = as<IRaraPaksLoadingTask>(task)) {
        names->append(*loading->raraPakUrls());
    }
}

Ref<List<Text>> PopupLoader::pakNames() const
{
    auto names = make<List<Text>>();
    collectPakNames(_task, names);
    return names;
}

Text PopupLoader::source() const
{
    if (!_task)
        return "<no data>";
    // The text is only meant for the log, so an error here must not disturb the caller.
    try {
        return CollectionUtils::join(pakNames());
    } catch (const std::exception& error) {
        logger.error("Could not extract popup data {0}", Error::from(error).stackText());
        return "<Error extracting popup data>";
    }
}

// Popups registered so far no longer protect their packages. Before the first call the list is
// null, and the methods that use it don't check for that.
void PopupLoader::forgetPackageUsers() { _packageUsers = make<List<Ref<BaseMessagePopup>>>(); }

bool PopupLoader::isInUse() const { return _packageUsers->contains(_popup); }

void PopupLoader::usePackages()
{
    if (!isInUse())
        _packageUsers->push(_popup);
}

void PopupLoader::removePaksUsedByOtherPopups(Ref<List<Text>> names)
{
    if (notifyAspect<"BaseMessagePopup.removePaksUsedByOtherPopups">(names))
        return;
    // Goes backwards, because taking out a name moves the later ones down. After a removal the
    // inner loop has to stop, since names[i] is then another name or past the end.
    for (int i = names->size() - 1; i >= 0; --i)
        for (auto other : _packageUsers) {
            // Only modal popups protect their packages.
            if (!other->modal || !other->getPopupPakNames()->contains(names[i]))
                continue;
            logger.info(
                "Popup Dispose > Excluding pak {0} which is used by popup: {1}", names[i], other->getPopupSource());
            names->takeAt(i);
            break;
        }
}

void PopupLoader::releasePackages()
{
    if (notifyAspect<"BaseMessagePopup.disposeFeatureMedia.before">(_popup) || !_popup->_isDisposingRaraPakMedia)
        return;
    // The delay is in seconds, so 5 starts a timer of 5000 ms. It is set to 0 here, so that the
    // call after the timer releases the packages instead of waiting again.
    if (_popup->_disposePaksDelay > 0) {
        int seconds = toInt32(std::exchange(_popup->_disposePaksDelay, 0));
        TimeoutHelper::invokeLater({_popup, &BaseMessagePopup::disposeFeatureMedia}, seconds * 1000.);
        return;
    }
    try {
        auto names = _popup->getPopupPakNames();
        // This shortens the list itself, so the loop below sees only names that no other modal
        // popup uses.
        removePaksUsedByOtherPopups(names);
        for (auto name : names) {
            if (_popup->_disposeExcludedPakUrls->contains(name)) {
                logger.info("Popup Dispose > excluding pak from dispose: {0}", name);
                continue;
            }
            logger.info("Popup Dispose > disposing pak: {0}", name);
            RaraPakLibrary::disposeLibraryMedia(name);
            if (_popup->_isUnRegisteringRaraPaks)
                RaraPakLibrary::unregisterLibrary(name);
            if (_popup->_isDeletingFromCache)
                GameSignals::instance->deletePakFromCacheRequest->dispatch(name);
        }
    } catch (const std::exception& error) {
        logger.error("Could not dispose feature media {0}", Error::from(error).stackText());
    }
    // This hook also runs if an error has ended the loop early.
    notifyAspect<"BaseMessagePopup.disposeFeatureMedia.after">(_popup);
}
