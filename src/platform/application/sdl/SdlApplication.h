#pragma once

#include "platform/application/Application.h"

// The program on a desktop computer.
class SdlApplication final : public Application {
    CLASS()
public:
    explicit SdlApplication(Text id, Ref<List<Text>> arguments = nullptr);

    // The resolution that the program reports instead of the screen's own, unless it is 0. Used when the window stands
    // for another device.
    double pixelsPerInch = 0;

    PROPERTY Text id() override { return _id; }
    PROPERTY Text operatingSystem() override;
    PROPERTY Text capabilities() override;
    PROPERTY Text language() override;
    void keepAwake(bool awake) override;
    PROPERTY Text clipboard() override;
    PROPERTY void setClipboard(Text text) override;
    void exit(int code = 0) override;
    PROPERTY double totalMemory() override;
    PROPERTY double freeMemory() override;
    PROPERTY double privateMemory() override;

protected:
    void browse(const Text& url, const Text& window) override;

private:
    Text _id;
};
