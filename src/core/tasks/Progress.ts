/** By which long work tells its caller how far it is. */
export class Progress<T = number> {
  constructor(readonly report: (value: T) => void) {}
}
