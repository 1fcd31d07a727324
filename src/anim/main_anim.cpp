/*
 * Moves the pieces of one panel and starts its animations in turn, all from OnFrame and only while
 * its category is shown. A walker paces between two local x limits and keeps its direction and
 * pause in the entry of ways that has the same index as its row in kWalkers, so the two arrays
 * must stay in step. Category 3 adds a second fish with a path of its own.
 */
#include "anim/main_anim.h"

SC_CLASS(MainAnim, Component, animaCategory, curCategory, arrAnimator, boatTransform, rabbitTansform, fish1Transform, fish2Transform,
         ship1Transform, ship2Transform)

namespace {
constexpr int kFramesBetweenStarts = 150;
}

const MainAnim::Walker MainAnim::kWalkers[] = {
    {1, &MainAnim::boatTransform, 0.5f, -200, 1759, true, 0},
    {2, &MainAnim::rabbitTansform, 0.4f, 785.54f, 1087.5f, false, 180},
    {3, &MainAnim::fish1Transform, 0.5f, -200, 1759, true, 0},
    {4, &MainAnim::ship1Transform, 0.5f, -200, 1759, false, 0},
    {4, &MainAnim::ship2Transform, 0.5f, -200, 1759, false, 0},
};

void MainAnim::OnFrame() {
    if (curCategory != animaCategory) return;
    // The old value is compared, and StartNext sets 1: the first start comes on frame 152, later
    // ones 151 frames apart.
    if (time++ > kFramesBetweenStarts) StartNext();
    for (size_t i = 0; i < std::size(kWalkers); ++i)
        if (kWalkers[i].category == animaCategory) Walk(kWalkers[i], ways[i]);
    if (animaCategory == 3) Swim();
}

void MainAnim::StartNext() {
    time = 1;
    // Once all have been started, one call only resets the index. With three animations the fourth
    // call starts nothing, and the fifth begins again with the first.
    if (animatorIndex < int(arrAnimator.size())) arrAnimator[size_t(animatorIndex++)]->SetBool("playing", true);
    else animatorIndex = 0;
}

void MainAnim::Walk(const Walker& walker, Way& way) {
    auto& piece = this->*walker.piece;
    float x = piece->LocalPosition().x;
    // Only the end ahead is tested, so a piece that is still beyond the limit after turning does
    // not turn back again.
    if (way.goesRight ? x > walker.rightEnd : x < walker.leftEnd) {
        way.goesRight = !way.goesRight;
        // One of these frames is used up below at once: with a pause of 180 the piece stands still
        // on the frame it turns and for 180 more.
        way.wait = walker.pause + 1;
        piece->SetLocalAngles({0, way.goesRight == walker.looksLeft ? 180.f : 0.f, 0});
    }
    if (walker.pause > 0 && way.wait > 0) --way.wait;
    else piece->SetPosition(piece->Position() + Vec3((way.goesRight ? 1 : -1) * walker.speed * Time::Delta(), 0, 0));
}

// The second fish comes up from below, turns along its way, and begins again.
void MainAnim::Swim() {
    constexpr Vec3 kStart{1079.5f, -465.2f, 1};
    constexpr float kTurn = 0.3f, kLastAngle = 40, kSurface = -33, kEnd = -500, kSpeed = 0.5f;
    auto& fish = fish2Transform;
    Vec3 place = fish->LocalPosition();
    if (place.x < kEnd) {
        fish->SetLocalPosition(kStart);
        fish->SetLocalAngles({});
        fish2FinishRotate = false;
    } else if (place.y > kSurface && !fish2FinishRotate) {
        float angle = fish->LocalAngles().z;
        // At 0.3 degrees a frame the turn takes about 134 frames, however long the frames are.
        if (angle < kLastAngle) fish->SetLocalAngles({0, 0, angle + kTurn});
        else fish2FinishRotate = true;
    }
    // Unturned, the fish heads for 135 degrees, up and to the left; after its turn it heads for
    // about 175, almost straight left.
    float direction = (135 + fish->Angles().z) * std::numbers::pi_v<float> / 180;
    fish->SetPosition(fish->Position() + Vec3(std::cos(direction), std::sin(direction), 0) * (kSpeed * Time::Delta()));
}
