#pragma once

#include "runtime/Geometry.h"
#include "ui/application/layout/VisualAsset.h"

class LoadPlayerActivitesTask;
class PlayerActivity;
class ProfilePicturesCache;

// The drawer at the side of a desktop's lobby in which friends and other players stand, with what they are doing.
//
// Its art is the clip "friendsStripePanel", with the labels "#Show", "#Hide" and "#Hidden", the buttons "friendsButton"
// and "inviteButton", and a clip "friend0", "friend1" ... for each place, with "nameLabel", "levelLabel",
// "profileImage" and "badge", which has the labels that PlayerActivity names.
class FriendsStripePanel : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainContainer) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    // The drawer opens from the right edge of the screen, over whatever is docked there.
    void layOut(Rectangle area, Rectangle screen);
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
    // Null but while the drawer waits for them.
    Ref<LoadPlayerActivitesTask> _loading;
    Ref<ProfilePicturesCache> _pictures;
    bool _isOpen = false;
};
