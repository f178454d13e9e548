#pragma once

#include "gameBase/popups/BaseMessagePopup.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class InputTextField;
class PlayerProfileStatistics;
class RaraClipsImageCache;

// What anybody may see of a player.
class PlayerProfile : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
    RECEIVED Ref<PlayerProfileStatistics> statistics;
};

// What the server answers in its place in the Mirtaz edition.
class PlayerProfileMirtaz2 : public PlayerProfile {
    CLASS()
};

// A player's picture, level and figures. The player's own lets the name and the status line be changed; another's can
// be liked, asked to be a friend, and sent a gift.
class PlayerProfilePopup : public BaseMessagePopup {
    CLASS()
public:
    // The club is the one from whose list it was opened; -1 for none.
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

// Fills a clip that says "@Init PlayerDetailsView" with the player's names and id in the social network, for the player
// to tell the support, and links the game's pages in the stores. Any part may be missing.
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
