{"name": "Look/Warning", "queue": 2800, "blend": "alpha", "depthWrite": false,
 "properties": {"_TintColor": [0.5, 0, 0, 0.5], "_Square": 0,
                "_ClipRadius": 0.5, "_ClipAngle": 3.1416, "_SubClipRadius": 0.3,
                "_ClipHeight": 1, "_ClipWidth": 1, "_SubClipHeight": 0.6}}
---
// Where a blow will land. A sector reaches _ClipRadius from the middle of the texture and _ClipAngle (radians) to both
// sides of +v, and is filled up to _SubClipRadius. With _Square it is a lane of _ClipWidth by _ClipHeight, filled along
// v up to _SubClipHeight. Its edge is light and dark, so that it shows on any ground, also to eyes that see no red.
vec4 shade() {
  const vec3 rose = vec3(0.0, 0.2, 0.3);
  vec2 point = (uv0 - 0.5) / max(_ClipRadius, 0.001);
  float reach = length(point);
  float fill = _SubClipRadius / max(_ClipRadius, 0.001);
  float toEdge = 1.0 - reach;
  if (_ClipAngle < 3.06) toEdge = min(toEdge, (_ClipAngle - abs(atan(point.x, point.y))) * reach);
  if (_Square > 0.5) {
    vec2 inside = (0.5 - abs(uv0 - 0.5)) * vec2(_ClipWidth, _ClipHeight) * 3.0;
    reach = uv0.y;
    fill = _SubClipHeight / max(_ClipHeight, 0.001);
    toEdge = min(inside.x, inside.y);
  }
  float line = 1.0 - smoothstep(0.024, 0.032, toEdge);
  float rim = 1.0 - smoothstep(0.05, 0.06, toEdge);
  float filled = step(reach, fill) * (0.16 + 0.3 * smoothstep(fill - 0.25, fill, reach));
  float veil = 0.22 + filled + 0.3 * (1.0 - smoothstep(0.0, 0.2, toEdge));
  vec4 tint = 2.0 * _TintColor;
  vec3 color = mix(rose, vec3(1.0), tint.rgb * vec3(1.0, 0.6, 1.0));
  color = mix(mix(color, vec3(1.0, 0.9, 0.8), rim), 0.3 * color, line);
  return vec4(color, tint.a * smoothstep(0.0, 0.008, toEdge) * max(rim, veil));
}
