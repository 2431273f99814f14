// Cups in a row on a shelf, one in focus.
const vec3 eye = vec3(-1.5, 0.75, 2.7), target = vec3(-0.28, 0.2, 0.0);
const float lens = 3.2, aperture = 0.075;
const vec3 keyDirection = normalize(vec3(-0.75, 0.55, 0.75)), keyColor = vec3(3.0, 2.3, 1.55);
const float keySize = 0.001;
const vec2 windowAt = vec2(4.2, 3.0), windowSize = vec2(2.1, 1.4);

const float[6] shape = float[6](0.15, 0.21, 0.225, 0.225, 0.23, 0.24);
float row(vec3 p) { return clamp(floor(p.x / 0.62 + 0.5), -2.0, 4.0); }
vec3 inRow(vec3 p) { return p - vec3(row(p) * 0.62, 0, 0.04 * sin(row(p) * 5.0)); }
float cup(vec3 p) {
  p = inRow(p);
  float turn = 0.7 + 0.5 * sin(p.x);
  vec3 side = vec3(p.x * 0.75 + p.z * 0.66, p.y - 0.24, p.z * 0.75 - p.x * 0.66);
  return min(turned(p, 0.46, shape, 0.017), max(handle(side - vec3(0.25, 0, 0), vec2(0.11, 0.14), 0.02) * 0.6, 0.22 - length(p.xz)));
}
float distanceTo(vec3 p) {
  float room = min(p.y, p.z + 0.55);
  return min(room, p.y > 0.7 ? p.y - 0.55 : cup(p));
}
Material materialAt(vec3 p, vec3 n) {
  if (p.y < 0.002) return wood(p.xz * 1.4 + 0.2);
  if (p.z < -0.54) return plaster(p.xy * 1.5);
  float which = mod(row(p), 3.0);
  vec3 coat = which < 0.5 ? vec3(0.09, 0.19, 0.22) : which < 1.5 ? vec3(0.78, 0.71, 0.6) : vec3(0.3, 0.34, 0.2);
  return glazed(inRow(p), n, vec3(0.42, 0.2, 0.11), coat, 0.12 + 0.05 * sin(row(p) * 3.0));
}
vec3 ambient(vec3 d) { return mix(vec3(0.2, 0.17, 0.16), vec3(0.6, 0.66, 0.75), smoothstep(-0.2, 1.0, -d.x)); }
