// A bowl on the wheel, still wet.
const vec3 eye = vec3(0.6, 1.55, 3.6), target = vec3(0.0, 0.32, 0.0);
const float lens = 3.3, aperture = 0.03;
const vec3 keyDirection = normalize(vec3(-0.8, 0.5, -0.45)), keyColor = vec3(3.6, 2.8, 2.0);
const float keySize = 0.002;
const vec2 windowAt = vec2(-1.75, 2.75), windowSize = vec2(1.5, 1.5);

const float[6] shape = float[6](0.26, 0.36, 0.47, 0.55, 0.59, 0.62);
float bowl(vec3 p) {
  float ring = 0.006 * sin(p.y * 95.0 + atan(p.z, p.x));
  return turned(p - vec3(0, 0.07, 0), 0.5, shape, 0.032) + ring * 0.7;
}
float disc(vec3 p) { return length(max(vec2(length(p.xz) - 0.98, abs(p.y - 0.03) - 0.025), 0.0)) - 0.012; }
float slip(vec3 p) { return length(max(vec2(length(p.xz) - 0.36 - 0.05 * clouds(p.xz * 5.0), abs(p.y - 0.07) - 0.004), 0.0)) - 0.012; }
float distanceTo(vec3 p) {
  float room = min(p.y + 0.25, p.z + 2.6);
  return p.y > 0.85 ? min(p.y - 0.7, p.z + 2.6) : min(room, min(disc(p), min(slip(p), bowl(p))));
}
Material materialAt(vec3 p, vec3 n) {
  if (p.y < -0.24) return Material(vec3(0.13, 0.1, 0.085) * (0.6 + 0.8 * clouds(p.xz * 3.0)), 0.3, vec3(0));
  if (p.z < -2.59) return plaster(p.xy);
  if (bowl(p) < 0.003 || slip(p) < 0.003) return Material(vec3(0.36, 0.19, 0.115) * (0.85 + 0.3 * clouds(vec2(atan(p.z, p.x), p.y * 30.0))), 1.0, vec3(0));
  float rings = 0.5 + 0.5 * sin(length(p.xz) * 160.0);
  float smear = smoothstep(0.45, 0.62, clouds(vec2(atan(p.z, p.x) * 1.5, length(p.xz) * 16.0)));
  return Material(mix(vec3(0.3, 0.3, 0.3) * (0.8 + 0.2 * rings), vec3(0.36, 0.2, 0.13), smear), 1.0, vec3(0));
}
vec3 ambient(vec3 d) { return mix(vec3(0.24, 0.2, 0.18), vec3(0.75, 0.8, 0.9), smoothstep(-0.2, 1.0, -d.x)); }
