interface Equatable {
  equals?(other: unknown): boolean;
}

/** By the value's own `equals` where it has one, otherwise by identity. */
export function areEqual<T>(one: T, other: T): boolean {
  if (one === other) return true;
  return one !== undefined && other !== undefined && ((one as Equatable).equals?.(other) ?? false);
}
