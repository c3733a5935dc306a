/** Returns a class that passes these settings to `base`, so that a subclass needs no constructor for them. */
export function withSettings<S, T extends object>(
  base: abstract new (settings: S) => T,
  settings: NoInfer<S>,
): abstract new () => T {
  abstract class WithSettings extends (base as abstract new (settings: S) => object) {
    constructor() {
      super(settings);
    }
  }
  return WithSettings as unknown as abstract new () => T;
}
