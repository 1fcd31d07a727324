/*
 * Replaces four functions of Lua's string table with a backtracking matcher that raises an error
 * once a search costs too much. The functions try MatchAt at one position after another, and
 * Match, Try and the helpers call each other for the rest of the pattern, sharing one array of
 * captures that they restore when a branch fails. Steps add up over the attempts of one Matcher.
 * Errors leave through luaL_error, which may skip destructors, so nothing here may own memory.
 */
#include <cctype>
#include <cstring>

#include "engine/script/lua_bridge.h"

// find, match, gmatch and gsub with Lua's patterns. Lua's own versions can search for years inside one call, which no
// limit can stop; these count their steps.

namespace engine::lua {
namespace {

constexpr int kMostCaptures = 32;
// Limits the recursion of Match, and with it the use of the C stack.
constexpr int kMostDepth = 200;
constexpr int64_t kMostSteps = 20'000'000;
// A pattern without any of these is searched as plain text by Search.
constexpr std::string_view kSpecials = "^$*+?.([%-";

class Matcher {
public:
    Matcher(lua_State* L, std::string_view source, std::string_view pattern)
        : L(L), begin(source.data()), end(begin + source.size()), patternEnd(pattern.data() + pattern.size()) {}

    // The end of the match that begins here, or null.
    const char* MatchAt(const char* s, const char* pattern) {
        // Only the captures start anew; the steps go on counting, so many short attempts on a long
        // text reach the limit too.
        count = 0;
        return Match(s, pattern);
    }

    // Captures, or the whole match when there are none.
    int PushCaptures(const char* s, const char* e) {
        // FindText passes null for `s`, as it has already pushed the place of the match and wants
        // no whole match in addition.
        int all = count == 0 && s ? 1 : count;
        luaL_checkstack(L, all, "too many captures");
        for (int i = 0; i < all; ++i) PushCapture(i, s, e);
        return all;
    }
    void PushCapture(int index, const char* s, const char* e) {
        // Index 0 without captures means the whole match, which makes %1 work in a replacement for
        // a pattern without brackets.
        if (index >= count) {
            if (index != 0) luaL_error(L, "invalid capture index %%%d", index + 1);
            lua_pushlstring(L, s, size_t(e - s));
        } else if (captures[index].length == kPosition) {
            lua_pushinteger(L, captures[index].start - begin + 1);
        } else {
            if (captures[index].length == kOpen) luaL_error(L, "unfinished capture");
            lua_pushlstring(L, captures[index].start, size_t(captures[index].length));
        }
    }

private:
    // The length doubles as the state of a capture: 0 or more once it is closed, or one of these
    // two marks.
    static constexpr ptrdiff_t kOpen = -1, kPosition = -2;
    struct Capture {
        const char* start;
        ptrdiff_t length;
    };

    // Single characters are consumed by the loop in Try and add no depth. Captures and repeats
    // come back here for the rest of the pattern, so it is their number that counts against the
    // limit.
    const char* Match(const char* s, const char* p) {
        if (++depth > kMostDepth) luaL_error(L, "pattern too complex");
        const char* found = Try(s, p);
        --depth;
        return found;
    }

    const char* Try(const char* s, const char* p) {
        while (p != patternEnd) {
            if (++steps > kMostSteps) luaL_error(L, "the search for this pattern takes too long");
            if (*p == '(') return p + 1 != patternEnd && p[1] == ')' ? OpenCapture(s, p + 2, kPosition) : OpenCapture(s, p + 1, kOpen);
            if (*p == ')') return CloseCapture(s, p + 1);
            // A '$' anywhere but at the end of the pattern falls through and is an ordinary
            // character.
            if (*p == '$' && p + 1 == patternEnd) return s == end ? s : nullptr;
            if (*p == '%' && p + 1 != patternEnd && (p[1] == 'b' || p[1] == 'f' || std::isdigit(uint8_t(p[1])))) {
                s = MatchItem(s, p);
                if (!s) return nullptr;
                continue;
            }
            const char* after = ClassEnd(p);
            // At the end of the pattern there is no suffix to read, and '\0' stands for none.
            char repeat = after == patternEnd ? '\0' : *after;
            if (repeat == '*') return Most(s, p, after, 0);
            if (repeat == '+') return Most(s, p, after, 1);
            if (repeat == '-') return Least(s, p, after);
            if (repeat == '?') {
                // The rest is tried behind the optional character first; if that fails, the loop
                // goes on as if the character had been left out.
                if (FitsOne(s, p, after))
                    if (const char* found = Match(s + 1, after + 1)) return found;
                p = after + 1;
                continue;
            }
            if (!FitsOne(s, p, after)) return nullptr;
            ++s;
            p = after;
        }
        return s;
    }

    // Matches "%b()", "%f[a]" or "%1", and moves `p` behind it.
    const char* MatchItem(const char* s, const char*& p) {
        char kind = p[1];
        p += 2;
        if (kind == 'b') {
            s = MatchBalance(s, p);
            p += 2;
            return s;
        }
        if (kind != 'f') return MatchCapture(s, kind);
        if (p == patternEnd || *p != '[') luaL_error(L, "missing '[' after '%%f' in pattern");
        const char* set = p;
        p = ClassEnd(p);
        // Both ends of the text count as '\0', so "%f[%a]" finds the words of "a b" at offsets 0
        // and 2, the first one included.
        char before = s == begin ? '\0' : s[-1], here = s == end ? '\0' : *s;
        return !InSet(before, set, p - 1) && InSet(here, set, p - 1) ? s : nullptr;
    }

    // Takes as many as fit, then gives them back one by one until the rest matches. For "a*ab" on
    // "aaab" it takes 3, fails to find "ab" there, goes back to 2 and matches up to offset 4.
    const char* Most(const char* s, const char* p, const char* after, ptrdiff_t least) {
        ptrdiff_t i = 0;
        while (FitsOne(s + i, p, after)) ++i;
        // The run is paid for in steps as well, since scanning it costs time even if the rest is
        // tried only once.
        steps += i;
        for (; i >= least; --i)
            if (const char* found = Match(s + i, after + 1)) return found;
        return nullptr;
    }
    // The opposite of Most: tries the rest first and takes one more character only when that
    // fails, so at the end of a pattern it takes none.
    const char* Least(const char* s, const char* p, const char* after) {
        for (;; ++s) {
            if (const char* found = Match(s, after + 1)) return found;
            if (!FitsOne(s, p, after)) return nullptr;
        }
    }

    const char* OpenCapture(const char* s, const char* p, ptrdiff_t kind) {
        if (count >= kMostCaptures) luaL_error(L, "too many captures");
        captures[count++] = {s, kind};
        const char* found = Match(s, p);
        // Drops the capture again, so that the caller's next attempt finds the array as it was.
        if (!found) --count;
        return found;
    }
    const char* CloseCapture(const char* s, const char* p) {
        // The last capture still open is the one this bracket closes. In "((a)b)" the first ')'
        // closes index 1 and the second passes over it to index 0.
        int open = count - 1;
        while (open >= 0 && captures[open].length != kOpen) --open;
        if (open < 0) luaL_error(L, "invalid pattern capture");
        captures[open].length = s - captures[open].start;
        const char* found = Match(s, p);
        // Opened again, because another attempt may close it at a different place.
        if (!found) captures[open].length = kOpen;
        return found;
    }
    const char* MatchCapture(const char* s, char digit) {
        int index = digit - '1';
        if (index < 0 || index >= count || captures[index].length == kOpen) luaL_error(L, "invalid capture index %%%d", index + 1);
        // A position capture has a negative length and is compared as an empty text, which fits
        // anywhere.
        auto length = std::max<ptrdiff_t>(captures[index].length, 0);
        steps += length;
        return end - s >= length && std::memcmp(captures[index].start, s, size_t(length)) == 0 ? s + length : nullptr;
    }
    const char* MatchBalance(const char* s, const char* p) {
        if (patternEnd - p < 2) luaL_error(L, "missing arguments to '%%b'");
        if (s == end || *s != *p) return nullptr;
        int level = 1;
        while (++s < end) {
            ++steps;
            // The closing character is compared first, so "%bxx" ends at the next x. For "%b()" on
            // "(a(b))" the level goes 1, 2, 1, 0 and the match ends at offset 6.
            if (*s == p[1]) {
                if (--level == 0) return s + 1;
            } else if (*s == *p) {
                ++level;
            }
        }
        return nullptr;
    }

    // The end of a single character class: "a", "%d" or "[a-z]".
    const char* ClassEnd(const char* p) {
        if (*p++ == '%') {
            if (p == patternEnd) luaL_error(L, "malformed pattern (ends with '%%')");
            return p + 1;
        }
        if (p[-1] != '[') return p;
        if (p != patternEnd && *p == '^') ++p;
        do {  // a ']' that comes first is an ordinary one
            if (p == patternEnd) luaL_error(L, "malformed pattern (missing ']')");
            if (*p++ == '%') {
                if (p == patternEnd) luaL_error(L, "malformed pattern (missing ']')");
                ++p;
            }
        } while (p == patternEnd || *p != ']');
        return p + 1;
    }
    bool FitsOne(const char* s, const char* p, const char* after) {
        // Comes first, because callers step up to the end of the text and `s` can't be read there.
        if (s >= end) return false;
        if (*p == '.') return true;
        if (*p == '%') return InClass(*s, p[1]);
        if (*p == '[') return InSet(*s, p, after - 1);
        return *p == *s;
    }
    static bool InClass(char c, char name) {
        // The functions of cctype are undefined for negative values, which a plain char can have.
        int u = uint8_t(c);
        bool in;
        switch (std::tolower(uint8_t(name))) {
            case 'a': in = std::isalpha(u); break;
            case 'c': in = std::iscntrl(u); break;
            case 'd': in = std::isdigit(u); break;
            case 'g': in = std::isgraph(u); break;
            case 'l': in = std::islower(u); break;
            case 'p': in = std::ispunct(u); break;
            case 's': in = std::isspace(u); break;
            case 'u': in = std::isupper(u); break;
            case 'w': in = std::isalnum(u); break;
            case 'x': in = std::isxdigit(u); break;
            // Not a class letter, so "%." fits only a dot; the return also skips the negation for
            // capital letters below.
            default: return name == c;
        }
        return std::isupper(uint8_t(name)) ? !in : in;
    }
    // `last` is the closing bracket.
    static bool InSet(char c, const char* p, const char* last) {
        bool wanted = true;
        if (p[1] == '^') {
            wanted = false;
            ++p;
        }
        while (++p < last) {
            if (*p == '%') {
                if (InClass(c, *++p)) return wanted;
            } else if (p[1] == '-' && p + 2 < last) {
                if (uint8_t(*p) <= uint8_t(c) && uint8_t(c) <= uint8_t(p[2])) return wanted;
                p += 2;
            } else if (*p == c) {
                return wanted;
            }
        }
        return !wanted;
    }

    lua_State* L;
    // These point into strings owned by Lua, which must stay on the stack or in upvalues as long
    // as the matcher is used.
    const char *begin, *end, *patternEnd;
    int depth = 0, count = 0;
    int64_t steps = 0;
    // Not initialized; only the entries below `count` may be read.
    Capture captures[kMostCaptures];
};

std::string_view TextAt(lua_State* L, int index) {
    size_t size = 0;
    const char* text = luaL_checklstring(L, index, &size);
    return {text, size};
}

// Where the search begins, from 0; past the end when there is nothing to search.
size_t StartAt(lua_State* L, int index, size_t size) {
    auto start = luaL_optinteger(L, index, 1);
    // With a text of 5 characters, 1 gives 0, 8 gives 7, -2 gives 3 and -9 gives 0.
    if (start > 0) return size_t(start) - 1;
    if (start == 0 || start < -lua_Integer(size)) return 0;
    return size - size_t(-start);
}

int Search(lua_State* L, bool wantsPlace) {
    auto source = TextAt(L, 1), pattern = TextAt(L, 2);
    size_t start = StartAt(L, 3, source.size());
    // A start equal to the size is allowed, since an empty match can still be found at the end.
    if (start > source.size()) {
        luaL_pushfail(L);
        return 1;
    }
    if (wantsPlace && (lua_toboolean(L, 4) || pattern.find_first_of(kSpecials) == pattern.npos)) {
        auto* found = pattern.empty() ? source.data() + start
                                      : static_cast<const char*>(memmem(source.data() + start, source.size() - start, pattern.data(), pattern.size()));
        if (!found) {
            luaL_pushfail(L);
            return 1;
        }
        lua_pushinteger(L, found - source.data() + 1);
        // The end is inclusive: "ll" in "hello" lies at offset 2 and gives 3 and 4. An empty
        // pattern gives an end one below its start.
        lua_pushinteger(L, found - source.data() + lua_Integer(pattern.size()));
        return 2;
    }
    bool anchored = pattern.starts_with('^');
    Matcher matcher(L, source, pattern);
    const char* last = source.data() + source.size();
    for (const char* s = source.data() + start; s <= last; ++s) {
        // Adding the bool skips the '^', which Try would take for an ordinary character.
        const char* e = matcher.MatchAt(s, pattern.data() + anchored);
        if (e && !wantsPlace) return matcher.PushCaptures(s, e);
        if (e) {
            lua_pushinteger(L, s - source.data() + 1);
            lua_pushinteger(L, e - source.data());
            return 2 + matcher.PushCaptures(nullptr, nullptr);
        }
        if (anchored) break;
    }
    luaL_pushfail(L);
    return 1;
}
int FindText(lua_State* L) { return Search(L, true); }
int MatchText(lua_State* L) { return Search(L, false); }

// Upvalues: text, pattern, where to go on, where the last match ended.
int NextMatch(lua_State* L) {
    auto source = TextAt(L, lua_upvalueindex(1)), pattern = TextAt(L, lua_upvalueindex(2));
    Matcher matcher(L, source, pattern);
    auto lastEnd = lua_tointeger(L, lua_upvalueindex(4));
    for (auto i = lua_tointeger(L, lua_upvalueindex(3)); i <= lua_Integer(source.size()); ++i) {
        const char* s = source.data() + i;
        // The pattern is passed whole, so a '^' at its start is no anchor here but has to occur in
        // the text.
        const char* e = matcher.MatchAt(s, pattern.data());
        // Refuses an empty match right where the last one ended. With "%a*" on "ab" the first
        // match ends at 2, the empty one at 2 is skipped and the loop ends.
        if (!e || e - source.data() == lastEnd) continue;
        for (int upvalue : {3, 4}) {
            lua_pushinteger(L, e - source.data());
            lua_replace(L, lua_upvalueindex(upvalue));
        }
        return matcher.PushCaptures(s, e);
    }
    return 0;
}
int EachMatch(lua_State* L) {
    size_t start = StartAt(L, 3, TextAt(L, 1).size());
    // Called for its check alone, so a wrong pattern raises its error here and not later inside
    // the loop.
    TextAt(L, 2);
    lua_settop(L, 2);
    lua_pushinteger(L, lua_Integer(start));
    // No match can end at -1, so an empty one at the very start is accepted.
    lua_pushinteger(L, -1);
    lua_pushcclosure(L, NextMatch, 4);
    return 1;
}

// Adds the replacement for one match: the third argument is a text with %1, a table or a function.
void AddReplacement(lua_State* L, luaL_Buffer& buffer, Matcher& matcher, const char* s, const char* e) {
    int kind = lua_type(L, 3);
    if (kind == LUA_TFUNCTION) {
        lua_pushvalue(L, 3);
        lua_call(L, matcher.PushCaptures(s, e), 1);
    } else if (kind == LUA_TTABLE) {
        matcher.PushCapture(0, s, e);
        lua_gettable(L, 3);
    } else {
        auto text = TextAt(L, 3);
        for (size_t i = 0; i < text.size(); ++i) {
            if (text[i] != '%') {
                luaL_addchar(&buffer, text[i]);
                continue;
            }
            // A '%' at the end of the text gives '\0', which leads to the error below.
            char next = ++i < text.size() ? text[i] : '\0';
            if (next == '%') luaL_addchar(&buffer, '%');
            else if (next == '0') luaL_addlstring(&buffer, s, size_t(e - s));
            else if (!std::isdigit(uint8_t(next))) luaL_error(L, "invalid use of '%%' in replacement string");
            else {
                matcher.PushCapture(next - '1', s, e);
                // A position capture is a number and has to become text. The original is removed
                // because the buffer takes its value from the top and expects the stack below to
                // be unchanged.
                luaL_tolstring(L, -1, nullptr);
                lua_remove(L, -2);
                luaL_addvalue(&buffer);
            }
        }
        return;
    }
    // False or nil from the function or table keeps the matched text as it was, though it still
    // counts as a replacement.
    if (!lua_toboolean(L, -1)) {
        lua_pop(L, 1);
        luaL_addlstring(&buffer, s, size_t(e - s));
        return;
    }
    if (!lua_isstring(L, -1)) luaL_error(L, "invalid replacement value (a %s)", luaL_typename(L, -1));
    luaL_addvalue(&buffer);
}

int ReplaceText(lua_State* L) {
    auto source = TextAt(L, 1), pattern = TextAt(L, 2);
    int kind = lua_type(L, 3);
    luaL_argexpected(L, kind == LUA_TNUMBER || kind == LUA_TSTRING || kind == LUA_TFUNCTION || kind == LUA_TTABLE, 3,
                     "string/function/table");
    // An empty pattern matches before each character and once at the end, so size + 1 is the most
    // there can be.
    auto most = luaL_optinteger(L, 4, lua_Integer(source.size()) + 1);
    bool anchored = pattern.starts_with('^');
    Matcher matcher(L, source, pattern);
    luaL_Buffer buffer;
    luaL_buffinit(L, &buffer);
    const char *s = source.data(), *last = s + source.size(), *lastEnd = nullptr;
    lua_Integer count = 0;
    while (count < most) {
        const char* e = matcher.MatchAt(s, pattern.data() + anchored);
        // An empty match where the last one ended is refused, so the loop copies a character or
        // stops and can't stay in place. With "%w*" on "abc" the first match ends at 3, the empty
        // one at 3 is refused and the count stays 1.
        if (e && e != lastEnd) {
            ++count;
            AddReplacement(L, buffer, matcher, s, e);
            s = lastEnd = e;
        } else if (s < last) {
            luaL_addchar(&buffer, *s++);
        } else {
            break;
        }
        if (anchored) break;
    }
    // Copies what is left after the limit or an anchored attempt; after a full pass this is empty.
    luaL_addlstring(&buffer, s, size_t(last - s));
    luaL_pushresult(&buffer);
    lua_pushinteger(L, count);
    return 2;
}

}  // namespace

void OpenPatterns(lua_State* L) {
    const luaL_Reg functions[] = {{"find", FindText}, {"match", MatchText}, {"gmatch", EachMatch}, {"gsub", ReplaceText}, {nullptr, nullptr}};
    // The string library must be open by now. Its table is changed in place, so text:find() uses
    // the new functions too.
    lua_getglobal(L, "string");
    luaL_setfuncs(L, functions, 0);
    lua_pop(L, 1);
}

}  // namespace engine::lua
