{"name": "Look/Target", "queue": 2810, "blend": "alpha", "depthWrite": false,
 "properties": {"_TintColor": [0.5, 0.5, 0.5, 0.5], "_Hole": 0.9, "_Arcs": 3, "_Gap": 0.2}}
---
// One ring of the marker under the hero's target: _Arcs arcs with the share _Gap between them, outside the radius _Hole.
vec4 shade() {
  vec2 point = uv0 * 2.0 - 1.0;
  float reach = length(point);
  float along = abs(fract(atan(point.x, point.y) / radians(360.0) * _Arcs) - 0.5) * 2.0;
  float band = smoothstep(_Hole - 0.02, _Hole, reach) * (1.0 - smoothstep(0.98, 1.0, reach));
  return min(2.0 * _TintColor, 1.0) * vec4(1.0, 1.0, 1.0, band * smoothstep(_Gap - 0.03, _Gap, along));
}
