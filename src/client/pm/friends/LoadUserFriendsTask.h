#pragma once

#include "common/tasks/AbstractTask.h"

class BasicUser;
class OrvixRPC;
class SocialFriend;

// Loads the player's friends from Facebook and from the server, and combines them in one list.
class LoadUserFriendsTask : public AbstractTask {
    CLASS()
public:
    using Users = List<Ref<BasicUser>>;

    // The player's friends, after the task has completed.
    Ref<Users> users = make<Users>();

    // Combines the two lists of friends. The server's users come first. If they are also friends on Facebook, they get
    // their names from there. Otherwise their Facebook ids are removed.
    static Ref<Users> merge(Ref<Users> ofServer, Ref<Users> ofNetwork);

    void cancel() override;
    void destroy() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onSocialFriends(Ref<List<Ref<SocialFriend>>> friends);
    void askServer(Ref<Users> ofNetwork);

    Ref<OrvixRPC> _call;
    bool _isCancelled = false;
};
