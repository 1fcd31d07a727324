#pragma once
#include <span>
#include <string>

#include "base/course.h"

// The distribution channels. The host application names the channel by a tag; each course's servers number it in their
// own way and sign with a key of their own. An unknown tag means the official channel, the first row.
enum class ChannelColumn { Literacy, Knowledge, English, Math, Spell, Centre };

struct Channel {
    const char* tag;
    int ids[6];  // by ChannelColumn
};

const Channel& ChannelByTag(std::string_view tag);
std::span<const Channel> Channels();
ChannelColumn ColumnOf(AppType);
std::string SigningKey(const Channel&, ChannelColumn);  // a secret: never logged
