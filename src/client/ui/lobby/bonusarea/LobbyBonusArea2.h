#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// A part of the lobby that shows several bonuses one after the other, and a button that opens the popup with the
// vaults. Artists request it with "@Init LobbyBonusArea2", or only the button with "@Init Bonus_Area_Vaults_Init".
class LobbyBonusArea2 : public Object {
    CLASS()
public:
    static void registerToInit();
    explicit LobbyBonusArea2(Ref<RaraClip> clip);

private:
    static void initVaultsButton(Ref<RaraClip> clip);
    static void openVaultsPopup();
};
