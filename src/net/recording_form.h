#pragma once
#include "engine/net/http_form.h"

// A recording with the fields that the object store wants before it.
engine::HttpBody RecordingForm(const engine::HttpFields& fields, const std::string& fileName,
                               const std::string& fileData);
