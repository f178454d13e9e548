#pragma once

#include "starpak/externalCommands/ExternalOrvixCommand.h"

// "@FullScreenPopup" or "@hide_all_behind_popup": the lobby and the rooms are not drawn while the clip is on the stage.
// The clip's own events "hide_all_behind_popup" and "restore_all_behind_popup" change that meanwhile.
class FullScreenPopupCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@open_popup name": the scheduled content of that program name. "@open_popup this.Rules" shows the clip "Rules" of
// the content that this clip belongs to.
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

// "@close_popup": the one that the clip is in.
class ClosePopupCommand : public ExternalOrvixCommand {
    CLASS()
protected:
    void invokeImpl(Ref<RaraClip> clip) override;
};

// "@open_shop Tab=coins"
class OpenShopPopupCommand : public ExternalOrvixCommand {
    CLASS()
public:
    explicit OpenShopPopupCommand(Text label);

protected:
    void invokeImpl(Ref<RaraClip> clip) override;

private:
    Text _hints;
};
