#pragma once
#include <map>
#include <set>

#include "pack_shelf.h"

// What one part of a level plays: a game, its difficulty (1 to 4), and the time of day in its place.
struct DealtGame {
    std::string name;
    int step = 1;
    std::string light;
};

// Deals the games of a course, in data/COURSE/games.tsv, to its levels from the first to the last, so that the games stay
// fresh. The level's number decides, not chance: whoever opens a level again finds the same games.
//
// A game that has never been played comes first. Otherwise it is one of the two that have rested longest: preferably one
// whose verb and place are new to the level, then one that has met the level's other games less often. Each return is a step
// harder; after the last step, the game starts over in another light.
class GameDealer {
public:
    explicit GameDealer(const std::string& course) {
        for (auto& row : standin::ReadRows(course + "/games")) {
            games.push_back({row["game"], row["part"], row["verb"], row["place"], Split(row["lights"].get<std::string>(), " ")});
            InRow(row, [&] {
                for (auto& light : games.back().lights)
                    if (!kLights.contains(light)) throw std::runtime_error("there is no light " + light + ", only " + Join({kLights.begin(), kLights.end()}, ", "));
            });
        }
    }

    std::set<std::string> Names() const {
        std::set<std::string> names;
        for (auto& game : games) names.insert(game.name);
        return names;
    }

    // The games of the next level, by part.
    std::map<std::string, DealtGame> Deal(const std::vector<std::string>& parts) {
        constexpr int kSteps = 4;
        std::map<std::string, DealtGame> dealt;
        std::vector<Game*> chosen;
        ++level;
        for (auto& part : parts) {
            auto& game = Choose(part, chosen);
            dealt[part] = {game.name, game.played % kSteps + 1, game.lights[size_t(game.played / kSteps) % game.lights.size()]};
            ++game.played;
            game.last = level;
            for (auto* other : chosen) {
                ++game.met[other];
                ++other->met[&game];
            }
            chosen.push_back(&game);
        }
        return dealt;
    }

private:
    static inline const std::set<std::string> kLights{"morning", "noon", "evening", "night"};  // of every place

    struct Game {
        std::string name, part, verb, place;
        std::vector<std::string> lights;
        int played = 0, last = 0;
        std::map<const Game*, int> met;
    };

    Game& Choose(const std::string& part, const std::vector<Game*>& chosen) {
        std::vector<Game*> rested;
        for (auto& game : games)
            if (game.part == part) rested.push_back(&game);
        if (rested.empty()) throw std::runtime_error("games.tsv has no game for the part " + part);
        std::ranges::stable_sort(rested, {}, &Game::last);
        if (rested[0]->played == 0 || rested.size() == 1) return *rested[0];
        auto sameness = [&](Game* game) {
            std::pair<int, int> same;
            for (auto* other : chosen) {
                same.first += (other->verb == game->verb) + (other->place == game->place);
                same.second += game->met[other];
            }
            return same;
        };
        return sameness(rested[1]) < sameness(rested[0]) ? *rested[1] : *rested[0];
    }

    std::vector<Game> games;
    int level = 0;
};
