/** Lets long work report its progress to its caller. */
export class Progress<T = number> {
  constructor(readonly report: (value: T) => void) {}
}
