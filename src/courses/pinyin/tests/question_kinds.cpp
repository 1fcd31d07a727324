#include "courses/pinyin/tests/question_kinds.h"

#include "engine/gfx/sprite_view.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"

SC_CLASS(PaperTest::Question_Sort, PaperTest::Question)
SC_CLASS(PaperTest::Question_Choice, PaperTest::Question)
SC_CLASS(PaperTest::Question_Supplement, PaperTest::Question)
SC_CLASS(PaperTest::Question_Classify, PaperTest::Question)
SC_CLASS(PaperTest::Question_Link, PaperTest::Question)

namespace PaperTest {
namespace {

constexpr float kTouch = 0.01f;  // neighbours may overlap by this much

bool Covers(const Word& card, const SubQuestion& place) {
    Rect area = card.Area(), inner = Rect::Around(area.Center(), area.Size() - Vec2(kTouch, kTouch));
    return std::ranges::any_of(place.words, [&](auto& other) { return inner.Overlaps(other->Area()); });
}

}  // namespace

// ---------- On four lines

namespace {

// From above the lines to below them. All but the first and last are the centres of places for a card.
constexpr float kLayers[] = {1.425f, 0.94f, 0.479f, 0, -0.45f, -0.93f, -1.4f};
constexpr float kEndOfLines = 4.25f;

size_t NearestLayer(float y) {
    auto nearest = std::ranges::min_element(kLayers, {}, [&](float layer) { return std::abs(layer - y); });
    return size_t(nearest - std::begin(kLayers));
}
bool IsBetweenLines(Vec2 place) { return place.y <= kLayers[0] && place.y >= kLayers[6] && std::abs(place.x) < kEndOfLines; }

}  // namespace

PointLayer Question_Sort::LayerAt(Vec2 place) {
    auto layer = IsBetweenLines(place) ? NearestLayer(place.y) : 0;
    return layer < std::size(kLayers) - 1 ? PointLayer(layer) : PointLayer::None;
}

void Question_Sort::LoadWord() {
    constexpr size_t kSelected = 3, kManyToSort = 4;
    bool isSelect = Information()->questionType == QuestionType::Select;
    subQuestions = {object->Need<SubQuestion>("Lines")};
    auto cards = Information()->questionWordList;
    if (isSelect) {
        RandomList(cards);
        cards.resize(std::min(cards.size(), kSelected));
    }
    float scale = isSelect ? 0.5f : cards.size() < kManyToSort ? 1 : 0.7f;
    for (auto& card : cards) NewWord(card, object, {scale, true});
    auto row = words;
    RandomList(row);
    LayOutCards(*object->Need("LayoutLocation"), row, isSelect ? 5.5f : 5);
}

SubQuestion* Question_Sort::PlaceFor(const Word&, Vec2 finger) const { return IsBetweenLines(finger) ? Lines() : nullptr; }
Vec2 Question_Sort::PointIn(const SubQuestion&, Vec2 finger) const {
    return {finger.x, kLayers[std::clamp(NearestLayer(finger.y), size_t(1), std::size(kLayers) - 2)]};
}

// Lights up the row in which the card would lie, since only the middle one is right, and it is narrow.
void Question_Sort::OnTouchMoved(Vec2 finger) {
    Question::OnTouchMoved(finger);
    if (target && !HasRoomBeside(finger)) held->PutAt(PointIn(*target, finger));
    auto* row = Lines()->Part("Row");
    row->SetActive(target);
    if (target) row->SetPosition({0, held->object->Position().y});
}

// Whether the other cards have pushed the held one to a free place between the same neighbours as the finger.
bool Question_Sort::HasRoomBeside(Vec2 finger) const {
    Vec2 place = held->object->Position();
    return LayerAt(place) != PointLayer::None && !Covers(*held, *Lines()) && std::ranges::none_of(Lines()->words, [&](auto& other) {
        float x = other->object->Position().x;
        return (x < place.x) != (x < finger.x);
    });
}

// Cards move aside for one that is put between them. None sticks out beyond the lines, where no other card could be put next to it.
void Question_Sort::Settle(SubQuestion& lines, Word& word) {
    constexpr double kAside = 0.2;
    auto row = lines.words;
    row.push_back(&word);
    std::ranges::stable_sort(row, {}, [](auto& card) { return card->object->Position().x; });
    std::vector<float> places;
    for (auto& card : row) places.push_back(card->object->Position().x);
    auto distance = [&](size_t i) { return (row[i - 1]->Area().width + row[i]->Area().width) / 2; };
    float first = row.front()->Area().width / 2 - kEndOfLines, last = kEndOfLines - row.back()->Area().width / 2;
    places.front() = std::max(places.front(), first);
    for (size_t i = 1; i < row.size(); ++i) places[i] = std::max(places[i], places[i - 1] + distance(i));
    places.back() = std::min(places.back(), last);
    for (size_t i = row.size() - 1; i > 0; --i) places[i - 1] = std::min(places[i - 1], places[i] - distance(i));
    if (places.front() < first - kTouch) return;  // there are more cards than the lines can hold
    for (size_t i = 0; i < row.size(); ++i) Tween::MoveTo(row[i]->object, Vec2{places[i], row[i]->object->Position().y}, kAside);
}

bool Question_Sort::OnTouchEnded() {
    Lines()->Part("Row")->SetActive(false);
    return Question::OnTouchEnded();
}

void Question_Sort::Describe(Answer& answer, const Word& word) const {
    answer.SubQuestionIndex = word.Information().subQuestionIndex;
    answer.PointLayer = LayerAt(word.object->Position());
}

// ---------- One of several

void Question_Choice::LoadWord() {
    bool isDouble = Information()->questionType == QuestionType::DoubleChoice;
    LoadSubQuestion(isDouble ? 6 : 8);
    if (isDouble) object->Need<SubQuestion>("Shared")->InitSubQuestionInformation(Information()->subQuestionList.at(0));
    for (auto& line : subQuestions) {
        std::vector<Ref<Word>> row;
        for (auto& word : Information()->questionWordList)
            if (word.subQuestionIndex == line->Information().subQuestionIndex) row.push_back(NewWord(word, line->object, {.scale = 0.6f}));
        LayOutCards(*line->Part("WordLayout"), row, isDouble || subQuestions.size() > 1 ? 3 : 5);
    }
}

SubQuestion* Question_Choice::PlaceFor(const Word& word, Vec2 finger) const {
    auto* line = word.object->Parent()->Need<SubQuestion>();
    return line->IsOnLine(finger) ? line : nullptr;
}

void Question_Choice::Settle(SubQuestion& line, Word&) {
    for (auto& old : line.words) old->MoveBack();
    line.words.clear();
}

// ---------- Gaps

void Question_Supplement::LoadWord() {
    bool isMany = Information()->subQuestionList.size() > 2;
    LoadSubQuestion(isMany ? 6 : 7);
    for (auto& gap : subQuestions) {
        constexpr float kLengths[] = {10, 5, 3}, kRooms[] = {4, 1.8f, 0.7f};
        auto size = std::min(subQuestions.size(), std::size(kLengths)) - 1;
        auto* line = gap->Part("Line");
        line->SetLocalScale({kLengths[size] / line->Need<SpriteView>()->LocalBounds().width, 1, 1});
        std::vector<SceneObject*> given;
        for (auto& word : Information()->questionWordList) {
            bool isGiven = word.positionType != QuestionWordPositionType::Default && word.subQuestionIndex == gap->Information().subQuestionIndex;
            if (!isGiven) continue;
            gap->words.push_back(NewWord(word, gap->object));
            gap->words.back()->SetSolid(true);
            given.push_back(gap->words.back()->object);
        }
        MyLayout::OpenLayout(*gap->Part("LineLocation"), given, kRooms[size], size > 0);
    }
    std::vector<Ref<Word>> row;
    for (auto& word : Information()->questionWordList)
        if (word.positionType == QuestionWordPositionType::Default) row.push_back(NewWord(word, object));
    RandomList(row);
    LayOutCards(*object->Need("WordLayoutLocation"), row, 5);
}

static bool Fits(const SubQuestion& gap, const Word& card) { return gap.IsOnLine(card.object->Position()) && !Covers(card, gap); }

// If there is no room on one side of the cards in the gap, the held card goes to the other side.
void Question_Supplement::OnTouchMoved(Vec2 finger) {
    Question::OnTouchMoved(finger);
    if (target && !Fits(*target, *held)) held->PutAt(PointIn(*target, target->LineLocation()), true);
    if (target && !Fits(*target, *held)) held->PutAt(PointIn(*target, finger));
}

// A full gap returns the cards that the child has put there before.
void Question_Supplement::Settle(SubQuestion& gap, Word& word) {
    if (Fits(gap, word)) return;
    std::erase_if(gap.words, [](auto& old) {
        if (!old->IsPreSet()) old->MoveBack();
        return !old->IsPreSet();
    });
    word.PutAt(PointIn(gap, gap.LineLocation()), true);
}

// True once all cards that belong in a gap are in one.
bool Question_Supplement::IsComplete() const {
    return std::ranges::none_of(words, [&](auto& word) {
        auto isOwn = [&](auto& gap) { return gap->Information().subQuestionIndex == word->Information().subQuestionIndex; };
        auto isPlace = [&](auto& gap) { return std::ranges::count(gap->words, word) > 0; };
        return std::ranges::any_of(subQuestions, isOwn) && std::ranges::none_of(subQuestions, isPlace);
    });
}

// ---------- Boxes

void Question_Classify::LoadWord() {
    LoadSubQuestion(8);
    std::vector<Vec2> spots{{-3.59f, 1.3f}, {-3.38f, -0.12f}, {-1.91f, 1.23f}, {-1.42f, -0.05f}, {-0.02f, 1.18f},
                            {0, 0},         {1.73f, -0.12f},  {2.03f, 1.13f},  {3.44f, 0.02f},   {3.92f, 1.16f}};
    RandomList(spots);
    auto spot = spots.begin();
    for (auto& word : Information()->questionWordList) {
        auto* card = NewWord(word, object);
        card->object->SetLocalPosition(*spot++);
        card->StayHere();
    }
}

namespace {

Rect RoomOf(const SubQuestion& box) { return box.Part("BG")->Need<SpriteView>()->WorldBounds(); }
float PartHidden(const Rect& area, const Rect& by) {
    float width = std::min(area.Right(), by.Right()) - std::max(area.x, by.x), height = std::min(area.Top(), by.Top()) - std::max(area.y, by.y);
    return std::max(width, 0.f) * std::max(height, 0.f) / (area.width * area.height);
}

}  // namespace

// Touching the edge of a box is enough; between two boxes, the nearer one wins.
SubQuestion* Question_Classify::PlaceFor(const Word& word, Vec2 finger) const {
    SubQuestion* nearest = nullptr;
    float least = INFINITY;
    for (auto& box : subQuestions) {
        Rect room = RoomOf(*box);
        float distance = Distance(room.Center(), finger);
        if (room.Overlaps(Rect::Around(finger, word.Area().Size())) && distance < least) {
            nearest = box;
            least = distance;
        }
    }
    return nearest;
}

// Moves the card to a spot where it hides as little as possible of the box's label and of the other cards.
void Question_Classify::Settle(SubQuestion& box, Word& word) {
    constexpr int kTries = 60;
    constexpr float kInBox = 0.7f;  // five cards fit
    word.object->SetLocalScale(kInBox);
    Vec2 size = word.Area().Size(), best;
    Rect room = RoomOf(box), spots = Rect::Around(room.Center(), room.Size() - size);
    std::vector<Rect> seen{box.Part("Class")->Need<SpriteView>()->WorldBounds()};
    for (auto& other : box.words) seen.push_back(other->Area());
    float least = INFINITY;
    for (int i = 0; i < kTries; ++i) {
        Vec2 spot{Random::Float(spots.x, spots.Right()), Random::Float(spots.y, spots.Top())};
        float hidden = 0;
        for (auto& area : seen) hidden = std::max(hidden, PartHidden(area, Rect::Around(spot, size)));
        if (hidden < least) {
            best = spot;
            least = hidden;
        }
    }
    word.MoveWord(best);
}

// ---------- Lines

namespace {

// Returns the picture or card to which the touched object belongs.
SceneObject* EndOf(SceneObject& touched) {
    if (touched.Get<Word>()) return &touched;
    auto* picture = touched.GetInParents<SubQuestion>();
    return picture ? picture->object : nullptr;
}
Vec2 DotOf(const SceneObject& end) {
    if (auto* picture = end.Get<SubQuestion>()) return picture->Part("LineDot")->Position();
    Rect card = end.Need<Word>()->Area();
    return {card.Center().x, card.Top()};
}

}  // namespace

void Question_Link::LoadWord() {
    constexpr float kRoom = 6;
    LoadSubQuestion(kRoom, true);
    for (auto& word : Information()->questionWordList) NewWord(word, object, {.scale = 0.6f});
    auto row = words;
    RandomList(row);
    LayOutCards(*object->Need("WordLayoutLocation"), row, kRoom);
}

bool Question_Link::IsLinked(const SceneObject& end) const {
    return std::ranges::any_of(m_LinkGroupList, [&](auto& link) { return link.subQuestion->object == &end || link.word->object == &end; });
}

// A line can start at either end. The line that was there before is removed.
bool Question_Link::OnTouchBegan(SceneObject& touched) {
    from = EndOf(touched);
    to = nullptr;
    if (!from) return false;
    std::erase_if(m_LinkGroupList, [&](auto& link) {
        bool isOld = link.subQuestion->object == from || link.word->object == from;
        if (isOld) Destroy(link.line->object);
        return isOld;
    });
    line = Spawn(TemplateOf("Line"), object)->Need<LineView>();
    if (auto* word = from->Get<Word>()) {
        word->OnTouchBegan();
    } else {
        from->Need<SubQuestion>()->Light(true);
        from->Need<SubQuestion>()->OnAnimationClick();
    }
    return true;
}

// The line snaps to the nearest end in the other row, even from the side, since cards are narrow. Ends with a line accept no other.
void Question_Link::OnTouchMoved(Vec2 finger) {
    float least = 0.5f;
    to = nullptr;
    auto draw = [&](SceneObject& end) {
        Rect area = end.GetBelow<Collider>()->WorldBounds();
        Vec2 nearest{std::clamp(finger.x, area.x, area.Right()), std::clamp(finger.y, area.y, area.Top())};
        if (float distance = Distance(finger, nearest); distance < least) {
            to = &end;
            least = distance;
        }
    };
    if (from->Get<Word>())
        for (auto& picture : subQuestions) draw(*picture->object);
    else
        for (auto& word : words) draw(*word->object);
    if (to && IsLinked(*to)) to = nullptr;
    line->points = {DotOf(*from), to ? DotOf(*to) : finger};
}

bool Question_Link::OnTouchEnded() {
    if (auto* word = from->Get<Word>()) word->OnTouchEnded();
    else from->Need<SubQuestion>()->Light(false);
    if (!to) {
        Destroy(line->object);
        return false;
    }
    bool isFromWord = from->Get<Word>();
    m_LinkGroupList.push_back({(isFromWord ? to : from)->Need<SubQuestion>(), (isFromWord ? from : to)->Need<Word>(), line});
    return true;
}

AnswerList Question_Link::ReadAnswers() const {
    AnswerList answers;
    for (auto& link : m_LinkGroupList)
        answers.push_back(NewAnswer(*Information(), link.subQuestion->Information().subQuestionIndex, link.word->Information().answerString));
    return answers;
}

}  // namespace PaperTest
