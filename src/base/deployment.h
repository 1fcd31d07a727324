#pragma once
#include <string>
#include <string_view>

// Settings of the servers that this build talks to: hosts, signing keys, cipher key and vector. They are in
// `assets/config/deployment.conf`; a file of the same name in the data folder overrides single lines.
// A missing key takes the value of the key without its last ".part", or else an empty text: "sign.chinese.Lustri" falls
// back to "sign.chinese".
std::string Deployment(std::string_view key);

// Reads the files again, for tests and once the data folder has been chosen.
void ReloadDeployment();
