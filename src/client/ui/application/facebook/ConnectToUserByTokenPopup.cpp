#include "ui/application/facebook/ConnectToUserByTokenPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "starpak/ui/InputTextField.h"
#include "ui/application/BrandHelper.h"

Text ConnectToUserByTokenPopup::packageOf(const char* name)
{
    return BrandHelper::replaceVelocityStringsInUrl(Text("gpu/${brand_or_core}/application/") + name + ".starpak");
}

void ConnectToUserByTokenPopup::showImpl()
{
    initOnRaraPakInGpu(packageOf("facebook/connect-by-token-popup"), {this, &ConnectToUserByTokenPopup::init});
}

void ConnectToUserByTokenPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.ConnectByTokenPopup");
    _input = as<InputTextField>(popup->fish("idInputText"));
    addPopupClosingListener(popup->fish("closeButton"));
    popup->fishSmartButton("connectButton")->clicked()->add(this, &ConnectToUserByTokenPopup::confirm);
}

void ConnectToUserByTokenPopup::popupShown()
{
    _input->install();
    _input->requestFocus();
}

void ConnectToUserByTokenPopup::beforeClosePopup()
{
    if (_input)
        _input->removeFromStage();
}

void ConnectToUserByTokenPopup::confirm()
{
    Text id = Text(_input->text().orEmpty()).trim();
    if (isClosing() || !id)
        return;
    facebookId = id;
    connectClicked = true;
    closePopup();
}
