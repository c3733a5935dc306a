import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { InvalidOperationException } from '#core/errors';
import { Random } from '#core/Random';
import type { ISize } from '#engine/graphics/math/Size';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import { MachineEnvironment } from '../../core/MachineEnvironment';
import { IConfigReelsPreparer } from '../data/reelStrips';
import { IIconEnumeratorsProvider } from '../enumerators/IIconEnumerator';

/** Gives the strips that are seen while the reels spin. They have no bearing on where the reels stop. */
export interface IFakeReelsProvider {
  /** A machine whose engines have strips of their own gives those of the index. */
  getFakeReels(engineIndex?: number): number[][];
}
export const IFakeReelsProvider = service<IFakeReelsProvider>('IFakeReelsProvider');

export interface IMultiEngineFakeReelsProvider extends IFakeReelsProvider {}
export const IMultiEngineFakeReelsProvider = service<IMultiEngineFakeReelsProvider>('IMultiEngineFakeReelsProvider');

/** Gives each engine the strips of its own configuration. */
export class MultiEngineFakeReelsProvider implements IMultiEngineFakeReelsProvider {
  private readonly environment = inject(MachineEnvironment);

  getFakeReels(engineIndex = 0) {
    return this.getFakeReelsBaseGame(engineIndex);
  }

  getFakeReelsBaseGame(engineIndex: number) {
    const { spinedReels } = this.environment.multiGameConfigs[engineIndex]!.regularSpinConfig;
    return spinedReels.map((strip) => [...strip]);
  }
}

const extraIconDistance = 7;
/** Lets icons of a feature spin past among the others while it runs. */
export abstract class FeatureFakeReelsProvider extends MultiEngineFakeReelsProvider {
  protected abstract readonly featureIcons: readonly number[];

  protected abstract isFeatureOn(): boolean;

  override getFakeReels(engineIndex = 0) {
    const strips = super.getFakeReels(engineIndex);
    if (!this.isFeatureOn()) return strips;
    for (const [reel, strip] of strips.entries()) {
      for (let place = reel; place < strip.length; place += extraIconDistance) {
        strip[place] = this.featureIcons[place % this.featureIcons.length]!;
      }
    }
    return strips;
  }
}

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
    this.setFakeReels((engineIndex) => this.fakeReelsProvider.getFakeReels(engineIndex));
  }

  protected setFakeReels(getFakeReels: (engineIndex: number) => number[][]) {
    for (const [index, enumerator] of this.enumerators.iconEnumerators.entries()) {
      const reels = getFakeReels(index);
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
