#pragma once

#include "runtime/Geometry.h"
#include "ui/application/layout/VisualAsset.h"

class LoadPlayerActivitesTask;
class PlayerActivity;
class ProfilePicturesCache;

// The drawer at the side of a desktop's lobby. It shows friends and other players, and what they are doing.
//
// Its clip is "friendsStripePanel", with the labels "#Show", "#Hide" and "#Hidden", and the buttons "friendsButton" and
// "inviteButton". The players are shown in the clips "friend0", "friend1" and so on, each with "nameLabel",
// "levelLabel", "profileImage" and "badge". The labels of the badge are those that PlayerActivity names.
class FriendsStripePanel : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    // Places the clip at the lower right corner of the lobby's pages, beside the dots below the rooms. When the drawer
    // opens, it covers the rooms above.
    void layOut(Rectangle area);
    void toggle();
    PROPERTY bool isOpen() const { return _isOpen; }
    void destroy() override;

private:
    void load();
    void showPlayers();
    void showProfile(int place);

    Ref<RaraClip> _component;
    Ref<List<Ref<RaraClip>>> _places;
    Ref<List<Ref<PlayerActivity>>> _players;
    // The task that is loading the list of players, or null.
    Ref<LoadPlayerActivitesTask> _loading;
    Ref<ProfilePicturesCache> _pictures;
    bool _isOpen = false;
};
