{"name": "Look/Aim", "queue": 2810, "blend": "alpha", "depthWrite": false,
 "properties": {"_TintColor": [0, 1, 1, 1], "_Size": 0, "_Angle": 360, "_Width": 0, "_Height": 0, "_Veil": 0.25}}
---
// Where an aimed skill will reach: a sector of diameter _Size and _Angle degrees around +x, or a lane that runs _Width
// along +x and is _Height across. The mesh is a square that is large only so that it is not culled too early.
vec2 extent() { return _Width > 0.0 ? vec2(_Width, _Height) : vec2(_Size); }

vec4 place() {
  vec2 ground = sign(vertex.xz) * 0.5 * extent() + vec2(_Width * 0.5, 0.0);
  return project(vec3(ground.x, vertex.y, ground.y));
}

vec4 shade() {
  vec2 point = (uv0 - 0.5) * extent();
  vec2 margin = extent() * 0.5 - abs(point);
  float toEdge = _Width > 0.0 ? min(margin.x, margin.y) : _Size * 0.5 - length(point);  // metres
  if (_Angle < 360.0) toEdge = min(toEdge, (radians(_Angle) * 0.5 - abs(atan(point.y, point.x))) * length(point));
  float line = 1.0 - smoothstep(0.06, 0.09, toEdge);
  float veil = _Veil * (2.0 - smoothstep(0.0, 0.7, toEdge));
  return vec4(mix(_TintColor.rgb * 0.85, vec3(1.0), 0.2 + 0.4 * line), smoothstep(0.0, 0.02, toEdge) * max(line, veil));
}
