import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { IRespinsCashSlotConfig } from './Slot349Config';

const pricedIconOf = ({ icons }: IRespinsCashSlotConfig, iconId: number) =>
  iconId <= icons.lastIconId ? iconId : (icons.cashIconsMapping.get(iconId) ?? iconId);

export class Slot349CashIconsValueComponent extends kit.CashIconsValueComponent {
  constructor(private readonly config = inject(IRespinsCashSlotConfig)) {
    super(config.icons.cashIcons);
  }

  override getIconPrice(iconId: number) {
    return super.getIconPrice(pricedIconOf(this.config, iconId));
  }
}

export class Slot349IconPriceCalculator extends kit.PaytableIconValueProvider {
  getIconPrice(iconId: number) {
    return this.getIconValue(iconId);
  }
}

/** Adds the cash icons to the win box, one after another. */
export class Slot349CashCollector {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly engines = inject(kit.ReelEngineHelper);
  private readonly prices = inject(Slot349IconPriceCalculator);
  private readonly config = inject(IRespinsCashSlotConfig);
  private readonly winBox = inject(kit.IFooterWinCalculatorController);

  async collectAsync(token: CancellationToken) {
    const { viewReels, stickyIndexes } = this.responses.current;
    for (const position of stickyIndexes) {
      const { reel, line, drawableIndex } = kit.iconAtPosition(viewReels, position);
      const engine = this.engines.getEngine(reel, line);
      engine?.startAnimation(engine.getStopedEntity(reel, line), 'transition');
      await this.winBox.addAmountAsync(this.prices.getIconPrice(pricedIconOf(this.config, drawableIndex)), 350, token);
    }
  }
}

/** The reels of the re-spins spin past what stands on their strips, which is coins and empty cells. */
export class Slot349FakeReelsIconRandomizer extends kit.RandomIconsComponent {
  private readonly regularIcons = inject(IRespinsCashSlotConfig).icons.regularIcons;

  override getIconsRandomFunc(engineIndex: number) {
    if (engineIndex > 0) return super.getIconsRandomFunc(engineIndex);
    return () => this.regularIcons[this.random.next(this.regularIcons.length)]!;
  }
}

export class Slot349EmptyPositionsProvider {
  private readonly responseProvider = inject(kit.IResponseProvider);
  private readonly emptyIconId = inject(IRespinsCashSlotConfig).icons.emptyIconId;

  getEmptyPosition() {
    return this.responseProvider.current.viewReels
      .slice(0, 5)
      .flatMap((icons, reel) =>
        icons.flatMap((icon, line) => (icon === this.emptyIconId ? [new kit.ReelCellPosition(reel, line)] : [])),
      );
  }
}

/** Refills the cells above the regular reels, which are the first to come into sight at the next start. */
export class Slot349TopTapesReplacer {
  private readonly environment = inject(kit.MachineEnvironment);
  private readonly drawIcon = inject(Slot349FakeReelsIconRandomizer).getIconsRandomFunc(0);

  replaceTopTapes() {
    const { reelEngine } = this.environment;
    for (const reel of kit.reelsOf(reelEngine)) {
      kit.StickyWildEntityManager.forceSetIconId(reelEngine, reel, -1, this.drawIcon(reel, -1));
    }
  }
}
export class Slot349TopTapesWorker extends kit.workerOn(Slot349TopTapesReplacer, (tapes) => tapes.replaceTopTapes()) {}
