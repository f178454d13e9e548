#pragma once

#include "ui/common/ClipView.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class Club;
class ClubForumMessage;
class ClubGroup;
class ClubLogo;
class ClubUpdateResponse;
class GenericData;
class InputTextField;

// Opens the clubs when its "button" is clicked. Shows the rank of the player's club in "rankLabel", and an "alert"
// while a prize can be claimed.
class ClubButton : public ClipView {
    CLASS()
public:
    explicit ClubButton(Ref<RaraClip> clip);

private:
    void refresh() override;
};

// Shows the clubs. The clip has "clubsTab", "goalsTab" and "forumTab", and "pages" with a frame for each page:
//
//   "#locked"  "levelLabel"
//   "#clubs"   "club0" ... with a "joinButton" each; "previousButton", "nextButton", "createButton", "leaveButton"
//   "#create"  "input", "logo", "logoButton", "okButton"
//   "#goals"   "goalLabel", "membersLabel"; "level0" ... with a "claimButton" each
//   "#forum"   "message0" ... with "giveButton" and "claimButton"; "input", "sendButton", "askButton"
class ClubGroupView : public ClipView {
    CLASS()
public:
    // Creates the view for a clip with the frame label "@Init ClubGroupView". Hides the clip if there are no clubs.
    static void onInitRequest(Ref<RaraClip> clip);
    explicit ClubGroupView(Ref<RaraClip> clip);

private:
    // ---- The pages ----
    void openPage(Text page);
    void announce(Text page);
    void listenToPage();
    void refresh() override;
    void showClubs();
    void showGoals(const Club& club);
    void showForum();
    int rowCount(const char* prefix) const;
    Ref<ClubForumMessage> messageIn(int row) const;
    Text typed() const;

    // ---- Actions of the player. Only one call to the server runs at a time ----
    void callServer(Text method, Ref<GenericData> request, AnyFunction onAnswer);
    void change(Text method, Ref<GenericData> request, Function<void(Ref<ClubUpdateResponse>)> then = nullptr);
    void loadClubs(int offset);
    void turnClubs(int by);
    void join(int row);
    void leave();
    void beginToCreate();
    void create();
    void claimLevel(int row);
    void post(bool asksForGifts);
    void actOnMessage(int row, bool gives);

    Text _page;
    int _firstClub = 0, _firstLevel = 0;
    Ref<List<Ref<ClubLogo>>> _logos;
    int _logo = 0;
    Ref<InputTextField> _input;
    bool _isWaiting = false;
};

// A popup with a ClubGroupView. It uses the clip "com.orvanta.club.GroupPopup" of the group's package.
class ClubGroupPopup : public CustomizedPopup {
    CLASS()
public:
    // Shows the popup, unless there are no clubs.
    static void showIfPossible();
    ClubGroupPopup();
};

// Tells the player that clubs are now available. The "openButton" opens them.
class ClubUnlockPopup : public CustomizedPopup {
    CLASS()
public:
    explicit ClubUnlockPopup(Ref<ClubGroup> group);
};
