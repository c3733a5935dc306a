/** Runs one action with the first hold and the other with the last release. */
export class HoldCounter {
  private count = 0;

  constructor(
    private readonly onHold: () => void,
    private readonly onRelease: () => void,
    startsHeld = false,
  ) {
    this.count = startsHeld ? 1 : 0;
  }
  get isHolded() {
    return this.count > 0;
  }
  get isReleased() {
    return !this.isHolded;
  }
  hold() {
    if (++this.count === 1) this.onHold();
  }
  release() {
    if (this.count > 0 && --this.count === 0) this.onRelease();
  }
}

/** Hands out the items of a panel, the one that has been free the longest first. */
export class RandomFeatureHolderPool<Item extends { changeFeature(feature: undefined): void }> {
  private readonly free: Item[];

  constructor(private readonly holders: readonly Item[]) {
    this.free = [...holders];
  }
  tryTake(): Item | undefined {
    return this.free.shift();
  }
  release(item: Item | undefined) {
    if (!item || this.free.length >= this.holders.length) return;
    this.free.push(item);
    item.changeFeature(undefined);
  }
}
