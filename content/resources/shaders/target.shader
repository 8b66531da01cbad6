{"name": "Look/Target", "queue": 2810, "blend": "alpha", "depthWrite": false,
 "properties": {"_TintColor": [0.5, 0.5, 0.5, 0.5], "_Hole": 0.9, "_Arcs": 3, "_Gap": 0.2}}
---
// One ring of the marker under the hero's target: _Arcs crescents with the share _Gap between them. In their middle
// they reach inwards to the radius _Hole, and they shine along their outer edge.
vec4 shade() {
  vec2 point = uv0 * 2.0 - 1.0;
  float reach = length(point);
  float along = abs(fract(atan(point.x, point.y) / radians(360.0) * _Arcs) - 0.5) * 2.0;
  float width = (1.0 - _Hole) * sqrt(max((along - _Gap) / (1.0 - _Gap), 0.0));
  float band = smoothstep(0.0, 0.02, reach + width - 1.0) * (1.0 - smoothstep(0.98, 1.0, reach));
  vec4 tint = min(2.0 * _TintColor, 1.0);
  return vec4(mix(tint.rgb, vec3(1.0, 0.95, 0.85), 0.45 * smoothstep(0.93, 0.97, reach)), tint.a * band);
}
