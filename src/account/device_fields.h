#pragma once
#include "base/course.h"
#include "engine/net/http_form.h"

// What logins tell about the device, by the names of the fields and in their order; one with "?" is left out when it is
// empty. "place" is two fields, and none while nobody knows it. `keys` is the course whose preferences know the place.
HttpFields DeviceFields(const std::string& order, const Course& course, const Course& keys);

// Servers then answer when they want a real name first, instead of refusing.
inline const HttpFields::value_type kAsksName{"real_verify_ver", "1"};

inline void Append(HttpFields& fields, const HttpFields& more) { fields.insert(fields.end(), more.begin(), more.end()); }
