#pragma once

#include "common/tasks/AbstractTask.h"

class BasicUser;
class OrvixRPC;
class SocialFriend;

// Makes one list of the friends in the social network and of those whom the server knows.
class LoadUserFriendsTask : public AbstractTask {
    CLASS()
public:
    using Users = List<Ref<BasicUser>>;

    // Once it has completed.
    Ref<Users> users = make<Users>();

    // The server's users come first. Those who are friends in the social network take their names from there; the
    // others lose their ids in it.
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
