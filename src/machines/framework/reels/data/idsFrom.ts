/** The ids of icons that follow each other, both ends included. */
export const idsFrom = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);
