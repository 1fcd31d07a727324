#pragma once
#include <optional>
#include <string>

// Servers encipher what they say about an account: `data` is then a text that holds a complete inner reply, with the
// time at which it was made. Key and vector are deployment settings.

// The text that a server puts into `data` for this reply.
std::string EncipherReply(const std::string& reply);
// None, and an error in the log, when the text can't be deciphered. Throws when it was never enciphered.
std::optional<std::string> DecipherReply(const std::string& data);

// The reply to go on with: the inner one if it was enciphered, else the reply as it came. None when the inner one is
// more than a day old (or ahead) by the server's clock.
std::optional<std::string> OpenReply(const std::string& reply);
