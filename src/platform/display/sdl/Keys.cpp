/*
 * Turns an SDL key press into the number that KeyEvent uses. Runs of neighbouring keys are looked
 * up in a table, other keys in a switch, and a key that neither knows is judged by its place on
 * the keyboard.
 */
#include "platform/display/sdl/Keys.h"

#include "platform/display/Touch.h"

int keyCodeOf(const SDL_Keysym& pressed)
{
    SDL_Keycode key = pressed.sym;
    struct Range {
        SDL_Keycode first, last;
        int code;
    };
    // SDL numbers the keys of each row without gaps, so the distance from the first key is added
    // to the code: SDLK_c gives 65 + 2 = 67.
    static constexpr Range ranges[] = {
        {SDLK_a, SDLK_z, 'A'},
        {SDLK_0, SDLK_9, '0'},
        {SDLK_F1, SDLK_F12, KeyEvent::F1},
        {SDLK_KP_1, SDLK_KP_9, 97},
    };
    for (auto& [first, last, code] : ranges)
        if (key >= first && key <= last)
            return code + (key - first);

    switch (key) {
    // SDL numbers this key after SDLK_KP_9, so in the table's run it would give 106.
    case SDLK_KP_0: return 96;
    case SDLK_KP_PLUS: return 107;
    case SDLK_KP_MINUS: return 109;
    case SDLK_BACKSPACE: return KeyEvent::Backspace;
    case SDLK_TAB: return KeyEvent::Tab;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return KeyEvent::Enter;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT: return 16;
    case SDLK_LCTRL:
    case SDLK_RCTRL: return 17;
    case SDLK_LALT:
    case SDLK_RALT: return 18;
    case SDLK_ESCAPE: return KeyEvent::Escape;
    case SDLK_SPACE: return KeyEvent::Space;
    case SDLK_PAGEUP: return KeyEvent::PageUp;
    case SDLK_PAGEDOWN: return KeyEvent::PageDown;
    case SDLK_END: return KeyEvent::End;
    case SDLK_HOME: return KeyEvent::Home;
    case SDLK_LEFT: return KeyEvent::Left;
    case SDLK_UP: return KeyEvent::Up;
    case SDLK_RIGHT: return KeyEvent::Right;
    case SDLK_DOWN: return KeyEvent::Down;
    case SDLK_INSERT: return 45;
    case SDLK_DELETE: return KeyEvent::Delete;
    case SDLK_SEMICOLON: return 186;
    case SDLK_EQUALS: return 187;
    case SDLK_COMMA: return 188;
    case SDLK_MINUS: return 189;
    case SDLK_PERIOD: return 190;
    case SDLK_SLASH: return 191;
    case SDLK_BACKQUOTE: return KeyEvent::BackQuote;
    case SDLK_AC_BACK: return KeyEvent::Back;
    case SDLK_AC_SEARCH: return KeyEvent::Search;
    }
    // Comes last, so that a Latin layout keeps its own letters. A Cyrillic key in the place of C
    // matches nothing above and gives 67 here.
    if (pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
        return 'A' + (pressed.scancode - SDL_SCANCODE_A);
    return 0;
}
