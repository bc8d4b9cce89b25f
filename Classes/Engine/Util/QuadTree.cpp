/*
 * Sorts items by position into nested quarters of an area, so that a search can skip whole
 * quarters. Items and parts point at each other: a part lists its items, and an item knows the
 * part that lists it, which lets it move or leave without a search from the root. Inserting splits
 * full leaves, while removing and moving may join four of them again.
 */
#include "Util/QuadTree.h"

#include <algorithm>
#include <cmath>

#include "Util/utilsMath.h"

namespace vorlane {

// --- item

QuadTreeItem::~QuadTreeItem() {
    if (_node) _node->removeItem(this);
}

void QuadTreeItem::setQuadPosition(const CCPoint& position) {
    if (position == _position) return;
    _position = position;
    if (_node) _node->moveItem(this);
}

// --- a part of the area

QuadTreeNode::QuadTreeNode(const CCRect& rect, QuadTreeNode* parent, int maxItems, int maxDepth)
    : _rect(rect), _parent(parent), _maxItems(maxItems), _maxDepth(maxDepth), _depth(parent ? parent->_depth + 1 : 0) {}

// The item must not be in a list already: its old part is overwritten here, not told.
void QuadTreeNode::_addItem(QuadTreeItem* item) {
    _items.push_back(item);
    item->_node = this;
}

void QuadTreeNode::_drop(QuadTreeItem* item) {
    for (auto* list : {&_items, &_outside}) list->erase(std::remove(list->begin(), list->end(), item), list->end());
    item->_node = nullptr;
}

bool QuadTreeNode::insert(QuadTreeItem* item) {
    if (!_rect.containsPoint(item->_position)) return false;
    // With _maxItems 4 the fifth item splits the leaf. At _maxDepth a leaf takes any number, which
    // ends the splitting when many items share one place.
    if (_isLeaf() && (static_cast<int>(_items.size()) < _maxItems || _depth >= _maxDepth)) {
        _addItem(item);
        return true;
    }
    if (_isLeaf()) _split();
    // Stops at the first quarter that accepts the item, so it is listed once even on a shared
    // edge.
    return std::any_of(_children.begin(), _children.end(), [item](const auto& child) { return child->insert(item); });
}

void QuadTreeNode::_split() {
    const CCSize half = _rect.size / 2;
    const CCPoint& o = _rect.origin;
    const CCPoint corners[] = {{o.x + half.width, o.y + half.height}, {o.x, o.y + half.height}, o, {o.x + half.width, o.y}};
    for (std::size_t i = 0; i < 4; ++i) _children[i] = std::make_unique<QuadTreeNode>(CCRect(corners[i], half), this, _maxItems, _maxDepth);
    // The list is emptied first and the children exist by now, so insert() passes each item down
    // instead of adding it here again.
    for (QuadTreeItem* item : std::exchange(_items, {})) insert(item);
}

void QuadTreeNode::removeItem(QuadTreeItem* item) {
    _drop(item);
    // May delete this part, so nothing may follow.
    if (_parent) _parent->_mergeIfPossible();
}

// Goes up to the first part that holds the new place.
void QuadTreeNode::moveItem(QuadTreeItem* item) {
    // Dropping first frees a place, so a move within a full leaf does not split it.
    _drop(item);
    QuadTreeNode* part = this;
    while (part->_parent && !part->_rect.containsPoint(item->_position)) part = part->_parent;
    if (!part->insert(item)) {
        // Still belongs to the tree, but query() does not return it until a later move brings it
        // back.
        part->_outside.push_back(item);
        item->_node = part;
    }
    if (_parent) _parent->_mergeIfPossible();  // last, since it may end this part
}

void QuadTreeNode::_mergeIfPossible() {
    std::size_t count = 0;
    for (const auto& child : _children) {
        if (!child || !child->_isLeaf()) return;
        count += child->_items.size();
    }
    if (count > static_cast<std::size_t>(_maxItems)) return;
    for (auto& child : _children) {
        // Points the item at this part before its old one is deleted.
        for (QuadTreeItem* item : child->_items) _addItem(item);
        child.reset();
    }
}

void QuadTreeNode::query(const CCPoint& point, float radius, std::vector<QuadTreeItem*>& found) const {
    if (!utils::circleIntersectsRect(_rect, point, radius)) return;
    found.insert(found.end(), _items.begin(), _items.end());
    if (_isLeaf()) return;
    for (const auto& child : _children) child->query(point, radius, found);
}

// Items may outlive the tree. With _node null their destructors and moves no longer reach for
// deleted parts.
void QuadTreeNode::forgetItems() {
    for (const auto* list : {&_items, &_outside}) {
        for (QuadTreeItem* item : *list) item->_node = nullptr;
    }
    if (_isLeaf()) return;
    for (const auto& child : _children) child->forgetItems();
}

// --- the tree

QuadTree::QuadTree(const CCRect& area, int maxItems, int maxDepth) : _root(area, nullptr, maxItems, maxDepth) {}
QuadTree::~QuadTree() { _root.forgetItems(); }

bool QuadTree::insert(QuadTreeItem* item) { return _root.insert(item); }

void QuadTree::remove(QuadTreeItem* item) {
    if (item->_node) item->_node->removeItem(item);
}

std::vector<QuadTreeItem*> QuadTree::queryRadius(const CCPoint& point, float radius) const {
    std::vector<QuadTreeItem*> found;
    // The fraction is cut off: 10.9 searches with 10.
    _root.query(point, std::trunc(radius), found);
    return found;
}

}  // namespace vorlane
