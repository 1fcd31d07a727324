#pragma once
#include <optional>
#include <string>

// Servers encipher what they say about an account: `data` of the reply is then a text that holds a whole reply of its
// own, with the time at which it was made. Key and vector are part of the deployment.

// What a server puts into `data` for this reply.
std::string EncipherReply(const std::string& reply);
// None when it can't be read, which is logged. Throws for what was never enciphered.
std::optional<std::string> DecipherReply(const std::string& data);

// The reply to go on with: the inner one when it was enciphered, else the reply as it came. None when the inner one is
// more than a day old (or ahead), by the server's clock.
std::optional<std::string> OpenReply(const std::string& reply);
