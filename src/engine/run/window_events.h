#pragma once

namespace engine {

// Hands on what the person at the window did since the last call: pointer, keys and text to `Input`, focus to the
// world, closing to `Window::Quit`.
void TakeWindowEvents();

// Until the first of them, but no longer than that.
void WaitForWindowEvents(double seconds);

}  // namespace engine
