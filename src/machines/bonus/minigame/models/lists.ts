export const range = (count: number, first = 0) =>
  Array.from({ length: Math.max(0, count) }, (_, index) => first + index);
export const randomOf = <T>(values: readonly T[]) => values[Math.floor(Math.random() * values.length)]!;
