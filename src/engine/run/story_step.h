#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// Says what a story wanted and what was there instead.
struct StoryFailure : std::runtime_error {
    using runtime_error::runtime_error;
};

// Plays one line of a story in the running program, by the program's own clock. An exception in the log is a failure too.
//
//   open Hub                       leaves for that scene
//   tap btnStart                   an object by name or path; waits up to 3 s until a finger can reach it
//   hold btnMic 2 s
//   drag card box                  from the first to the last, by way of those between; points are pixels like 100,200
//   type inputPhone 13800000000    taps the field first
//   key Space                      Enter, Back, …
//   wait scene Hub                 for at most 30 s; anything that can be waited for can also be expected
//   expect text 你好                part of any text that shows
//   expect title reads 你好         the whole text of that object or of one below it
//   expect btnStart                is there and not hidden
//   expect gone btnStart
//   pass 5 s                       min and h too
//   away 5 s                       the window loses focus and gets it back
//   offline                        until `online`
//   restart tomorrow               restarts the program, a day later; without `tomorrow` at once
//   say I see a cat.               into the microphone, in every recording from now on; without a text it hears nothing
//   romp 7 60 s                    a small child taps, swipes and types whatever it finds; 7 is the random seed
//   shot hub.png
//
// Other parts of the program add more, such as `level 8 practise`: a misspelt step ends the story with a list of all.
void PlayStoryStep(std::string_view line);

// A step that another part of the program adds:
//   static StoryStep servers("servers", [](std::string_view rest) { … });
struct StoryStep {
    StoryStep(std::string verb, std::function<void(std::string_view rest)> play);

    // For use in such steps.
    static void Pass(double seconds);
    static void PassUntil(const std::function<bool()>& isSo, const std::string& otherwise);  // fails with `otherwise` after a minute
    static double ToSeconds(std::string_view text);  // "5 s"
};

}  // namespace engine
