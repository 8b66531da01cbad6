{"name": "Look/Slash", "queue": 3000, "blend": "alpha", "depthWrite": false,
 "properties": {"_Color": "#2F9BFFFF", "_Angle": 220, "_Fill": 1}}
---
// The trail of a blade: a crescent around +v. _Fill from 0 to 1 draws it from right to left, from 1 to 2 it fades from
// its tail. It is blended, since added light is lost on a light floor.
vec4 shade() {
  vec2 point = uv0 * 2.0 - 1.0;
  float along = (0.5 - atan(point.x, point.y) / radians(_Angle)) / clamp(_Fill, 0.001, 1.0);
  float width = 0.4 * max(sin(3.1416 * pow(clamp(along, 0.0, 1.0), 2.2)), 0.0) + 1e-4;
  float inside = 0.98 - length(point), across = inside / width;
  float tail = max(_Fill - 1.0, 0.0);
  float alpha = smoothstep(0.0, 0.012, inside) * (1.0 - smoothstep(0.55, 1.0, across));
  alpha *= smoothstep(tail, tail + 0.4, along) * step(along, 1.0);
  vec3 inner = mix(mix(_Color.rgb, vec3(0.75, 1.0, 1.0), 0.6), _Color.rgb, smoothstep(0.4, 0.6, across));
  return vec4(mix(vec3(1.0, 0.98, 0.9), inner, smoothstep(0.2, 0.3, across)), alpha);
}
