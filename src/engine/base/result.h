#pragma once
#include <string>
#include <utility>
#include <variant>

namespace engine {

// Why something outside the program (network, disk, a pack) went wrong.
struct Failure {
    std::string message;  // for people
    std::string details;  // for the log
};

// A value, or the reason why there is none.
template <class T = std::monostate> class [[nodiscard]] Result {
public:
    Result() requires std::is_same_v<T, std::monostate> = default;
    Result(T value) : content(std::move(value)) {}
    Result(Failure failure) : content(std::move(failure)) {}

    explicit operator bool() const { return content.index() == 0; }
    T& operator*() { return std::get<0>(content); }
    const T& operator*() const { return std::get<0>(content); }
    T* operator->() { return &std::get<0>(content); }
    const T* operator->() const { return &std::get<0>(content); }
    const Failure& Error() const { return std::get<1>(content); }
    T ValueOr(T other) const { return *this ? **this : std::move(other); }

private:
    std::variant<T, Failure> content;
};

}  // namespace engine
