import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { InvalidOperationException } from '#core/errors';
import { Random } from '#core/Random';
import type { ISize } from '#engine/graphics/math/Size';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { IConfigReelsPreparer } from '../data/reelStrips';
import { IIconEnumeratorsProvider } from '../enumerators/IIconEnumerator';

/** Gives the strips that are seen while the reels spin. They have no bearing on where the reels stop. */
export interface IFakeReelsProvider {
  getFakeReels(): number[][];
}
export const IFakeReelsProvider = service<IFakeReelsProvider>('IFakeReelsProvider');

export interface IFakeReelsController {
  updateFakeReels(): void;
}
export const IFakeReelsController = service<IFakeReelsController>('IFakeReelsController');

/** Gives every engine strips of its own. A machine without a preparer has a provider that gives rows. */
export class MultiEngineFakeReelsController implements IFakeReelsController {
  private readonly enumerators = inject(IIconEnumeratorsProvider);
  private readonly fakeReelsProvider = inject(IFakeReelsProvider);
  private readonly preparer = inject.optional(IConfigReelsPreparer);

  updateFakeReels() {
    this.setFakeReels(() => this.fakeReelsProvider.getFakeReels());
  }

  protected setFakeReels(getFakeReels: () => number[][]) {
    for (const enumerator of this.enumerators.iconEnumerators) {
      const reels = getFakeReels();
      enumerator.setSpinedReels(this.preparer?.prepareReels(reels) ?? reels);
    }
  }
}

export interface IFakeReelsVariant {
  readonly reelSize: ISize;
  readonly reels: ReelIcons;
}

export class FakeReelsSelector {
  private readonly random = new Random();

  constructor(private readonly fakeReels: readonly IFakeReelsVariant[]) {}

  /** Returns `count` strips in their order, going round from a random one. */
  selectFakeReels({ width, height }: ISize, count: number): ReelIcons {
    const strips = this.fakeReels.find(({ reelSize }) => reelSize.width === width && reelSize.height === height)?.reels;
    if (!strips) throw new InvalidOperationException(`There are no fake reels of the size ${width}x${height}`);
    const start = this.random.next(strips.length);
    return Array.from({ length: count }, (_, index) => strips[(start + index) % strips.length]!);
  }
}
