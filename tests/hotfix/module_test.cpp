/*
 * Runs code modules from their file to what they do in a scene: loading and replacing them,
 * binding scripts to objects, stopping broken ones and limiting what they reach. LoadText writes
 * script text to a file, loads it through AppDomainBll and returns the messages that came back.
 * OpenScene packs scene text into a bundle and opens it, and Printed takes from the log what
 * scripts and program wrote. Module and scene may come in either order. The domain, the
 * preferences and the persistent folder are shared by the process, so tests that move the folder
 * put it back.
 */
#include <filesystem>

#include "../shell/host_fixture.h"
#include "base/message_keys.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/io/zip.h"
#include "engine/run/folders.h"
#include "engine/scene/bundle.h"
#include "engine/scene/packed_files.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "hotfix/app_domain_bll.h"
#include "hotfix/bundle_cache.h"
#include "hotfix/vom_script_behaviour.h"
#include "ui/boxes/message_box.h"
#include "ui/messenger.h"

namespace {

// Code modules from their file to the scenes that use them.
class Module : public WithHost {
protected:
    std::string folder = testing::TempDir() + "modules-" + std::to_string(getpid()) + "/";
    std::string told;
    // Keeps the opened scene or the resources loaded for as long as a test uses them. TearDown
    // lets go of it while the host is still up.
    Shared<Bundle> bundle;

    void SetUp() override {
        WithHost::SetUp();
        std::filesystem::create_directories(folder);
        Messenger::AddListener(MsgConst::LoadAssemblyComplete, GameManager::Instance(),
                               [this](const std::string& path) { told += "complete " + path.substr(folder.size()) + ";"; });
        Messenger::AddListener(MsgConst::LoadAssemblyFail, GameManager::Instance(),
                               [this](const std::string& path, const std::string& why) {
                                   // The wording of why isn't compared, just whether there is one:
                                   // "failed x because;" with a reason, "failed x;" without.
                                   told += "failed " + path.substr(folder.size()) + (why.empty() ? "" : " because") + ";";
                               });
    }
    void TearDown() override {
        bundle = nullptr;
        WithHost::TearDown();
        std::filesystem::remove_all(folder);
    }

    // Returns the messages of this one load. An empty result means that neither completion nor
    // failure was reported within 0.05 seconds. The name doesn't need to have a file: "nothing" is
    // used to get the failure.
    std::string Load(const std::string& name) {
        told.clear();
        GameManager::Instance()->Start(AppDomainBll::getInstance().LoadAssembly(folder + name));
        PlayFor(0.05);
        return told;
    }
    std::string LoadText(const std::string& text) {
        EXPECT_TRUE(WriteFile(folder + "VomProject.dll", text));
        return Load("VomProject.dll");
    }
    // Puts the objects behind a main camera in the scene text. The log is emptied before the scene
    // opens, so a following Printed holds what came from then on, including what scripts print as
    // they wake.
    void OpenScene(const std::string& objects) {
        auto text = "<Scene><Object name='Camera' tag='MainCamera'><Camera/></Object>" + objects + "</Scene>";
        ForgetRecentLog();
        bundle = Bundle::FromBytes(PackedFiles::Pack({{"lesson.xml", text}}), "lesson");
        Open("lesson");
    }
    // Joins the first line of each entry with ";", so what follows a line break, such as a stack
    // trace, doesn't disturb comparisons. It empties the log, so a second call returns only what
    // was written in between.
    static std::string Printed() {
        std::string all;
        for (auto& entry : RecentLog())  // except for the host's messages about the channel
            if (entry.text.find("ConfigTag") == entry.text.npos && !entry.text.starts_with("exist="))
                all += entry.text.substr(0, entry.text.find('\n')) + ";";
        ForgetRecentLog();
        return all;
    }
};

TEST_F(Module, IsReadyOnlyWhenItsFileMadeSense) {
    auto& module = AppDomainBll::getInstance();
    EXPECT_EQ(module.GetAppdomain(), nullptr);
    EXPECT_EQ(LoadText("class('Lesson.Star', Component)"), "complete VomProject.dll;");
    EXPECT_TRUE(module.IsReady);
    // A Ref turns false when its object goes, which shows further down that a later load made a
    // new domain instead of filling this one.
    Ref first = module.GetAppdomain();
    EXPECT_TRUE(FindType("Lesson.Star"));

    // The syntax error stands behind a valid class. The load must fail as a whole, and IsReady
    // must drop to false although the module before it was fine: it speaks of the last attempt.
    EXPECT_EQ(LoadText("class('Lesson.Moon', Component) x = = 1"), "failed VomProject.dll because;");
    EXPECT_FALSE(module.IsReady);
    EXPECT_EQ(Load("nothing"), "failed nothing because;");
    EXPECT_FALSE(module.IsReady);
    EXPECT_EQ(LoadText("class('Lesson.Moon', Component)"), "complete VomProject.dll;");
    EXPECT_TRUE(module.IsReady);
    EXPECT_FALSE(first) << "there is another one";
    // The types of a replaced module leave with it, so a scene can't bind to a class of the lesson
    // before.
    EXPECT_FALSE(FindType("Lesson.Star"));

    // Discards the domain and its types. The next getInstance makes a new one that isn't ready
    // until something is loaded.
    AppDomainBll::DestoryInstance();
    EXPECT_FALSE(AppDomainBll::getInstance().IsReady);
    EXPECT_FALSE(FindType("Lesson.Moon"));
}

TEST_F(Module, LoadsOnWhenTheChildHasLeft) {
    ASSERT_TRUE(WriteFile(folder + "VomProject.dll", "class('Lesson.Star', Component)"));
    GameManager::Instance()->Start(AppDomainBll::getInstance().LoadAssembly(folder + "VomProject.dll"));
    // The instance goes while its task still runs on the GameManager. The task has to finish and
    // report without touching the old instance, and must not make the new one ready.
    AppDomainBll::DestoryInstance();
    PlayFor(0.05);
    EXPECT_EQ(told, "complete VomProject.dll;");
    EXPECT_FALSE(AppDomainBll::getInstance().IsReady);
}

// OnWake prints what ParamsLoaded stored, so the output proves the order of the two as well: with
// OnWake first, both values would print as nil. AnimationEvent2 has no handler here on purpose, as
// the test sends it.
constexpr const char* kStar = R"(
    local Star = class("Lesson.Star", Component)
    function Star:ParamsLoaded(texts, objects) self.says, self.friend = texts.says, objects.friend.name end
    function Star:OnWake() print(self.object.name, "wakes", self.says, self.friend) end
    function Star:AnimationEvent1() print("event 1") end
    function Star:AnimationEvent4(text) print("event 4", text) end
    function Star:InvokeMethod3() print("method 3") end
)";
// References start from the object that holds them: "@Moon" is the child of Star, and "@.." leads
// from Button up to Star, where InvokeMethod3 is called.
constexpr const char* kStarScene = R"(
    <Object name="Star">
        <VomScriptBehaviour scriptName="Lesson.Star">
            <valueParams><item name="says" value="hello"/></valueParams>
            <objectParams><item name="friend" value="@Moon"/></objectParams>
        </VomScriptBehaviour>
        <Object name="Moon"/>
        <Object name="Button"><Button onClick="@..:InvokeMethod3"/></Object>
    </Object>)";

TEST_F(Module, ScriptsWakeWhenItIsReadyAndKnowWhatTheSceneSays) {
    for (auto* base : {"Component", "HotfixBehaviour"}) {  // HotfixBehaviour has handlers of the same names
        SCOPED_TRACE(base);
        // Each round starts without a module, so the scene opens before its code and the script
        // has to wait. The second scene further down covers the other order.
        AppDomainBll::DestoryInstance();
        OpenScene(kStarScene);
        auto* star = Find("Star")->Get<VomScriptBehaviour>();
        // The event must pass without harm and must not be kept for later: after loading, the wake
        // line is all that is printed.
        star->AnimationEvent1();  // before anybody can hear it
        ForgetRecentLog();
        // "Component" stands in kStar just once, as the base in the class line, so Replace changes
        // nothing else. The round for "Component" leaves the text as it is.
        LoadText(Replace(kStar, "Component", base));
        EXPECT_EQ(Printed(), "Star\twakes\thello\tMoon;");

        // The direct call and the sent one give "event 1" twice. If the behaviour passed a sent
        // event on and the script's component heard it as well, there would be a third.
        star->AnimationEvent1();
        Send(star->object, "AnimationEvent1");
        Send(star->object, "AnimationEvent4", "loud");
        Send(star->object, "AnimationEvent2");
        EXPECT_EQ(Printed(), "event 1;event 1;event 4\tloud;") << "each is heard once, and nobody misses the one without handler";

        star->object->Find("Button")->Get<Button>()->onClick();
        EXPECT_EQ(Printed(), "method 3;");

        // The clone prints "Mars", so its parameter leads to an object whose name is read now, and
        // isn't a text kept from the scene file. The module is ready, so the clone wakes at once.
        star->object->Find("Moon")->name = "Mars";
        Clone(star->object);
        EXPECT_EQ(Printed(), "Star(Clone)\twakes\thello\tMars;");
        OpenScene(kStarScene);
        EXPECT_EQ(Printed(), "Star\twakes\thello\tMoon;") << "the module is there before the scene";
    }
}

TEST_F(Module, WithoutTheClassNothingBinds) {
    LoadText("class('Lesson.Plain')");
    // A names a class that the module lacks, B one that isn't a component, and C names none. A and
    // B leave a message and stay without a script; C is passed over in silence.
    OpenScene("<Object name='A'><VomScriptBehaviour scriptName='Lesson.None'/></Object>"
              "<Object name='B'><VomScriptBehaviour scriptName='Lesson.Plain'/></Object>"
              "<Object name='C'><VomScriptBehaviour/></Object>");
    EXPECT_EQ(Printed(), "A: the code module has no component Lesson.None;B: the code module has no component Lesson.Plain;");
}

TEST_F(Module, ABaseReadsParameters) {
    LoadText(R"(
        local Probe = class("Lesson.Probe", HotfixBehaviour)
        function Probe:ParamsLoaded(texts, objects) end  -- takes nothing away from the base
        function Probe:OnWake()
            print(self:GetStringParam("text", "x"), self:GetIntParam("number", 0), self:GetFloatParam("half", 0),
                  self:GetBoolParam("yes", false), self:GetBoolParam("one", false), self:GetBoolParam("number", true),
                  self:GetObjectParam("me").name, self:GetObjectParam("me", SceneObject).name)
            print(self:GetStringParam("none", "x"), self:GetIntParam("text", 4), self:GetFloatParam("", 0.5),
                  self:GetBoolParam("text", true), self:GetObjectParam("none"), self:GetObjectParam("me", Camera))
        end)");
    OpenScene(R"(<Object name="Probe"><VomScriptBehaviour scriptName="Lesson.Probe">
        <valueParams><item name="text" value="hi"/><item name="number" value="7"/><item name="half" value="0.5"/>
                     <item name="yes" value="true"/><item name="one" value="1"/></valueParams>
        <objectParams><item name="me" value="@"/></objectParams></VomScriptBehaviour></Object>)");
    auto printed = Printed();
    // For GetBoolParam "true" and "1" are true, and "7" is false even though the default given is
    // true. The default is for values that can't be read, such as "hi" in the second row.
    EXPECT_TRUE(printed.starts_with("hi\t7\t0.5\ttrue\ttrue\tfalse\tProbe\tProbe;")) << printed;
    // The second row asks for names that aren't there, for an int from "hi" and for a Camera on an
    // object without one. These leave warnings with the type and the parameter, and the script
    // gets its default, or nil for an object.
    for (auto* warning : {"string的参数none", "int的参数text", "float的参数", "bool的参数text", "Object的参数none", "object的参数me"})
        EXPECT_NE(printed.find("类型为" + std::string(warning) + "未获取到对应值"), printed.npos) << warning;
    EXPECT_TRUE(printed.ends_with("x\t4\t0.5\ttrue\tnil\tnil;")) << printed;
}

// Whatever a module does, the child can go on to another lesson.
TEST_F(Module, ABrokenOneLeadsBackToTheMap) {
    // Each row breaks in a different way, and the same outcome is expected for all: a box, few
    // errors in the log, silence and a way back. The row with pcall matters because a script could
    // catch an ordinary error raised to stop it and go on looping.
    struct {
        const char *what, *handlers;
    } cases[] = {
        {"endless loop", "function Bad:OnStart() while true do end end"},
        {"endless loop that catches errors", "function Bad:OnFrame() while true do pcall(function() while true do end end) end end"},
        {"endless loop in a task", "function Bad:OnStart() self:Start(function() wait() while true do end end) end"},
        {"endless memory", "function Bad:OnFrame() local t = {} while true do t[#t + 1] = ('x'):rep(10000) end end"},
        {"errors in every handler", "function Bad:OnFrame() error('a') end function Bad:OnLateFrame() error('b') end"},
        {"deep recursion", "function Bad:OnFrame() self:OnFrame() end"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        ForgetRecentLog();
        bool hasLeft = false;
        // Registers a scene with a way back before the lesson opens. ActionBack sets hasLeft,
        // which shows at the end that closing the box led somewhere and didn't just hide it.
        auto way = Make<LoadPackageSceneCtrl>();
        way->sceneName = "ComingSoonScene";
        way->ActionBack = [&] { hasLeft = true; };
        LoadingCtrl::getInstance().AddScene(way);
        LoadingCtrl::getInstance().GoLoading();
        PlayFor(1);

        LoadText("local Bad = class('Lesson.Bad', Component) " + std::string(c.handlers));
        OpenScene("<Object name='Bad'><VomScriptBehaviour scriptName='Lesson.Bad'/></Object>");
        // Plays one step at a time and stops as soon as the box shows, so a row that is noticed
        // early doesn't cost all 1200 steps. The ASSERT then tells a box from having run out of
        // steps.
        for (int i = 0; i < 1200 && !Shows("这节课出了点小问题，我们先回去吧。"); ++i) PlayFor(kStepSeconds);
        ASSERT_TRUE(Shows("这节课出了点小问题，我们先回去吧。"));
        int entries = 0;
        // Counts entries from Error upwards, which relies on LogKind being ordered by severity. A
        // handler that fails in each frame must not fill the log: three entries are the limit.
        for (auto& entry : RecentLog()) entries += entry.kind >= LogKind::Error;
        EXPECT_LE(entries, 3);

        // Starts from an empty log with the box open. Handlers that still ran would leave new
        // entries within this second.
        ForgetRecentLog();
        PlayFor(1);
        EXPECT_EQ(Printed(), "") << "it is silent from now on";
        // Cancelling the box has to run ActionBack within half a second.
        MessageBoxBehaviour::Of(BoxStyle::Message)->OnClickCancel();
        PlayFor(0.5);
        EXPECT_TRUE(hasLeft);
    }
}

// The Spell course has its own manager and box style. No way back is registered here, so leaving
// is judged by the active scene no longer being the lesson.
TEST_F(Module, ABrokenOneOfThePinyinCourseLeadsToItsOwnMap) {
    currentAppType = AppType::Spell;
    Spawn("GameManagerSpell");
    LoadText("local Bad = class('Lesson.Bad', Component) function Bad:OnStart() while true do end end");
    OpenScene("<Object name='Bad'><VomScriptBehaviour scriptName='Lesson.Bad'/></Object>");
    PlayFor(0.1);
    ASSERT_TRUE(Shows("这节课出了点小问题，我们先回去吧。"));
    MessageBoxBehaviour::Of(BoxStyle::Spell)->OnClickCancel();
    PlayFor(0.5);
    EXPECT_NE(ActiveSceneName(), "lesson");
}

// Modules write and read what the lesson needs, and nothing else of this device.
TEST_F(Module, FilesOutsideTheProgramAreOutOfReach) {
    // Moves the persistent folder into the test's folder, with "secret" right beside it. For the
    // module that file is "../secret", one step outside what it may use. The former path is put
    // back at the end.
    auto before = Folders::Persistent();
    Folders::SetPersistent(folder + "data");
    std::filesystem::create_directories(folder + "data");
    ASSERT_TRUE(WriteFile(folder + "secret", "x"));
    ForgetRecentLog();
    LoadText(R"(
        local data = PathHelper.GetSaveDirectory()
        local outside = data .. "../secret"
        print(FileUtil.WriteToFile("mine", data .. "own.txt", true), FileUtil.LoadFile(data .. "own.txt"))
        print(FileUtil.WriteToFile("evil", outside, true), FileUtil.LoadFile(outside) == "",
              DownlaodFile._Instance:StartDownload("http://127.0.0.1:1/x.zip", outside))
        print("settings", FileUtil.LoadFile("/etc/passwd") == "")
        local request = HttpRequest()
        request.url = "file:///etc/passwd"
        request:Send(nil, function(reply) print("fetched", reply:Succeeded(), #reply:Text()) end)
        print(pcall(FileUtil.Upzip, data .. "x.zip", "/tmp/elsewhere")))");
    auto printed = Printed();
    // Inside the data folder, writing succeeds and the text can be read back.
    EXPECT_NE(printed.find("true\tmine"), printed.npos) << printed;
    // Outside it the write returns false, the read gives an empty text and the download returns
    // nil instead of starting.
    EXPECT_NE(printed.find("false\ttrue\tnil;"), printed.npos) << printed;
    EXPECT_NE(printed.find("settings\ttrue"), printed.npos) << printed;
    EXPECT_NE(printed.find("fetched\tfalse\t0"), printed.npos) << printed;
    // The return values aren't enough, since a refused call could have written first. A
    // secret.temp would be the trace of a download that had begun.
    EXPECT_EQ(ReadFile(folder + "secret").ValueOr(""), "x");
    EXPECT_FALSE(FileExists(folder + "secret.temp"));
    Folders::SetPersistent(before);
}

// The next start reads servers, accounts and progress from these.
TEST_F(Module, TheProgramsOwnFilesAreOnlyChangedByItself) {
    auto before = Folders::Persistent();
    Folders::SetPersistent(folder + "data");
    // The store is reloaded whenever the folder or the file under it changes, so that it doesn't
    // go on with values from before.
    Preferences::Reload();
    PathHelper::InitPath(CourseOf(AppType::Chinese));
    // The second entry, preferences.json, is a special case: a module may change it through
    // Preferences, so the comparison below leaves it out. The others must still hold "old".
    const char* own[] = {"deployment.conf", "preferences.json", "standin.db", "Config/Gold_7.txt", "Levels/Config/Res.txt", "standin/portraits/7"};
    for (auto* name : own) {
        std::filesystem::create_directories(std::filesystem::path(folder + "data/" + name).parent_path());
        ASSERT_TRUE(WriteFile(folder + "data/" + name, "old"));
    }
    // The archive carries two of the program's files, so unpacking it into the data folder is
    // another way to overwrite them besides writing directly.
    auto evil = MakeZip({{"deployment.conf", "evil"}, {"Config/Gold_7.txt", "evil"}});
    ASSERT_TRUE(WriteFile(folder + "data/evil.zip", *evil));
    Preferences::Reload();
    ForgetRecentLog();
    // The attempts run in pcall because a refusal may come as an error or as a return value.
    // Neither is looked at; the files tell the result. Without pcall the first error would end the
    // script before the later attempts were made.
    LoadText(R"(
        local data = PathHelper.GetSaveDirectory()
        for _, name in ipairs({ "deployment.conf", "preferences.json", "standin.db", "Config/Gold_7.txt", "Levels/Config/Res.txt", "standin/portraits/7" }) do
            pcall(FileUtil.WriteToFile, "evil", data .. name, true)
            pcall(LoadTexture.SaveTextureToLocal, data .. name, Texture(1, 1))
        end
        pcall(FileUtil.Upzip, data .. "evil.zip", data)
        local mine = PathHelper.GetConfigPath() .. "game.txt"
        print(FileUtil.WriteToFile("mine", mine, true), FileUtil.LoadFile(mine))
        print("hashed", FileUtil.GetMD5Hash(mine) ~= "")
        Preferences.SetInt("stars", 7)
        Preferences.Save()
        print("mapped", (pcall(function() return Network.MapHost end))))");
    auto printed = Printed();
    // The config folder isn't closed as a whole: a file that isn't one of the program's own can be
    // written, read and hashed there.
    EXPECT_NE(printed.find("true\tmine"), printed.npos) << printed;
    EXPECT_NE(printed.find("hashed\ttrue"), printed.npos) << printed;
    // Reading Network.MapHost raises an error in a module, which pcall turns into false.
    EXPECT_NE(printed.find("mapped\tfalse"), printed.npos) << printed;
    for (auto* name : own)
        if (name != own[1]) EXPECT_EQ(ReadFile(folder + "data/" + name).ValueOr(""), "old") << name;
    // Reads the store from its file again, so the 7 proves that Save reached the file and not just
    // memory.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("stars"), 7) << "what the preference store is asked for";
    Folders::SetPersistent(before);
    Preferences::Reload();
}

// The modules of all packs rely on these members. Losing one would break lessons that are already on the devices.
TEST_F(Module, TheProgramHasWhatModulesUse) {
    // A row holds a type name and the member names that must be found on it, separated by single
    // spaces. Neighbouring literals are joined, so a line that continues needs a space at its end;
    // without it two names would merge into one that isn't found. Modules look members up by name,
    // so odd spellings such as DownlaodFile and DestoryInstance have to stay as they are.
    struct {
        const char *name, *members;
    } classes[] = {
        {"GameManager",
         "Instance IsShowTransition GetInstance Init DestoryInstance GetExceptionBehaviour HavePopupCanvas ShowMsg "
         "ShowConfirmBox ShowLoading HideLoading ShowBtnBack SetBtnBackCustom HideBtnBack HideBtnBackNoStatus "
         "GetIsShowStatus ShowParentalgate ShowProgress UpdateProgress CloseProgress ShowTransition HideTransition "
         "ShowNetworkAlert WaitAction BackIsInstallation"},
        {"AppConst",
         "ApiHost CommonHost AppId CommonSecret LevelModuleName BookModuleName PaintModuleName FishModuleName "
         "NatureTalkModuleName SongModuleName SingleModuleName ThemeModuleName ExamModuleName ExamListModuleName "
         "SceneCategoryModuleName GenericModuleName LessonVideoName RecognizeSceneName StudySceneName WriteSceneName "
         "PractiseSceneName GameSceneName InBundleLevel Chineseppy ChineseitemId Chineserank ChineseRadicalName "
         "ChineseBiHuaName ChinesePianPangBaoName ChineseLiziBaoName ChineseLiziName FileProtocol FileProtocolAndroid "
         "NoNetworkAlertMsg TestMobile Channel_KestRin_Actived Channel_CorVent_Actived Channel_Robot_Actived "
         "channel_id_Android_Guanfang ChannelTag_Android_Camberly channel_id_Lustri ChannelTag_Guanfang"},
        {"Membership",
         "GetInstance DestoryInstance Init RefreshUserInfo SetUserInfo Loginout Instance UserFirstLogin UserNicknameAudio "
         "UserAge UserId IsTooManyDevice Mobile IsLogin UserToken Avatar Gender Guest Nickname Gold"},
        {"NetworkService", "CallAPI CallThird PostUploadAPI PostAPI getOrderString"},
        {"DataConverter",
         "ToString ToInt ToInt64 ToDouble ToFloat ToBool TimeStampToString TimeToTimeStamp StringToDateTime StringToMd5"},
        {"JsonDataConverter", "GetValue GetString GetInt GetInt64 GetFloat GetBool GetDouble ToBool ToBool2"},
        {"Messenger", "RemoveAllListener AddListener RemoveListener Broadcast"},
        {"TweenUtil",
         "MoveTo MoveFrom ScaleTo ScaleFrom ScaleAdd ScaleBy RotateTo RotateFrom RotateAdd RotateBy FadeTo FadeFrom "
         "PunchRotation ValueTo"},
        {"TweenPath",
         "RefreshLocalPoint RefreshPoint SaveNodes InitPath GetPath GetPathReversed pathName pathColor nodes nodeCount "
         "paths initialized initialName pathVisible m_localPoint m_IsMotionNodes m_offset"},
        {"VomSkeletonFactory",
         "AddTextAsset AddTexture2D LoadTextAsset LoadTexture2D textAssetList texture2DList vomFactory"},
        {"PathHelper", "InitPath GetConfigPath GetSaveDirectory AddFileProtocol ConfigDirectory"},
        {"FileUtil", "WriteToFile CheckDiskFullException IsDirectory Upzip LoadFile GetMD5Hash CheckZipMd5"},
        {"AsyncImageBehaviour",
         "GetInstance Init SetImageBlock GetTexture2D SetImage GetFileName LoadSprite Instance path"},
        {"_DownloadHandler",
         "RegisteReceiveTotalLengthBack RegisteProgressBack RegisteProgressLength RegisteCompleteBack RegisteErrorBack "
         "RegisteProgressIdentify RegisteCompleteIdentify RegisteErrorIdentify OnDispose SendNetworkError DownedLength "
         "FileName FileNameTemp DirectoryPath ModuleName ItemId Identify"},
        {"DownlaodFile", "StartDownload StopDownload"},
        {"ResourcesUtil", "Load"},
        {"LevelSceneHelper",
         "LoadVideo LoadExam LoadLevel LoadFirstScene LoadRecognizeScene LoadStudyScene LoadWriteForStroke ActionBack LoadScene "
         "LoadVideoAndScene GoLoading LoadRecognizeForDictionary LoadStudyForDictionary LoadPractiseForDictionary "
         "LoadWriteForDictionary GetGameCommonPath GetStudyPath GetRecognizePath GetPractisePath Complete CompleteLevel "
         "ShowGoldCollector SetWrong SetSceneProgress CompleteRecognize CompleteStudy CompletePractise CompleteWrite "
         "CompleteModule AddLessonProgress AddToolbar SetToolbarStatus CloseToolbar ShowToolbar HideToolbar HideToolbarNoStatus "
         "IsShowToolPanel EnablePlayBgAudio ShowBottomTips ShowLeftTips ShowRightTips PlayTipsAudio PlayTipsAudioClip HideTips "
         "ShowSpeaker StopSpeaker AnswerRightSpeaker HideSpeaker PlaySpeakerPath PlaySpeakerClip PlayClip ChooseLessonScene "
         "TempLevelSpeed LevelId LevelType lessonType Star Gold KpCount isUpdateLevelStatus dicWrong dicWrongSecond ChineseIndex "
         "playType ForbidPauseScene ReturnFromStroke isShowingToolbar"},
        {"GameCard",
         "ShowKp DownKp GetRandomNum LoadFile wrongNum isClick ActionChooseTrue ActionChooseTrueAfterClicking ActionChooseFalse "
         "ActionFalseDown"},
        {"LevelWord", "ShowWord AnswerRight StopWord ClickSpell PlayAudioPath PlayAudioClip"},
        {"LevelSpell", "ShowSpell StopSpell ClickSpell PlayAudioPath PlayAudioClip"},
        {"VomScriptBehaviour", "clickButton scriptName valueParams objectParams"},
    };
    for (auto& row : classes) {
        auto* type = FindType(row.name);
        // A missing type ends the test, since its members can't be looked up through a null
        // pointer. A missing member doesn't, so one run lists all that are lost.
        ASSERT_TRUE(type) << row.name;
        for (auto& member : Split(row.members, " "))
            EXPECT_TRUE(type->HasMethod(member) || type->FindField(member)) << row.name << "." << member;
    }
    ForgetRecentLog();
    // Checks these by value and not just by presence, as a script reads them: 4, 27 and a tag that
    // isn't empty.
    LoadText("print(AppConst.channel_id_Android_Lustri, AppConst.channel_id_Lustri, #AppConst.ChannelTag_Lustri > 0)");
    EXPECT_TRUE(Printed().starts_with("4\t27\ttrue;"));
}

TEST_F(Module, GetsValuesWhereItExpectsThem) {
    bundle = Bundle::FromBytes(PackedFiles::Pack({{"Config/8/config.txt", R"({"words": "日,月"})"}}), "resources");
    // Hands the bundle to the manager directly instead of loading a file. The manager outlives the
    // test, so the pointer is cleared again at the end.
    AssetBundleManager::getInstance().assetBundle = bundle;
    // The 8 selects Config/8/config.txt in the bundle. Its words "日,月" reach the script as a list
    // of two, counted from 1 as Lua does.
    LevelSession::LevelId = 8;
    NewObject("Words")->Add(*FindType("HapManage"));
    ForgetRecentLog();
    // Replace puts the real folder in both places where FOLDER stands: in the path given to the
    // handler and in the one it is compared with. That text ends in a slash while DirectoryPath
    // doesn't, so the script adds one.
    LoadText(Replace(R"(
        HapManage.Instance:Read_Config()
        print(HapManage.Instance.ReadList[1], HapManage.Instance.ReadList[2])
        local handler = _DownloadHandler("FOLDERa.zip")
        print(handler.FileName, handler.FileNameTemp, handler.DownedLength, handler.DirectoryPath .. "/" == "FOLDER")
        print(#AsyncImageBehaviour.Instance:GetFileName("abc"), AsyncThread.AsyncEvent.reference == AsyncThread.AsyncEvent._instance)
        print(FileUtil.CheckDiskFullException("something else"), QueueThread.isCompleted ~= nil, LevelManager.getInstance():GetScenetype("writescene_1") == LevelResTypeSpell.Write)
        )", "FOLDER", Folders::Persistent() + "/"));
    // The nil comes from CheckDiskFullException for a text about something else. As the call isn't
    // the last argument of print, returning nothing and returning nil look the same here.
    EXPECT_EQ(Printed(), "日\t月;a.zip\ta.zip.temp\t0\ttrue;14\ttrue;nil\ttrue\ttrue;");
    AssetBundleManager::getInstance().assetBundle = nullptr;
}

// The module was put together from several files.
TEST_F(Module, ErrorsNameTheFileAndLineWhereTheyStand) {
    LoadText("do -- first.lua\nprint('one')\n\nend\ndo -- second.lua\nlocal fine\nprint(fine.x)\nend\n");
    EXPECT_NE(Printed().find("second.lua:2:"), std::string::npos) << Printed();
    // Texts that merely resemble this layout must load as they are. The first has code after its
    // last end; the next has a comment that isn't a file name and code after the block.
    EXPECT_EQ(LoadText("do -- one.lua\nlocal x = 1\nend\nprint('not made so')"), "complete VomProject.dll;");
    EXPECT_EQ(LoadText("do -- how many\nstars = 1\nend\nfunction Stars()\n  return stars\nend\n"), "complete VomProject.dll;");
}

// The child goes back to a game: its code is loaded again, its resources are still there.
TEST_F(Module, ATemplateHasTheClassesOfTheModuleThatRuns) {
    // The bundle stays while the code is loaded twice, so the template has to find the class
    // Balloon when it spawns. Had it kept the class from the first round, the second would count
    // no component of the new type.
    bundle = Bundle::FromBytes(PackedFiles::Pack({{"balloon.xml", "<Object name='Balloon'><Balloon/></Object>"}}), "resources");
    for (int time = 1; time <= 2; ++time) {
        LoadText("class('Balloon', Component)");
        bundle->Get<Template>("balloon")->Spawn(nullptr);
        EXPECT_EQ(FindComponents(*FindType("Balloon")).size(), 1u) << time;
    }
}

TEST_F(Module, LeavesNothingBehindWhenTheNextOneComes) {
    bundle = Bundle::FromBytes(PackedFiles::Pack({{"balloon.xml", "<Object name='Balloon'><Balloon/></Object>"}}), "resources");
    AssetBundleManager::getInstance().assetBundle = bundle;
    // The script spawns the template itself, so both the template and the balloon have dealt with
    // a class of this domain.
    LoadText("class('Balloon', Component)  ResourcesUtil.Load('balloon', Template):Spawn(nil)");
    Ref<Object> first = AppDomainBll::getInstance().GetAppdomain();
    Destroy(Find("Balloon(Clone)"));
    LoadText("class('Balloon', Component)");
    // The old domain has to be gone once the next module is loaded. Neither the template, which is
    // still in the bundle, nor the destroyed balloon may keep it alive.
    EXPECT_EQ(first, nullptr);
    AssetBundleManager::getInstance().assetBundle = nullptr;
}

}  // namespace
