/** Records that compare by value are asked; everything else compares by identity. */
export function areEqual<T>(one: T, other: T): boolean {
  return one === other || ((one as { equalsUntyped?(other: T): boolean } | undefined)?.equalsUntyped?.(other) ?? false);
}
