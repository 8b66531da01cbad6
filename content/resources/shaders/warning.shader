{"name": "Look/Warning", "queue": 2800, "blend": "alpha", "depthWrite": false,
 "properties": {"_Color": "#FF3B5CFF", "_TintColor": [0.5, 0.5, 0.5, 0.5], "_Angle": 360, "_Square": 0, "_Fill": 0.6}}
---
// Where a blow will land: a sector of _Angle degrees around +v that fills outwards, or with _Square a lane that fills
// along v.
vec4 shade() {
  vec2 point = uv0 * 2.0 - 1.0;
  float reach = length(point);
  float toEdge = 1.0 - reach;
  if (_Angle < 360.0) toEdge = min(toEdge, (radians(_Angle) * 0.5 - abs(atan(point.x, point.y))) * reach);
  if (_Square > 0.5) {
    reach = uv0.y;
    toEdge = 1.0 - max(abs(point.x), abs(point.y));
  }
  float line = 1.0 - smoothstep(0.022, 0.032, toEdge);
  float filled = step(reach, _Fill) * (0.16 + 0.3 * smoothstep(_Fill - 0.25, _Fill, reach));
  float veil = 0.22 + filled + 0.3 * (1.0 - smoothstep(0.0, 0.2, toEdge));
  return 2.0 * _TintColor * vec4(_Color.rgb + line * 0.3, smoothstep(0.0, 0.008, toEdge) * max(line, veil));
}
