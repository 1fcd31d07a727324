/*
 * Turns the host's channel tag into numbers and signing keys. A caller finds the row by tag and
 * gets the column for its course from ColumnOf, then either indexes the row's ids or has
 * SigningKey look up the key for the same pair. The table is constant, so returned references and
 * spans stay valid for the whole run.
 */
#include "base/channels.h"

#include "base/deployment.h"

namespace {

// The first row must stay first, since ChannelByTag falls back to it. Numbers are read by position
// and must follow the order of ChannelColumn.
constexpr Channel kChannels[] = {
    // tag           literacy, knowledge, English, maths, Pinyin, centre
    {"VomChinese",    { 2,  2,  2,  2,  3,  3}},
    {"Lustri",        { 4,  4, 29, 23, 68, 27}},
    {"LustriZs",      {16, 16, 30, 24, 69, 26}},
    {"Kestrin",       { 5,  5,  5,  5, 17,  5}},
    {"Yulo",          { 6,  6,  6,  6, 10,  6}},
    {"Tamsel",        { 7,  7,  7,  7, 45,  7}},
    {"Corvent",       { 8,  8,  8,  8, 36,  9}},
    {"Tavelis",       { 9,  9,  9,  9, 28, 10}},
    {"Pennaro",       {10, 10, 10, 10, 65, 11}},
    {"Mirel1",        {11, 11, 11, 11,  9, 13}},
    {"Mirel2",        {12, 12, 12, 12, 15, 14}},
    {"Oskaro",        {13, 13, 13, 13, 61, 12}},
    {"Halvorin",      {14, 14, 14, 14, 62, 15}},
    {"QuenbyPad",     {19, 19, 23, 22, 49, 24}},
    {"Drovmark",      {20, 20, 16, 16, 50, 16}},
    {"ZedezOvo1",     {21, 21, 17, 18, 51, 17}},
    {"RoruvEzo2",     {22, 22, 18, 19, 53, 18}},
    {"Pexa",          {23, 23, 19, 17, 54,  8}},
    {"Ondrelle",      {26, 26, 24, 27, 57, 25}},
    {"Sorbellefenbao", {27, 27, 22, 15, 22, 20}},
    {"Sorbelle",      {28, 28, 20, 20, 21, 19}},
    {"Trevane",       {29, 29, 21, 21, 56, 21}},
    {"Hexmoor",       {30, 30, 31, 25, 16, 22}},
    {"Palanq",        {31, 31, 32, 26, 34, 23}},
    {"YuloOcpc",      {18, 34, 34, 29, 67, 31}},
    {"LustriPinyin",  {33, 35, 35, 30, 71, 32}},
    {"LustriOcpc",    {34, 36, 36, 31, 72, 33}},
    {"BrisaRobot",    {35, 37, 37, 32, 73, 34}},
    {"TarquilRobot",  {36, 38, 38, 33, 74, 35}},
    {"Pomvale",       {24, 18, 25, 34, 39, 36}},
    {"TirnPop",       {37, 39, 39, 35, 75, 37}},
    {"Glimmet",       {25, 24, 26, 36, 43, 38}},
    {"Aldwyn",        {38, 40, 40, 37, 76, 39}},
    {"TavelisZx",     {39, 25, 41, 38, 77, 40}},
    {"Ferrow",        {40,  3,  3,  3, 55, 41}},
    {"Norvasse",      {41, 41, 42, 39, 78, 43}},
    {"VomPadDz",      {43, 43, 44, 41, 80, 45}},
    {"LustriTg",      {44, 44, 45, 42, 81, 46}},
    {"YornEngine",    {45, 45, 46, 43, 82, 47}},
    {"Zaz",           {42, 42, 43, 40, 79, 44}},
    {"Camberly",      {47, 47, 48, 45, 84, 49}},
};

// Also indexed by ChannelColumn. These words are part of the deployment keys, where Literacy is
// written "chinese" and Spell "pinyin".
constexpr const char* kColumnNames[] = {"chinese", "knowledge", "english", "math", "pinyin", "centre"};

}  // namespace

const Channel& ChannelByTag(std::string_view tag) {
    for (auto& channel : kChannels)
        if (tag == channel.tag) return channel;
    return kChannels[0];
}

std::span<const Channel> Channels() { return kChannels; }

ChannelColumn ColumnOf(AppType type) {
    // A cast wouldn't do, because the enums differ in order: Spell is 1 in AppType but 4 in
    // ChannelColumn. Centre belongs to no course, so callers name it themselves.
    switch (type) {
        case AppType::Spell: return ChannelColumn::Spell;
        case AppType::English: return ChannelColumn::English;
        case AppType::Math: return ChannelColumn::Math;
        case AppType::Knowledge: return ChannelColumn::Knowledge;
        default: return ChannelColumn::Literacy;
    }
}

std::string SigningKey(const Channel& channel, ChannelColumn column) {
    // Math and "Lustri" ask for "sign.math.Lustri"; a channel without its own line gets the value
    // of "sign.math".
    return Deployment(std::string("sign.") + kColumnNames[int(column)] + "." + channel.tag);
}
