// The window and its drawing context (OpenGL ES 3). Without a display it is an off-screen one, so that pictures can be made anywhere.
#pragma once

#include <string>

namespace engine {

struct Window {
    // Makes the context current. Headless there is none until somebody asks for it; false, said once in the log, if it can't be had.
    static bool Open();
    static bool IsOpen();
    static int Width();  // in pixels
    static int Height();
    static void SwitchFullScreen();
    static void SetIcon(const std::string& picture);  // for the title bar and the list of open windows
    static void Present();                            // shows what was drawn
    static void Close();
};

}  // namespace engine
