#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@FullScreenPopup" and "@hide_all_behind_popup" hide the lobby and the rooms while the clip is on the stage. The
// clip's events "restore_all_behind_popup" and "hide_all_behind_popup" show and hide them in the meantime.
class FullScreenPopupCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@open_popup name" opens the popup that the server has scheduled with this program name. "@open_popup this.Rules"
// opens a popup with the clip "Rules" from the same scheduled content as the clip with the command.
class OpenPopupCommand : public ExternalOrvixCommand {
    CLASS()
public:
    static constexpr const char* LINKAGE = "this.";

    explicit OpenPopupCommand(Text label) : _popupId(LabelPieces::after(label, " ")) {}

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    void openOwnPopup(Ref<RaraClip> clip) const;

    Text _popupId;
};

// "@close_popup" closes the popup that contains the clip.
class ClosePopupCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@open_shop Tab=coins" opens the shop. The text after the command is optional, and tells the shop what to show.
class OpenShopPopupCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit OpenShopPopupCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _hints;
};
