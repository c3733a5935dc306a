import { ValueRecord } from '#core/records/ValueRecord';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';

export enum RandomFeatureType {
  EMPTY,
  MULTIPLIER,
}

export interface IRandomFeatureItem {
  featureType: RandomFeatureType;
  triggerAsync(): Promise<unknown>;
}

export class RandomFeatureItem extends SlotComponentBase implements IRandomFeatureItem {
  constructor(public featureType = RandomFeatureType.EMPTY) {
    super();
  }

  async triggerAsync(): Promise<unknown> {
    return 0;
  }
}

/** Lets a component of the machine play the feature, if it can. */
export class ComponentRandomFeatureItem extends RandomFeatureItem {
  constructor(
    featureType: RandomFeatureType,
    private readonly component: object,
  ) {
    super(featureType);
  }

  override async triggerAsync() {
    return await (this.component as Partial<IRandomFeatureItem>).triggerAsync?.();
  }
}

/** A feature that has fallen on a cell. It fires once. */
export class RandomFeatureItemHolder<Item extends IRandomFeatureItem = IRandomFeatureItem> {
  isFeatureTriggered = false;

  constructor(
    public feature: Item,
    public reel = 0,
    public line = 0,
  ) {}

  async triggerAsync() {
    if (this.isFeatureTriggered) return;
    this.isFeatureTriggered = true;
    await this.feature.triggerAsync();
  }
}

export class CellMove extends ValueRecord {
  constructor(
    public source = 0,
    public target = 0,
  ) {
    super();
  }
}

export class RandomFeaturePanelConfig<Item extends IRandomFeatureItem = IRandomFeatureItem> {
  constructor(
    readonly features: readonly Item[],
    readonly itemsCount = 5,
    /** How often an item turns over on its way from cell to cell. */
    readonly spinTurnoverCount = 1,
    readonly maxFeatureTriggerCount = 1,
    readonly singleMoveDuration = 200,
    readonly fallDuration = 500,
    readonly holderPoolSize = 2 * itemsCount,
  ) {}
}

export class ChipsFeatureNameConvention {
  readonly cellNamePattern: string = 'cell_{0}';
  readonly itemNamePattern: string = 'chip_{0}';
  readonly featurePanelName: string = 'chips_panel';
  readonly movingSoundName: string = 'rolling_sound';
  readonly triggeringSoundName: string = 'drop_sound';
  readonly itemTriggerParticlesName: string = 'particle_chips';
  readonly startPointName: string = 'start';
  readonly endPointName: string = 'end';
}

export class BugsFeatureNameConvention extends ChipsFeatureNameConvention {
  override readonly cellNamePattern = 'nest_{0}';
  override readonly itemNamePattern = 'bug_{0}';
  override readonly featurePanelName: string;
  override readonly movingSoundName = 'crawling_sound';
  override readonly triggeringSoundName = 'trigger_sound';
  override readonly itemTriggerParticlesName = 'prize_particle';

  constructor(reelIndex: number) {
    super();
    this.featurePanelName = `reel_${reelIndex}_bugs`;
  }
}
