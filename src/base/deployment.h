#pragma once
#include <string>
#include <string_view>

// What belongs to the servers that this build talks to: hosts, signing keys, cipher key and vector. They stand in
// `assets/config/deployment.conf`; a file of the same name in the data folder overrides single lines.
// A key that isn't there gives the value of the key without its last ".part", else an empty text:
// "sign.chinese.Lustri" falls back to "sign.chinese".
std::string Deployment(std::string_view key);

// Reads the files again, for tests and after the data folder was chosen.
void ReloadDeployment();
