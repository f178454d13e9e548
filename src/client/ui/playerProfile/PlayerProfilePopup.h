#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class InputTextField;
class PlayerProfileStatistics;
class RaraClipsImageCache;

// The part of a player's data that everybody may see.
class PlayerProfile : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
    RECEIVED Ref<PlayerProfileStatistics> statistics;
};

// The server sends this type instead of PlayerProfile in the Mirtaz edition.
class PlayerProfileMirtaz2 : public PlayerProfile {
    CLASS()
};

// Shows a player's picture, level and statistics. In their own profile, players can change their name and status line.
// They can like other players, ask them to be friends, and send them gifts.
class PlayerProfilePopup : public BaseMessagePopup {
    CLASS()
public:
    // Creates the popup for the player with this id. `clubId` is the club whose list of members was used to open the
    // profile, or -1.
    explicit PlayerProfilePopup(double userId, double clubId = -1);

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    bool isOwn() const;
    void askServer(Ref<Signal<>> answered);
    void init();
    void draw();
    void drawRelation();
    void edit(Text prompt, Text text, Function<void(Text)> onApprove);
    void changeName(Text name);
    void changeStatusLine(Text statusLine);
    void like();
    void addFriend();
    void sendGift();

    const double _userId, _clubId;
    Ref<BasicUser> _user;
    Ref<PlayerProfileStatistics> _statistics;
    Ref<RaraClipsImageCache> _pictures;
    bool _isAskingToBeFriends = false;
};

// Shows the player's name and id in the social network, which the support may ask for, and links to the game's pages in
// the app stores. Created for clips with "@Init PlayerDetailsView". Any part may be missing.
class PlayerDetailsView : public Object {
    CLASS()
public:
    static void install();
    static void initByRaraClip(Ref<RaraClip> clip);
    explicit PlayerDetailsView(Ref<RaraClip> clip);

private:
    void installInput();
    void selectInput();

    const Ref<RaraClip> _clip;
    Ref<InputTextField> _shortIdInput;
};
