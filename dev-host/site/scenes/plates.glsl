// A table laid for one, seen from above.
const vec3 eye = vec3(0.1, 4.4, 1.5), target = vec3(0.1, 0.0, 0.06);
const float lens = 3.1, aperture = 0.03;
const vec3 keyDirection = normalize(vec3(-0.85, 0.6, -0.5)), keyColor = vec3(2.7, 2.15, 1.5);
const float keySize = 0.0012;
const vec2 windowAt = vec2(-2.3, 2.9), windowSize = vec2(1.7, 1.3);

const float[6] plate = float[6](0.6, 0.66, 0.72, 0.78, 0.84, 0.9);
const float[6] bowl = float[6](0.15, 0.3, 0.38, 0.42, 0.44, 0.45);
const float[6] cup = float[6](0.15, 0.2, 0.22, 0.23, 0.235, 0.24);
const vec3 atPlate = vec3(-0.12, 0, 0.1), atCup = vec3(1.05, 0, -0.62), atSalt = vec3(1.22, 0, 0.12);
float large(vec3 p) { return turned(p - atPlate, 0.13, plate, 0.018); }
float middle(vec3 p) { return turned((p - atPlate - vec3(0.02, 0.036, -0.01)) / 0.72, 0.13, plate, 0.022) * 0.72; }
float inner(vec3 p) { return turned(p - atPlate - vec3(0.03, 0.065, 0), 0.24, bowl, 0.016); }
float beaker(vec3 p) { return turned(p - atCup, 0.46, cup, 0.016); }
float salt(vec3 p) { return turned((p - atSalt) / 0.4, 0.24, bowl, 0.03) * 0.4; }
float cloth(vec3 p) { return p.y - 0.012 * clouds(p.xz * 1.3 + 4.0) + 0.006; }
float distanceTo(vec3 p) {
  return p.y > 0.8 ? p.y - 0.65 : min(cloth(p) * 0.9, min(min(large(p), middle(p)), min(inner(p), min(beaker(p), salt(p)))));
}
Material materialAt(vec3 p, vec3 n) {
  vec3 clay = vec3(0.42, 0.2, 0.11);
  if (inner(p) < 0.002) return glazed(p - atPlate, n, clay, vec3(0.07, 0.18, 0.22), 0.1);
  if (middle(p) < 0.002) return Material(vec3(0.44, 0.48, 0.35) * (0.85 + 0.3 * clouds(p.xz * 4.0)), 1.0, vec3(0));
  if (large(p) < 0.002) return Material(vec3(0.78, 0.71, 0.6) * (0.85 + 0.3 * clouds(p.xz * 4.0)), 1.0, vec3(0));
  if (beaker(p) < 0.002) return glazed(p - atCup, n, clay, vec3(0.78, 0.71, 0.6), 0.12);
  if (salt(p) < 0.002) return glazed(p - atSalt, n, clay, vec3(0.55, 0.22, 0.09), 0.02);
  float weave = 0.5 + 0.25 * sin(p.x * 260.0) + 0.25 * sin(p.z * 260.0);
  float stripe = smoothstep(0.012, 0.006, abs(abs(p.x + 1.32) - 0.05));
  return Material(mix(vec3(0.6, 0.55, 0.47), vec3(0.1, 0.2, 0.24), stripe * 0.8) * (0.8 + 0.25 * weave), 0.0, vec3(0));
}
vec3 ambient(vec3 d) { return mix(vec3(0.2, 0.17, 0.16), vec3(0.6, 0.66, 0.75), smoothstep(-0.2, 1.0, -d.x)); }
