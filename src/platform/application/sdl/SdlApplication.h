#pragma once

#include "platform/application/Application.h"

// Connects the program with the operating system of a desktop computer.
class SdlApplication final : public Application {
    CLASS()
public:
    explicit SdlApplication(Text id, Ref<List<Text>> arguments = nullptr);

    // The resolution that the program reports; 0 stands for that of the real screen. Set when the window imitates
    // another device, such as a phone.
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
