import type { SoundPlayer } from '#engine/audio/SoundPlayer';
import type { ActionActivator } from '#engine/scene/actions/ActionActivator';
import type { IconIndex } from '../../reels/data/cells';
import { ActiveDimmedAnimationPair } from '../../reels/data/featureConfigs';
import type { ColoringLine } from '../lines/ColoringLine';

/** What is shown together: lines, and the icons that play meanwhile. */
export class AnimationLinesDataItem {
  constructor(
    readonly linesBatch: ColoringLine[] = [],
    readonly iconsBatch: IconIndex[] = [],
  ) {}
}

/** The items of a win, in the order of their turns. */
export class AnimationLinesData {
  private readonly items: AnimationLinesDataItem[];

  constructor(items: Iterable<AnimationLinesDataItem> = []) {
    this.items = [...items];
  }

  get count() {
    return this.items.length;
  }

  getItem(index: number): AnimationLinesDataItem | undefined {
    return this.items[index];
  }

  setItem(index: number, item: AnimationLinesDataItem) {
    this.items[index] = item;
  }

  add(item: AnimationLinesDataItem) {
    this.items.push(item);
  }

  insert(index: number, item: AnimationLinesDataItem) {
    this.items.splice(index, 0, item);
  }

  indexOf(item: AnimationLinesDataItem) {
    return this.items.indexOf(item);
  }

  removeAt(index: number) {
    this.items.splice(index, 1);
  }

  clear() {
    this.items.length = 0;
  }

  [Symbol.iterator]() {
    return this.items.values();
  }
}

export class AnimationScaleDataItem {
  constructor(readonly iconsBatch: IconIndex[] = []) {}
}

/** What one icon effect plays. */
export class IconEffectEntry {
  readonly icon = new ActiveDimmedAnimationPair();
  readonly effect = new ActiveDimmedAnimationPair();
  sound: SoundPlayer | undefined;
  actionActivator: ActionActivator | undefined;
}
