/*
 * Wraps a clip and writes the amount into its text field, which is looked up when first needed.
 */
#include "v00/ui/slot/reels/painters/WinAmountTicker.h"

#include "common/gui/GuiUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotRoomManager.h"

WinAmountTicker::WinAmountTicker(Text linkage)
    : _clip(GuiUtils::createClip(
          linkage ? linkage : SlotRoomManager::instance->getClipDefinition(AssetRole::WinAmountTicker)))
{
}

void WinAmountTicker::setText(Text text)
{
    // If the clip has no such field, the text is dropped and the next call searches again.
    if (!_winAmountLabel)
        _winAmountLabel = as<ITextField>(_clip->fishSmartTextField("winAmountLabel"));
    if (_winAmountLabel)
        _winAmountLabel->setText(text);
}
