#pragma once
#include <array>
#include <span>
#include <vector>

#include "ui/Node.h"

// Opens, finds and closes panels by type or by name:
//
//   NodeManager::OpenNode<SettingNode>();
//   if (auto* node = NodeManager::OpenFloatNode("UserRestReminderNode")) …
//
// A panel whose type another room owns is opened by name. Null where there is no such template. One
// that wants arguments has a static method for it, which its class exposes:
//
//   NodeManager::Open("UserRestReminderNode", minutes);                // its `OpenNode`
//   NodeManager::Open("GameReadyNode.OpenGameReadyNode", mode, type);  // one of another name
class NodeManager {
  RECORD(NodeManager)

  static constexpr const char* DefaultNodeDirectoryPath = "UIResources/Node";
  static std::vector<Ref<Node>> nodeHistory;
  static Ref<Node> currentNode;

  template <class T>
  static T* OpenNode(bool isAutoPlayEnter = true, bool isCloseLastNode = false,
                     bool isAddToRecord = true,
                     std::string_view directoryPath = DefaultNodeDirectoryPath) {
    return dynamic_cast<T*>(OpenNodeAc(T::typeInfo.name, directoryPath, isAutoPlayEnter,
                                       isCloseLastNode, isAddToRecord));
  }
  static Node* OpenNode(std::string_view nodePath,
                        std::string_view directoryPath = DefaultNodeDirectoryPath,
                        bool isAutoPlayEnter = true, bool isCloseLastNode = false,
                        bool isAddToRecord = true);
  // Over the current panel: closes nothing and is not recorded.
  template <class T>
  static T* OpenFloatNode(std::string_view directoryPath = DefaultNodeDirectoryPath) {
    return OpenNode<T>(true, false, false, directoryPath);
  }
  static Node* OpenFloatNode(std::string_view nodePath,
                             std::string_view directoryPath = DefaultNodeDirectoryPath);
  static Node* OpenNodeAc(std::string_view nodePath, std::string_view directoryPath,
                          bool isAutoPlayEnter, bool isCloseLastNode, bool isAddToRecord);
  static Node* CreateNode(std::string_view nodePath, std::string_view directoryPath);
  static void CloseLastNodeAndRefreshData(bool isCloseLastNode, Node* currentNode, Node* lastNode,
                                          bool isAddToRecord);

  template <class T>
  static T* GetNode() {
    return dynamic_cast<T*>(GetNode(T::typeInfo.name));
  }
  // All arguments of the method, none of them left out; `nullptr` for an absent record.
  template <class... A>
  static void Open(std::string_view opener, const A&... arguments) {
    CallOpener(opener, std::array<engine::Value, sizeof...(A)>{engine::Value(arguments)...});
  }
  static void CallOpener(std::string_view opener, std::span<const engine::Value> arguments);

  // A panel that is closing is found no more.
  static Node* GetNode(std::string_view nodeName);
  // The topmost one. What runs above all pages, such as a banner, counts only when it is alone.
  static Node* GetLastNode(bool includeInactive = true, bool includeClosing = false);
  // Whether it can be seen and no panel lies over the one that it is in.
  static bool IsInFront(const SceneObject& object);
  template <class T>
  static void CloseNode(bool isActiveClose = true) {
    CloseNode(T::typeInfo.name, isActiveClose);
  }
  static void CloseNode(std::string_view nodeName, bool isActiveClose = true);
  static void RefreshHistory(Node* node);
  static void ClearNodeHistory();
  // Moves it above all pages, so that it stays when the page changes.
  static void DontDestroyAtChangePage(Node* node);

 private:
  static Node* GetReplaceable();
};
