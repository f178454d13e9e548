/*
 * Queues a popup for each reported download error and shows the file name, the URL and the error
 * in it. showImpl() fills the fields before the popup goes on the stage, and popupShown() installs
 * them once it is there. If the popup's clip doesn't exist, a native notification names the URL.
 */
#include "common/gui/dev/DownloadErrorPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageLayer.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"

void DownloadErrorPopup::showMessage(Text url, Text error)
{
    if (!ApplicationPm::instance || !ApplicationPm::isDevModeOrTestPlayer())
        return;
    if (!_queue)
        _queue = make<TaskExecutionQueue>("DownloadErrorPopup", 1);
    _queue->enqueueTask(make<DownloadErrorPopup>(url, error));
}

DownloadErrorPopup::DownloadErrorPopup(Text url, Text error) : _url(std::move(url)), _error(std::move(error)) {}

static Text fileNameOf(const Text& url)
{
    // For example, "a\b/map.png?v=3" becomes "a/b/map.png" and then "map.png". A text without a
    // slash is kept whole.
    Text path = url.split("?")[0].replaceAll("\\", "/");
    return path.substring(path.lastIndexOf("/") + 1);
}

void DownloadErrorPopup::showImpl()
{
    // Checked again when the queue reaches this popup. Each way out without a popup must call
    // dispatchComplete(), so that the queue can go on.
    if (!ApplicationPm::isDevModeOrTestPlayer())
        return dispatchComplete();
    popup = GuiUtils::createClipIfExists("com.orvanta.DownloadErrorPopup");
    if (!popup) {
        NativeStageMessage::showNotification("Download Error for: " + _url);
        dispatchComplete();
        return;
    }
    for (auto& [name, text] :
        {std::pair("txtAssetName", fileNameOf(_url)), std::pair("txtURL", _url), std::pair("txtError", _error)}) {
        _fields.push_back(as<InputTextField>(popup->fish(name)));
        _fields.back()->setText(text);
    }
    addPopupClosingListener(popup->fish("closeButton"));
    showPopupOnStage();
}

Ref<StageLayer> DownloadErrorPopup::getStageLayer() { return StageLayer::GlassPane; }

void DownloadErrorPopup::popupShown()
{
    for (auto& field : _fields)
        field->install();
}
