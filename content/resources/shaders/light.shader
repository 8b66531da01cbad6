{"name": "Look/Light", "queue": 2700, "blend": "add", "depthWrite": false, "properties": {}}
---
// Pools of light. Squaring the alpha turns the straight ramp between two vertices into a glow without a rim.
vec4 shade() { return vec4(color.rgb, 2.4 * color.a * color.a); }
