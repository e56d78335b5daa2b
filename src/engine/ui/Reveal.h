#pragma once

namespace engine {

class Node;
class ScrollView;

// Scrolls no further than needed until a part of the view's content is in sight, with some room around it.
void Reveal(ScrollView& scroll, const Node& part, float room = 0);

}  // namespace engine
