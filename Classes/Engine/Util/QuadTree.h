#pragma once

#include <array>
#include <memory>
#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "vorlane.h"

namespace vorlane {

class QuadTreeNode;

// Mix-in of what a quad tree holds.
class QuadTreeItem {
public:
    virtual ~QuadTreeItem();
    void setQuadPosition(const CCPoint& position);  // moves it within its tree

private:
    friend class QuadTreeNode;
    friend class QuadTree;

    CCPoint _position;
    QuadTreeNode* _node = nullptr;  // null outside any tree
};

// A part of the area: a leaf with items, or four parts of its own.
class QuadTreeNode {
public:
    QuadTreeNode(const CCRect& rect, QuadTreeNode* parent, int maxItems, int maxDepth);

    bool insert(QuadTreeItem* item);
    void removeItem(QuadTreeItem* item);
    void moveItem(QuadTreeItem* item);  // to where its new position belongs
    void query(const CCPoint& point, float radius, std::vector<QuadTreeItem*>& found) const;
    void forgetItems();

private:
    bool _isLeaf() const { return !_children[0]; }
    void _addItem(QuadTreeItem* item);
    void _drop(QuadTreeItem* item);
    void _split();
    void _mergeIfPossible();

    const CCRect _rect;
    QuadTreeNode* const _parent;
    const int _maxItems, _maxDepth, _depth;
    std::vector<QuadTreeItem*> _items;
    std::vector<QuadTreeItem*> _outside;  // of the root: what has left the area, and may come back
    std::array<std::unique_ptr<QuadTreeNode>, 4> _children;
};

// Finds items near a point quickly. Parts of the area are divided when they are full and joined when they empty. Holds no item.
class QuadTree {
public:
    QuadTree(const CCRect& area, int maxItems, int maxDepth);
    ~QuadTree();

    bool insert(QuadTreeItem* item);  // false outside the area
    void remove(QuadTreeItem* item);
    // The items of every part that the circle touches; they may lie a little outside it.
    std::vector<QuadTreeItem*> queryRadius(const CCPoint& point, float radius) const;

private:
    QuadTreeNode _root;
};

}  // namespace vorlane
