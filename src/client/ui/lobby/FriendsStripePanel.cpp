#include "ui/lobby/FriendsStripePanel.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "data/user/User.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/ProfilePicturesCache.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/TandivoGameController.h"
#include "ui/application/sounds/LobbySoundPlayer.h"

void FriendsStripePanel::processClip(Ref<RaraClip> mainContainer)
{
    _component = mainContainer->fishRaraClip("friendsStripePanel");
    if (!_component)
        return;
    _component->gotoAndStop("#Hidden");
    _places = ContainerUtils::fishClipsByIndex(_component, "friend");
    _pictures = make<ProfilePicturesCache>(_places->size(), "friendsStripe");
    for (int i = 0; i < _places->size(); ++i)
        SmartButton::fromClip(_places[i])->clicked()->add({this, &FriendsStripePanel::showProfile, i});
    if (auto button = _component->fishSmartButton("friendsButton"))
        button->clicked()->add({this, &FriendsStripePanel::toggle});
    if (auto button = _component->fishSmartButton("inviteButton"))
        button->clicked()->add([] { TandivoGameController::instance->openInviteFriendsPopup(); });
}

void FriendsStripePanel::layOut(Rectangle area)
{
    if (_component)
        GuiUtils::setLocationXY(_component, area.right(), area.y);
}

void FriendsStripePanel::toggle()
{
    _isOpen = !_isOpen;
    if (auto pm = PlayerFriendsPm::instance; _isOpen) {
        showFriends();
        // A change of the account has emptied the list.
        if (pm && !pm->initialized())
            pm->init({this, [this] {
                          if (_component)
                              showFriends();
                      }});
    }
    _component->gotoAndPlay(_isOpen ? "#Show" : "#Hide");
    LobbySoundPlayer::instance()->playSound(
        _isOpen ? LobbySoundRole::FriendsStripeOpen : LobbySoundRole::FriendsStripeClose);
}

void FriendsStripePanel::showFriends()
{
    auto pm = PlayerFriendsPm::instance;
    _friends = pm ? pm->friendsWithUserId() : make<List<Ref<BasicUser>>>();
    _friends->sort([](auto& a, auto& b) { return a->level > b->level; });
    ContainerUtils::setVisible(_component, "emptyMessage", _friends->isEmpty());
    for (int i = 0; i < _places->size(); ++i) {
        Ref<RaraClip> place = _places[i];
        place->setVisible(i < _friends->size());
        if (!place->visible())
            continue;
        ContainerUtils::updateSmartTextField(place, "nameLabel", _friends[i]->firstName);
        ContainerUtils::updateSmartTextFieldWithSingleParam(place, "levelLabel", _friends[i]->level);
        if (auto holder = place->fishRaraClip("profileImage"))
            _pictures->setOrLoad(holder, _friends[i]->imageUrl);
    }
}

void FriendsStripePanel::showProfile(int place)
{
    if (_isOpen && place < _friends->size())
        SharedMap::invoke("PlayerProfilePopup.Show", arrayOf(_friends[place]->id, -1));
}

void FriendsStripePanel::destroy()
{
    _pictures = DestroyUtils::destroy(_pictures);
    _component = nullptr;
    _places = nullptr;
    _friends = nullptr;
}
