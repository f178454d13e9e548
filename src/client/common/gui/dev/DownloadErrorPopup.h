#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class InputTextField;
class TaskExecutionQueue;

// Tells developers and test players that a file could not be downloaded, one popup at a time.
class DownloadErrorPopup : public BaseMessagePopup {
    CLASS()
public:
    static void showMessage(Text url, Text error);

    explicit DownloadErrorPopup(Text url = nullptr, Text error = nullptr);

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    Ref<StageLayer> getStageLayer() override;
    void popupShown() override;

private:
    static inline Ref<TaskExecutionQueue> _queue;

    Text _url, _error;
    // The text fields with the details, which the player can copy.
    std::vector<Ref<InputTextField>> _fields;
};
