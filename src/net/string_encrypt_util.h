#pragma once
#include <string>

// Converts texts to the notations of older services.
struct StringEncryptUtil {
    static std::string StringToUnicode(const std::string& inputText);  // "\u65E5…", one escape per UTF-16 unit
    static std::string UnicodeToString(const std::string& srcText);
    static std::string GB2312ToUTF8(const std::string& srcText);  // characters missing in GB2312 become "?"
    static std::string UTF8ToGB2312(const std::string& srcText) { return GB2312ToUTF8(srcText); }
    static std::string GetMD532(const std::string& content);  // 32 hexadecimal digits in upper case
};
