import { inject } from '#core/di/inject';
import { RandomUtils } from '#engine/RandomUtils';
import * as kit from '../../kit';
import {
  type IMultiplierIcons,
  Slot262IconsConfig,
  Slot262MultipliersConfig,
  Slot262SmartFakeReelsConfig,
} from './Slot262Config';

/** Beyond the last reel that the bet opens, multiplier icons spin past in their inactive form. */
export class MultiplierIconEnumerator extends kit.SmartFakeReelsIconEnumerator {
  constructor(
    { reelCount, lineCount }: Pick<kit.ISlotParams, 'reelCount' | 'lineCount'>,
    private readonly multipliers: IMultiplierIcons,
    smartFakeReelsConfig: kit.ISmartFakeReelsConfig,
    private readonly bets: () => { readonly betManager: Pick<kit.IFeatureBetManager, 'featureBetId'> },
  ) {
    super(reelCount, lineCount, smartFakeReelsConfig);
  }

  get lastAllowedReel() {
    return this.bets().betManager.featureBetId;
  }

  override getNext(reel: number, line: number) {
    const icon = super.getNext(reel, line);
    if (reel <= this.lastAllowedReel) return icon;
    const place = this.multipliers.regularActiveMultiplierIcons.indexOf(icon);
    return this.multipliers.regularInactiveMultiplierIcons[place] ?? icon;
  }
}

export class Slot262SlotParams extends kit.StandardSlotParams {
  private readonly multipliers = inject(Slot262MultipliersConfig);
  private readonly fakeReels = inject(Slot262SmartFakeReelsConfig);
  private readonly bets = inject.lazy(kit.IBetManagerProvider);

  override createIconEnumerator() {
    return new MultiplierIconEnumerator(this, this.multipliers, this.fakeReels, this.bets);
  }
}

export class Slot262RandomReelsProvider {
  private readonly icons = inject(Slot262IconsConfig);

  getRandomIcon(engineIndex: number) {
    return RandomUtils.randomElement(engineIndex ? this.icons.respinIconsIds : this.icons.regularIconsIds)!;
  }
}
export class Slot262RandomIconsComponent extends kit.InitialRandomIconsComponent {
  private readonly randomReelsProvider = inject(Slot262RandomReelsProvider);

  protected override getIconsRandomFunc(engineIndex: number) {
    return () => this.randomReelsProvider.getRandomIcon(engineIndex);
  }
}
