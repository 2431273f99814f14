// The next evenings at the potter's wheel.
export const dates: readonly (readonly [day: string, what: string, free: number])[] = [
  ['Thu 8 Oct', 'Your first evening', 2],
  ['Thu 15 Oct', 'Your first evening', 5],
  ['Wed 28 Oct', 'Günter’s glazes 2027', 4],
  ['Thu 5 Nov', 'Your first evening', 6],
]
