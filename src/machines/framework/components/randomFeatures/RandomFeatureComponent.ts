import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { Random } from '#core/Random';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { COMPLETED_TASK, guardAsync } from '#core/tasks/tasks';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { ISlotComponent } from '../../core/components/ISlotComponent';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import {
  ChipsFeatureNameConvention,
  type IRandomFeatureItem,
  RandomFeatureItem,
  RandomFeatureItemHolder,
  RandomFeaturePanelConfig,
  RandomFeatureType,
} from './randomFeatureItems';
import { RandomFeaturePanel } from './RandomFeaturePanel';

/** Moves the panel on after each spin, and drops the item above each trigger icon onto it. */
export class RandomFeatureComponent<Item extends IRandomFeatureItem = IRandomFeatureItem> extends SlotComponentBase {
  protected panel!: RandomFeaturePanel<Item>;
  private readonly random = new Random();
  private shifting: Promise<unknown> = COMPLETED_TASK;

  constructor(
    protected readonly config: RandomFeaturePanelConfig<Item>,
    /** The feature that each trigger icon starts. */
    private readonly iconFeatures: ReadonlyMap<number, Item>,
    private readonly names: ChipsFeatureNameConvention = new ChipsFeatureNameConvention(),
  ) {
    super();
  }

  override initialize() {
    const { gameScene, reelEngine } = this.machineEnvironment;
    this.panel = new RandomFeaturePanel(gameScene, reelEngine, this.config, this.names);
  }

  slotStarted() {
    this.shift(this.config.itemsCount);
  }

  async run(token: CancellationToken) {
    await this.shifting;
    for (const trigger of this.detect(this.currentResponse).slice(0, this.config.maxFeatureTriggerCount)) {
      this.panel.featureQueue.slots[trigger.reel]?.changeFeature(trigger.feature);
      const holder = await this.panel.triggerAsync(trigger, token);
      await trigger.triggerAsync().finally(() => this.panel.holderPool.release(holder));
    }
    this.shift(1);
  }

  /** Finds at most one for each reel, since one item waits above it. */
  protected detect({ viewReels }: SpinResponse): RandomFeatureItemHolder<Item>[] {
    return viewReels.flatMap((icons, reel) => {
      const line = icons.findIndex((icon) => this.iconFeatures.has(icon));
      return line < 0 ? [] : [new RandomFeatureItemHolder(this.iconFeatures.get(icons[line]!)!, reel, line)];
    });
  }

  /** The machine does not wait for it. */
  private shift(count: number) {
    const { features } = this.config;
    const coming = Array.from({ length: count }, () => features[this.random.next(features.length)]!);
    const { token } = this.machineEnvironment.cancellationTokenSource;
    this.shifting = guardAsync(this, 'Could not move the features', () => this.panel.shiftAsync(coming, token));
  }
}

/**
 * Lets a multiplier fall on these icons. The component needs no place in the list, the scene has `chipsPanel`, and the
 * game the rule `randomFeatures`.
 */
export function registerRandomFeatures(builder: ContainerBuilder, ...triggerIcons: readonly number[]) {
  builder
    .register(RandomFeatureComponent, (scope) => {
      const multiplier = scope.create(RandomFeatureItem, RandomFeatureType.MULTIPLIER);
      const config = new RandomFeaturePanelConfig([scope.create(RandomFeatureItem), multiplier]);
      return scope.create(RandomFeatureComponent, config, new Map(triggerIcons.map((icon) => [icon, multiplier])));
    })
    .as(ISlotComponent);
}
