// Pots in the kiln, at full heat.
const vec3 eye = vec3(0.0, 0.75, 4.4), target = vec3(0.0, 0.62, 0.0);
const float lens = 2.9, aperture = 0.03;
const vec3 keyDirection = vec3(0, 1, 0), keyColor = vec3(0);
const float keySize = 0.001;
const vec2 windowAt = vec2(0), windowSize = vec2(0);

const float[6] tallShape = float[6](0.16, 0.27, 0.28, 0.18, 0.09, 0.13);
const float[6] bowlShape = float[6](0.13, 0.24, 0.3, 0.33, 0.35, 0.36);
const float[6] jarShape = float[6](0.18, 0.27, 0.3, 0.29, 0.22, 0.2);
float pots(vec3 p) {
  float d = turned(p - vec3(-0.55, 0, 0.1), 0.98, tallShape, 0.02);
  d = min(d, turned(p - vec3(0.06, 0, 0.32), 0.3, bowlShape, 0.018));
  d = min(d, turned(p - vec3(0.06, 0.12, 0.32), 0.3, bowlShape, 0.018));
  return min(d, turned(p - vec3(0.62, 0, 0.0), 0.62, jarShape, 0.02));
}
/** The mouth of the kiln: an arch through a wall of bricks, and a chamber behind it. */
float arch(vec2 p) { return p.y < 0.55 ? abs(p.x) - 1.08 : length(p - vec2(0, 0.55)) - 1.08; }
float distanceTo(vec3 p) {
  float front = max(abs(p.z - 1.2) - 0.2, -arch(p.xy));
  float chamber = min(1.9 - length(p.xy - vec2(0, 0.3)), p.z + 1.4);
  float d = min(p.y, min(front, p.z < 1.2 ? chamber : 9.0));
  return min(d, length(p - vec3(0, 0.45, 0.1)) > 1.35 ? length(p - vec3(0, 0.45, 0.1)) - 1.2 : pots(p));
}
vec3 heat(float t) { return mix(vec3(1.6, 0.22, 0.02), vec3(5.5, 2.4, 0.55), t); }
Material materialAt(vec3 p, vec3 n) {
  if (pots(p) < 0.003) return Material(vec3(0.55, 0.3, 0.18), 0.4, heat(0.1) * 0.03);
  vec2 wall = abs(n.z) > 0.7 ? p.xy : vec2(p.z, atan(p.x, p.y - 0.3) * 1.9);
  float row = floor(wall.y / 0.13);
  vec2 brick = vec2(fract(wall.x / 0.3 + 0.5 * mod(row, 2.0)), fract(wall.y / 0.13));
  float joint = min(smoothstep(0.0, 0.05, min(brick.x, 1.0 - brick.x)), smoothstep(0.0, 0.1, min(brick.y, 1.0 - brick.y)));
  vec3 color = mix(vec3(0.16, 0.14, 0.13), vec3(0.36, 0.17, 0.1) * (0.6 + 0.6 * hash(vec2(floor(wall.x / 0.3 + 0.5 * mod(row, 2.0)), row))), joint);
  if (p.y < 0.002) return Material(vec3(0.3, 0.2, 0.15), 0.1, p.z < 0.95 ? heat(0.1) * 0.08 : vec3(0));
  return Material(color, 0.05, p.z < 0.95 ? heat(clouds(vec2(wall.x * 2.0, wall.y * 2.0)) * smoothstep(0.5, -1.3, p.z)) * (0.12 + 0.14 * joint) : vec3(0));
}
vec3 ambient(vec3 d) { return vec3(0.05, 0.065, 0.1); }
