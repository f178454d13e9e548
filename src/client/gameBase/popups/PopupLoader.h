#pragma once

#include "common/tasks/ITask.h"

class BaseMessagePopup;

// Loads the packages of a popup before its clip can be created, and releases them after the popup has gone. Meanwhile
// it shows a waiting message, and a retry session asks the player what to do when the network fails.
class PopupLoader : public Object {
    CLASS()
public:
    // Creates the loader of this popup. The popup owns it.
    explicit PopupLoader(BaseMessagePopup* popup) : _popup(popup) {}

    // Runs the task that loads the packages. Calls the popup's initLazyPopup() with the function when the task has
    // completed, or errorLoadingPopup() if it has failed.
    void load(Ref<ITask> task, Function<void()> initFunction, bool showWaitingPopup, int showCloseButtonAfterInMs);
    void hideWaitingMessage();
    // Hides the waiting message, and no longer asks the player to try again.
    void stopWaiting();
    // Called when the popup has gone. Releases its packages.
    void end();
    // Called instead of end() if the popup was closed before its clip existed. Also stops the loading.
    void cancel();

    // Returns the names of the packages that are loaded for the popup.
    Ref<List<Text>> pakNames() const;
    // Returns the names of the packages that are loaded for the popup, as text for the log.
    Text source() const;

    // Keeps other popups from releasing the packages of this one until end() is called.
    void usePackages();
    // Returns true from the start of loading, or from when the popup is on the screen, until end() is called.
    bool isInUse() const;
    void releasePackages();
    static void forgetPackageUsers();

private:
    void initRetries();
    static void collectPakNames(Ref<ITask> task, Ref<List<Text>> names);
    static void removePaksUsedByOtherPopups(Ref<List<Text>> names);

    UNSEEN BaseMessagePopup* const _popup;
    Ref<ITask> _task;
    int _retryId = 0;

    static inline Ref<List<Ref<BaseMessagePopup>>> _packageUsers;
};
