#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// What a poster is about. Each kind has a row in poster.cpp with its template, course and file.
enum class PosterKind { LiteracyLevel, EnglishLevel, EnglishTalk, EnglishReading, EnglishReport, MathLevel, Invitation, EnglishInvitation };

struct PosterOrder {
    PosterKind kind{};
    int number = 0;                       // of the level, talk or book; becomes part of the file's name
    std::string picture = {};             // path of its background; if it can't be read, the template's own is used
    Shared<Texture> background = {};      // the same as a picture in memory
    Shared<Texture> code = {};            // to be scanned; null: a code with the course's address. Invitations need one
    std::map<std::string, std::string> texts = {};  // by the name of the template's Text; they replace the usual ones
};

// A picture of what the child has done, with its name, portrait, the date and a code to scan. It is drawn off-screen in
// its own size, and written on a worker thread. Returns the path once the file is complete.
//
//   auto poster = co_await WritePoster({PosterKind::MathLevel, LevelSceneHelper::LevelId, file});
//   if (poster) GetOrAdd<Share>()->ShowShareImageUI(object, *poster);
Task<Result<std::string>> WritePoster(PosterOrder order);
std::string PosterFile(PosterKind kind, int number = 0);  // the path of its file
