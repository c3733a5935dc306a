interface Equatable {
  equals?(other: unknown): boolean;
}

/** Compares by the value's own `equals` if it has one, and otherwise by identity. */
export function areEqual<T>(one: T, other: T): boolean {
  if (one === other) return true;
  return one !== undefined && other !== undefined && ((one as Equatable).equals?.(other) ?? false);
}
