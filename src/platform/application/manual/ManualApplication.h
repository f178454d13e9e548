#pragma once

#include "platform/application/Application.h"

// An application for tests. They send it events of the system through events().
class ManualApplication final : public Application {
    CLASS()
public:
    PROPERTY Text id() override { return name; }
    PROPERTY Text operatingSystem() override { return system; }
    PROPERTY Text capabilities() override { return Text("OS=test&DP=") + pixelsPerInch; }
    PROPERTY Text language() override { return spoken; }
    void keepAwake(bool awake) override { isKeptAwake = awake; }
    PROPERTY Text clipboard() override { return copied; }
    PROPERTY void setClipboard(Text text) override { copied = std::move(text); }
    void exit(int code = 0) override { exitCode = code; }
    PROPERTY double totalMemory() override { return 64 << 20; }
    PROPERTY double freeMemory() override { return 16 << 20; }
    PROPERTY double privateMemory() override { return 80 << 20; }

    Text name = "com.orvanta.test";
    Text system = "Windows (test)";
    Text spoken = "en";
    Text copied = "";
    int pixelsPerInch = 96;
    bool isKeptAwake = false;
    // The links that were opened, in their order.
    const Ref<List<Text>> opened = make<List<Text>>();
    // The code with which the program has called exit(); -1 before that.
    int exitCode = -1;

protected:
    void browse(const Text& url, const Text&) override { opened->push(url); }
};
