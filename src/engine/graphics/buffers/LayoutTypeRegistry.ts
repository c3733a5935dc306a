import type { SlotDescription } from './SlotDescription';

type Slots = readonly SlotDescription[];

/** Compares lists of slots. */
export class VezavDescriptionComparer {
  equals(a: Slots, b: Slots) {
    return a.length === b.length && a.every((slot, index) => slot.equals(b[index]!));
  }

  getHashCode(slots: Slots) {
    let hash = 0;
    for (const { stride, step, elements } of slots) {
      hash ^= stride ^ step;
      for (const { offset, format, usage } of elements) hash ^= offset ^ format ^ usage;
    }
    return hash;
  }
}

/** Numbers vertex layouts, so that a program finds its input layout in an array. */
export class LayoutTypeRegistry {
  static readonly DEFAULT = new LayoutTypeRegistry(new VezavDescriptionComparer());

  lastFreeId = 0;
  /** Different layouts can have one hash. */
  private readonly byHash = new Map<number, { slots: Slots; id: number }[]>();

  constructor(private readonly comparer: VezavDescriptionComparer) {}

  registerType(slots: Slots) {
    const hash = this.comparer.getHashCode(slots);
    const candidates = this.byHash.get(hash) ?? [];
    const known = candidates.find((candidate) => this.comparer.equals(candidate.slots, slots));
    if (known) return known.id;
    this.byHash.set(hash, [...candidates, { slots, id: this.lastFreeId }]);
    return this.lastFreeId++;
  }
}
