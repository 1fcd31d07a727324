#pragma once
#include <string>

// Texts in the notations of older services.
struct StringEncryptUtil {
    static std::string StringToUnicode(const std::string& inputText);  // "\u65E5…", one for each UTF-16 unit
    static std::string UnicodeToString(const std::string& srcText);
    static std::string GB2312ToUTF8(const std::string& srcText);  // what GB2312 lacks becomes "?"
    static std::string UTF8ToGB2312(const std::string& srcText) { return GB2312ToUTF8(srcText); }
    static std::string GetMD532(const std::string& content);  // 32 digits, in capitals
};
