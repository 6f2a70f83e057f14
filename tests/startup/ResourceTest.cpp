/*
 * Checks how the files of the app are compared with the list on the server, fetched, mended and
 * used, and how an installer and a signed script are handled. The fixture keeps a copy of the real
 * package's list and changes single entries of it, so a test states just what differs. What the
 * server offers has to be in place before Begin(), since the list is read during the start. The
 * results are read from the folder of downloads and from the number of requests the server has
 * seen.
 */
#include <openssl/evp.h>
#include <openssl/pem.h>

#include <filesystem>

#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "tests/startup/StartUpTest.h"

using backend::Trouble;

namespace {

class ResourceTest : public StartUpTest {
 protected:
  // The list starts as that of the real package, so without changes there is nothing to fetch. The
  // folder of downloads is asked for after the base has set up the app.
  void SetUp() override {
    StartUpTest::SetUp();
    list = JsonData::Parse(Files::Read(real + "Bundle.txt").value_or(""));
    downloads = GlobalVariableUtils::AssetBundleFolderPath();
  }
  // The server has this bundle, too, or another one of that name.
  void Serve(const std::string& name, const std::map<std::string, std::string>& entries) {
    // The bundle is packed first and read back, because its hash and length in the list must be
    // those of the finished file.
    Pack(served + name, entries);
    const std::string bytes = Files::Read(served + name).value_or("");
    List(name, MiscUtils::GetMd5Hash(bytes), static_cast<int64_t>(bytes.size()));
  }
  // Replaces the entry of that name or adds one, and writes the list at once. The bundle itself is
  // not looked at, so a test can list a wrong hash, a wrong length or a name that has no file.
  void List(const std::string& name, const std::string& md5, int64_t length) {
    JsonData files = JsonData::NewArray();
    for (const JsonData& file : list["files"])
      if (file["file"].Text() != name) files.Add(file);
    JsonData file = JsonData::NewObject();
    file.Set("file", name).Set("md5", md5).Set("fileLength", std::to_string(length));
    list.Set("files", files.Add(file));
    list.Set("version", "1.0.7");
    Files::Write(served + "Bundle.txt", list.ToJson());
  }
  // A package like the real one, whose files can be replaced.
  void LinkPackage(const std::string& to) const {
    namespace fs = std::filesystem;
    // Links instead of copies, and what is already there stays. A test has to delete a link before
    // it writes to that name; writing through the link would change the real package.
    for (const auto& entry : fs::recursive_directory_iterator(real)) {
      const fs::path there = to + entry.path().string().substr(real.size());
      if (entry.is_directory())
        fs::create_directories(there);
      else if (!fs::exists(there))
        fs::create_symlink(entry.path(), there);
    }
  }
  // Counts requests and not successes, so an answer that arrived damaged is counted, too.
  int Fetched(const std::string& name) const {
    return Asked("/storage/ryka/client_source/Android/1.0.0/Official/" + name);
  }

  JsonData list;
  std::string downloads;
};

TEST_F(ResourceTest, WhatHasChangedIsFetchedAndUsedAtOnce) {
  const std::string page = "uiresources/page/loginpage";
  Serve(page, {{"loginpage.xml", "<Page><Group name='fromServer'/></Page>"}});
  Serve("extra/kept", {{"kept.txt", "here already"}});
  Serve("extra/new", {{"new.txt", std::string(3 << 20, 'x')}});
  // The same bytes as on the server, so this one must not be asked for again. The next has the
  // right name but old contents and must be replaced.
  Files::Write(downloads + "extra/kept", Files::Read(served + "extra/kept").value_or(""));
  Files::Write(downloads + "extra/new", "an older one");
  Files::Write(downloads + "uiresources/page/startpage", "what came with the app is newer");
  Files::Write(downloads + "gone/with/all", "no longer listed");
  // Names that would lead out of the folder.
  Files::Write(folder + "/mine", "mine");
  // These have a made-up hash, so they would have to be fetched if their names were accepted. The
  // file outside must keep its text, and the start must not fail because of them.
  for (const char* name :
       {"../../mine", "/mine", "extra/../../../mine", "extra\\..\\mine", "", "."})
    List(name, "0123456789abcdef0123456789abcdef", 4);

  // The first answer for the page is spoilt, so it is asked for a second time. That is why 2
  // requests are expected further down.
  server->Misbehave({Trouble::Damaged, page});
  Begin();
  ASSERT_EQ(Next(), "UpdateVersionNode");
  EXPECT_EQ(Next(0), "UpdateVersionNode");
  // Next() waits only while the start page is in front, so the node of the update needs a loop of
  // its own: 500 frames of 0.02 seconds are 10 seconds.
  for (int i = 0; i < 500 && Seen() != "LoginPage"; ++i) Stage::Frame(kFrame);
  ASSERT_EQ(Seen(), "LoginPage");
  // The group exists only in the page on the server, so the login was built from the bundle
  // fetched in this same start.
  EXPECT_TRUE(Shown(Stage::Pages(), "fromServer"));
  EXPECT_EQ(Fetched(page), 2);
  EXPECT_EQ(Fetched("extra/kept"), 0);
  EXPECT_EQ(Files::Read(downloads + "extra/new"), Files::Read(served + "extra/new"));
  EXPECT_FALSE(Files::Exists(downloads + "uiresources/page/startpage"));
  // The folders go with the last file in them.
  EXPECT_FALSE(Files::Exists(downloads + "gone"));
  EXPECT_EQ(Files::Read(folder + "/mine"), "mine");
  EXPECT_EQ(MiscUtils::GetVersionName(), "1.0.7");

  // The next start finds all in place.
  Restart();
  Begin();
  EXPECT_EQ(Next(), "LoginPage");
  EXPECT_EQ(Fetched(page), 2);
}

TEST_F(ResourceTest, ABundleThatNeverArrivesWholeLeadsToARetry) {
  Serve("extra/new", {{"new.txt", "new"}});
  // Zero times means without end here: the bundle is cut short until Behave() is called.
  server->Misbehave({.what = Trouble::Cut, .at = "extra/new", .times = 0});
  Begin();
  ASSERT_EQ(Next(), "UpdateVersionNode");
  for (int i = 0; i < 5000 && Seen() != "100100024"; ++i) Stage::Frame(kFrame);
  ASSERT_EQ(Seen(), "100100024");
  // What arrived in part must not lie under the final name, where a later start would find it.
  EXPECT_FALSE(Files::Exists(downloads + "extra/new"));
  server->Behave();
  Tap("btnSure");
  Pass(3);
  EXPECT_EQ(Seen(), "LoginPage");
  EXPECT_EQ(inits, 1);
}

TEST_F(ResourceTest, OnMobileDataPeopleAreAskedFirst) {
  device->isOnMobileData = true;
  Serve("extra/new", {{"new.txt", std::string(2 << 20, 'x')}});
  // Replaces the entry made by Serve(), whose length is that of the packed file. Now it is 2 <<
  // 20, or 2097152 bytes, which the question shows as "2.00 MB". As the size is part of the text,
  // Seen() finds no id for it and returns the text itself.
  List("extra/new", "", 2 << 20);
  Begin();
  Next();
  EXPECT_NE(Seen().find("2.00 MB"), std::string::npos) << Seen();
  Tap("btnCancel");
  EXPECT_EQ(quits, 1);
  EXPECT_EQ(Fetched("extra/new"), 0);
}

TEST_F(ResourceTest, ADamagedPackageIsMendedWithinTheStart) {
  LinkPackage(served);
  LinkPackage(packaged);
  Settings::Set("packagedFolder", folder + "/packaged");
  // One that shows only after the check, and all that the way to a whole copy would lead over.
  const std::vector<std::string> cases[] = {
      {"uiresources/page/loginpage"},
      {"style", "uiresources/page/startpage", "font/regular", "prefab/tips/alerttip",
       "uiresources/node/updateversionnode"}};
  for (const auto& damaged : cases) {
    SCOPED_TRACE(damaged[0]);
    for (const std::string& name : damaged) {
      // The link goes first, so that the damage stays in this folder and doesn't reach the real
      // package.
      Files::Delete(packaged + name);
      Files::Write(packaged + name, "damaged " + name);
    }
    // The first attempt fails, and nobody can tap an alert that can't be shown.
    server->Misbehave({.what = Trouble::Error, .at = "Bundle.txt", .times = 2, .code = 404});
    Begin();
    for (int i = 0; i < 500 && Seen() != "LoginPage"; ++i) {
      // The alert may itself need one of the damaged bundles. It is tapped as soon as there is
      // one, and otherwise the frames go on.
      if (TipManager::GetCurrentShowTip()) Tap("btnSure");
      Stage::Frame(kFrame);
    }
    EXPECT_EQ(Seen(), "LoginPage");
    EXPECT_EQ(inits, 1);
    inits = 0;
    Restart();
    // The next start leaves the whole copies where they are.
    Begin();
    EXPECT_EQ(Next(), "LoginPage");
    // The number is still 1 after the second start: fetched once to mend the package, then found
    // whole among the downloads.
    for (const std::string& name : damaged) EXPECT_EQ(Fetched(name), 1) << name;
    inits = 0;
    Restart();
  }
}

TEST_F(ResourceTest, AnInstallerIsCheckedBeforeItReplacesTheApp) {
  device->installsUpdates = true;
  device->trustsInstaller = false;
  // A version left by an earlier download of resources. It must survive the refused installer and
  // give way to 1.0.0 only when an installer is accepted.
  Preferences::SetText(ConstantUtils::VersionKey, "1.0.3");
  Files::Write(folder + "/backend/storage/ryka/apk/1.1.0/tessel_official.apk", "installer");
  server->SetUpdate({{"1.1.0", "35.5", true, ""}});
  server->Misbehave({.what = Trouble::Late, .at = ".apk", .seconds = 1});
  Begin();
  ASSERT_EQ(Next(), "100100030");
  Tap("btnSure");
  // The installer is held back for a second, so nothing has arrived yet. The total is the "35.5"
  // of the update, written with two digits.
  EXPECT_EQ(Shown(Stage::Pages(), "progressNumTxt")->Get<Text>()->GetText(), "0.00MB/35.50MB");
  Pass(2);
  const std::string file = GlobalVariableUtils::APKFolderPath() + "tessel_official.apk";
  EXPECT_EQ(Seen(), "100100032");
  // The refused file is deleted, so the next tap has to fetch it anew instead of offering the same
  // one.
  EXPECT_FALSE(Files::Exists(file));
  EXPECT_EQ(MiscUtils::GetVersionName(), "1.0.3");
  device->trustsInstaller = true;
  Tap("btnSure");
  Pass(1);
  EXPECT_EQ(device->installed, std::vector<std::string>{file});
  EXPECT_EQ(MiscUtils::GetVersionName(), "1.0.0");
  // Who turns back in the system's installer is not stuck.
  Tap("btnSure");
  EXPECT_EQ(device->installed.size(), 2u);
  Tap("btnCancel");
  EXPECT_EQ(Next(), "100100030");

  // The new version clears up, but for what can be resumed.
  server->SetUpdate({});
  // A download that was broken off. It stays for later, while the finished installer beside it is
  // removed.
  Files::Write(GlobalVariableUtils::APKFolderPath() + "tessel_other.temp", "half");
  Restart();
  Begin();
  EXPECT_EQ(Next(), "LoginPage");
  EXPECT_EQ(Files::List(GlobalVariableUtils::APKFolderPath()),
            std::vector<std::string>{"tessel_other.temp"});
}

TEST_F(ResourceTest, AScriptRunsOnlyWithTheSignatureOfThisApp) {
  LinkPackage(packaged);
  // With a key of our own.
  Files::Delete(packaged + "hotfix.pub");
  Settings::Set("packagedFolder", folder + "/packaged");
  EVP_PKEY* key = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
  BIO* pem = BIO_new(BIO_s_mem());
  PEM_write_bio_PUBKEY(pem, key);
  char* text = nullptr;
  // The text belongs to the BIO and has no end mark, so it is copied with its length before the
  // BIO is freed.
  const auto length = static_cast<size_t>(BIO_get_mem_data(pem, &text));
  Files::Write(packaged + "hotfix.pub", std::string(text, length));
  const std::string script = "x = 1";
  // An Ed25519 signature has 64 bytes. No digest is named below, because the method does its own
  // hashing.
  std::string signature(64, '\0');
  size_t size = signature.size();
  EVP_MD_CTX* context = EVP_MD_CTX_new();
  EVP_DigestSignInit(context, nullptr, nullptr, nullptr, key);
  EVP_DigestSign(context, reinterpret_cast<unsigned char*>(signature.data()), &size,
                 reinterpret_cast<const unsigned char*>(script.data()), script.size());
  EVP_MD_CTX_free(context);
  BIO_free(pem);
  EVP_PKEY_free(key);

  // Both rounds use the signature made for "x = 1". In the second the script says "x = 2", so it
  // must not be loaded, yet the app still reaches the login.
  for (const bool isChanged : {false, true}) {
    Serve("commonresources/hotfix", {{"hotfix.lua", isChanged ? "x = 2" : script}});
    Serve("commonresources/hotfixsign", {{"hotfixsign.sig", signature}});
    Begin();
    Pass(4);
    EXPECT_EQ(Seen(), "LoginPage");
    EXPECT_EQ(Hotfix::IsLoaded(), !isChanged);
    // Otherwise the script of the first round would still count as loaded in the second.
    Hotfix::Unload();
    Restart();
  }
}

}  // namespace
