{"name": "Look/Stroke", "queue": 4500, "blend": "alpha", "depthWrite": false, "properties": {"_Color": "#FFC24BFF"}}
---
// A band in one colour with soft sides, over the interface.
vec4 shade() { return vec4(_Color.rgb, _Color.a * (1.0 - smoothstep(0.7, 1.0, abs(uv0.y * 2.0 - 1.0)))); }
