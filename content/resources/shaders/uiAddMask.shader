{"name": "Look/UiAddMask", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false, "stencil": "write"}
---
vec4 shade() { return vec4(0); }
