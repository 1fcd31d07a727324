#pragma once
#include "engine/net/http_form.h"

// A recording, preceded by the fields that the object store requires.
engine::HttpBody RecordingForm(const engine::HttpFields& fields, const std::string& fileName,
                               const std::string& fileData);
