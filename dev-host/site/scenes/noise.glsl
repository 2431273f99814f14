// Chance and its patterns, for every scene.
float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

/** Each pixel begins somewhere else, and its passes then fill the gaps between each other: less grain than real chance. */
const float[12] strides = float[12](0.41421, 0.73205, 0.23607, 0.64575, 0.31662, 0.60555, 0.12311, 0.3589, 0.79583, 0.38516, 0.56776, 0.08276);
int drawn = 0;
float random() {
  drawn++;
  return fract(hash(gl_FragCoord.xy * 0.731 + float(drawn) * 17.17) + float(pass) * strides[drawn % 12]);
}
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}
float clouds(vec2 p) {
  float sum = 0.0, part = 0.5;
  for (int i = 0; i < 5; i++) { sum += part * noise(p); p = mat2(1.6, 1.2, -1.2, 1.6) * p; part *= 0.5; }
  return sum;
}
