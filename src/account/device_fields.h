#pragma once
#include "base/course.h"
#include "engine/net/http_form.h"

// What a login tells the server about the device. `order` names the fields; one with "?" at its end is left out when it
// is empty. "place" stands for two fields, latitude and longitude, and for none while they are unknown. They are stored
// in the preferences of the course `keys`.
HttpFields DeviceFields(const std::string& order, const Course& course, const Course& keys);

// With this field, a server that wants a real name first says so instead of refusing the login.
inline const HttpFields::value_type kAsksName{"real_verify_ver", "1"};

inline void Append(HttpFields& fields, const HttpFields& more) { fields.insert(fields.end(), more.begin(), more.end()); }
