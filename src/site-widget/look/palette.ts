// The colours of the chat's own parts, by family and brightness.
const families: Readonly<Record<string, string>> = {
  D: '10 162D3D 20 32536A 30 577083 40 7A92A5 50 B6C1CD 55 CBD3DC 60 DFE5EB 70 F0F4F7 80 FFFFFF',
  B: '00 2B81CB 05 308DDD 10 3899EC 20 4EB7F5 25 A1D7FB 27 B3E0FB 30 C1E4FE 40 DAEFFE 50 EAF7FF 60 F4FAFE',
  F: '00 AADBFC',
  P: '00 8E21B1 10 AA4DC8 20 CD68ED 30 E5C9EE 40 EEDBF4 50 FAEEFF 60 FAF7FC',
  O: '00 EA5F0E 10 FB7D33 20 FF9A48',
  R: '00 D6453D 05 D8504C 10 EE5951 20 FF6666 30 FFD7D7 40 FFE1E1 50 FFEBEB 60 FFF5F5',
  G: '00 44823F 05 61AD5A 10 60BC57 20 80C979 30 C9EEBC 40 DEF4D4 50 EDF9E5 60 F2FBEF',
  Y: '00 C68801 05 EDA200 10 FDB10C 20 FAC249 30 FEF0BA 40 FEF4CD 50 FDF7DF 60 FFFCF0',
}
const accents = {
  /** For red letters, and white ones on red. The family of reds is too bright for them. */
  R90: '#B5352E',
  A1: '#3370FB',
  A2: '#7852D2',
  A3: '#17B0E2',
  A4: '#C53E99',
  A5: '#FDB10C',
  A6: '#3D9FA1',
  B1: '#EF73C0',
  B2: '#FF8D41',
  B3: '#ED6779',
  B4: '#125b8f',
  C1: '#4abd81',
  C2: '#2682CD',
  C3: '#68A4D5',
  C4: '#FF8E8C',
}
const veils = Object.fromEntries(['05', '10', '20', '30'].map(part => [`D10-${part}`, `rgba(22,45,61,0.${part})`]))

export const palette: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    Object.entries(families).flatMap(([family, colors]) =>
      [...colors.matchAll(/(\d+) (\w+)/g)].map(([, number, color]) => [`${family}${number}`, `#${color}`]),
    ),
  ),
  ...accents,
  ...veils,
}
