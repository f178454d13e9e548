/*
 * Checks that the static RetryManager passes its calls to the installed instance and does nothing
 * without one, and that tasks open or join sessions through it. Sessions plays that instance and
 * writes down the calls it gets. The instance is global, so the test sets it back to null at the
 * end.
 */
#include "common/retry/RetryManager.h"
#include "common/tasks/NoOpTask.h"
#include "tests/Test.h"

// Numbers its sessions from 1 and appends a word to the log for each call. It keeps the latest
// callback, so that the test can answer a session by hand.
class Sessions : public Object, public virtual IRetryManager {
    CLASS()
public:
    int createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback) override
    {
        log += type->name().str() + " " + name.str() + " ";
        callbacks = callback;
        return ++count;
    }
    bool registerToSession(int, Text, RetryCallback) override
    {
        log += "register ";
        return true;
    }
    void unregisterFromSession(int, RetryCallback) override { log += "unregister "; }
    void destroyRetrySession(int) override { log += "destroy "; }
    void onNetworkError(int id, Text name) override { log += Text::of(id).str() + name.str() + " "; }
    void hear(Ref<RetryResponse> response)
    {
        log += response->retry ? "again " : response->cancel ? "given up " : "? ";
    }

    int count = 0;
    RetryCallback callbacks;
    std::string log;
};

TEST(RetryManager, PassesOnToTheInstalledKeeper)
{
    // Takes one session through its whole life and returns its id, which is 0 while no instance is
    // installed.
    auto all = [](Ref<Sessions> member) {
        RetryCallback callback = {member, &Sessions::hear};
        int id = RetryManager::createRetrySession(RetryType::Prompt, "login", callback);
        RetryManager::registerToSession(id, "call", callback);
        RetryManager::onNetworkError(id, "call");
        RetryManager::unregisterFromSession(id, callback);
        RetryManager::destroyRetrySession(id);
        return id;
    };
    auto sessions = make<Sessions>();
    EXPECT_EQ(all(sessions), 0);
    EXPECT_EQ(sessions->log, "");
    RetryManager::instance = sessions;
    EXPECT_EQ(all(sessions), 1);
    EXPECT_EQ(std::exchange(sessions->log, ""), "Prompt login register 1call unregister destroy ");

    // A task opens one retry session, or joins the session of its group.
    auto task = make<NoOpTask>(), member = make<NoOpTask>();
    // With an id of its own already, this task returns 7 and opens nothing. The other task gets 2,
    // as all() used up 1, and keeps it in the second round: the log shows a single "Automatic
    // load".
    member->setRetryId(7);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(task->registerRetry(RetryType::Automatic, "load", {sessions, &Sessions::hear}), 2);
        EXPECT_EQ(member->registerRetry(RetryType::Automatic, "load", nullptr), 7);
    }
    sessions->callbacks(RetryResponse::createRetry());
    sessions->callbacks(RetryResponse::createCancel());
    EXPECT_EQ(sessions->log, "Automatic load again given up ");
    RetryManager::instance = nullptr;

    EXPECT_EQ(RetryType::fromName("Automatic"), RetryType::Automatic);
    // Names are matched with their case, and an unknown one throws.
    EXPECT_THROW(RetryType::fromName("automatic"), Error);
}

#include "tests/client/common/retry/RetryManagerTest.classes.h"
