#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

// What a poster is about. Each kind is a row in poster.cpp: template, course, texts, address in its code, and file.
enum class PosterKind { LiteracyLevel, EnglishLevel, EnglishTalk, EnglishReading, EnglishReport, MathLevel, Invitation, EnglishInvitation };

struct PosterOrder {
    PosterKind kind{};
    int number = 0;                       // of the level, talk or book: part of the file's name
    std::string picture = {};             // file of its background; that of the template serves when it can't be had
    Shared<Texture> background = {};      // the same from memory
    Shared<Texture> code = {};            // to be scanned; else it makes its own, with the address of the course. An invitation needs one
    std::map<std::string, std::string> texts = {};  // by the name of the Text in the template, where they differ from the row's
};

// A picture of what the child has done, with its name, portrait, the date and a code to scan. It is drawn beside the screen in its
// own size, and written on a worker. Its path, once it is whole on the disk.
//
//   auto poster = co_await WritePoster({PosterKind::MathLevel, LevelSceneHelper::LevelId, file});
//   if (poster) GetOrAdd<Share>()->ShowShareImageUI(object, *poster);
Task<Result<std::string>> WritePoster(PosterOrder order);
std::string PosterFile(PosterKind kind, int number = 0);  // where it lies
