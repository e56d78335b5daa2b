#pragma once

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Lets the player scroll a short list whose cells need more room than its node has: a view takes the node's place, and
// the node becomes the view's content. Called again whenever the list has other cells: it keeps its place as far as it
// still reaches, or, with `fromStart`, begins at its start. A node without a layout, or one that takes the size of its
// cells, gets no view; if its template has one, `fromStart` works there, too.
void ScrollIfTooLong(engine::Node* list, bool fromStart = false);
// Scrolls such a list until the whole cell is in view.
void Reveal(engine::Node* cell);

}  // namespace VurHotfixRunTime
