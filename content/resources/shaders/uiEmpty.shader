{"name": "Look/UiEmpty", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false}
---
// Shows nothing; it only holds a place in the drawing order.
vec4 shade() { return vec4(0); }
