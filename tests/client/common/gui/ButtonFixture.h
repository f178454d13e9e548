#pragma once

#include "tests/client/starpak/ui/ClipFixture.h"

#include "Platform.h"
#include "common/gui/SmartButton.h"

// A test with a button of 100 by 100 pixels in the upper left corner of a phone's screen.
struct ButtonTest : ClipTest {
    void SetUp() override
    {
        Platform::current = Platform::ANDROID;
        stage->setStageWidth(400);
        stage->setStageHeight(300);
        addLooks("Button", {"#Up", "#Over", "#Down", "#Disabled"});
    }
    void TearDown() override { Platform::current = nullptr; }

    int square(double size)
    {
        auto square = make<RectangleDefinition>();
        square->width = square->height = size;
        return writer.add(square);
    }
    // Adds a clip that has a frame with each of these labels.
    int addLooks(Text name, std::vector<Text> labels, ClipSteps first = {})
    {
        first.push_back(placeObject(0, square(100)));
        for (auto& label : labels) {
            first.push_back(frameLabel(label));
            first.push_back(showFrame());
        }
        return add(name, first);
    }

    void use(Ref<SmartButton> used)
    {
        button = used;
        clip = button->raraClip();
        button->clicked()->add(self, [this] { log += "clicked "; });
        button->mouseDown()->add(self, [this] { log += "down "; });
        button->mouseOver()->add(self, [this] { log += "over "; });
        button->mouseRollOut()->add(self, [this] { log += "out "; });
    }
    // Touches the button. Returns the signals that it has dispatched, and its frame label.
    std::string touch(Constant<TouchPhase>& phase, double x = 50, int finger = 1)
    {
        stage->reportTouch(finger, phase, {x, 50});
        stage->deliverInput();
        return written() + clip->currentLabel().str();
    }
    std::string tap(double x = 50)
    {
        touch(TouchPhase::Began, x);
        return touch(TouchPhase::Ended, x);
    }

    Ref<SmartButton> button;
    Ref<RaraClip> clip;
};
