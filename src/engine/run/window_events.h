#pragma once

namespace engine {

// Passes on everything that happened at the window since the last call: pointer, keys and text to `Input`, focus to the
// world, closing to `Window::Quit`.
void TakeWindowEvents();

// Waits for the next window event, but no longer than that.
void WaitForWindowEvents(double seconds);

}  // namespace engine
