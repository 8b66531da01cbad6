{"name": "Look/DotShadow", "queue": 3000, "blend": "alpha", "depthWrite": false, "properties": {}}
---
// A particle as a soft shadow. Its corners slide along the line of sight onto the floor, which would cut it in half.
vec4 place() {
  const float floorHeight = 0.06;
  vec3 sight = position - eye;
  return toScreen * vec4(eye + sight * (floorHeight - eye.y) / min(sight.y, -0.01), 1.0);
}

vec4 shade() { return vec4(0.1, 0.08, 0.22, color.a * (1.0 - smoothstep(0.2, 0.5, length(uv0 - 0.5)))); }
