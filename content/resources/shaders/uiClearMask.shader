{"name": "Look/UiClearMask", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false, "stencil": "clear"}
---
vec4 shade() { return vec4(0); }
