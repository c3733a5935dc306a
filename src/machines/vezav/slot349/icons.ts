import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { CashIconsValueComponent } from '../../framework/components/cash/CashIconsValueComponent';
import { workerOn } from '../../framework/components/workers/workerOn';
import { IResponseProvider, IStartGameResponseProvider } from '../../framework/core/answers/IResponseProvider';
import type { PaytableEntry } from '../../framework/core/answers/StartGameResponse';
import { MachineEnvironment } from '../../framework/core/MachineEnvironment';
import { reelsOf } from '../../framework/reels/actions/startActions';
import { RandomIconsComponent } from '../../framework/reels/components/RandomIconsComponent';
import { ReelCellPosition } from '../../framework/reels/data/cells';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { ReelEngineHelper } from '../../framework/reels/modes/multiEngine';
import { GameFeatureManager } from '../../framework/screen/bets/GameFeatureManager';
import { IFooterWinCalculatorController } from '../../framework/screen/footer/footerFacets';
import { iconAtPosition } from '../../framework/wins/presentation/winCells';
import { IRespinsCashSlotConfig } from './Slot349Config';

const pricedIconOf = ({ icons }: IRespinsCashSlotConfig, iconId: number) =>
  iconId <= icons.lastIconId ? iconId : (icons.cashIconsMapping.get(iconId) ?? iconId);

export class Slot349CashIconsValueComponent extends CashIconsValueComponent {
  constructor(private readonly config = inject(IRespinsCashSlotConfig)) {
    super(config.icons.cashIcons);
  }
  override getIconPrice(iconId: number) {
    return super.getIconPrice(pricedIconOf(this.config, iconId));
  }
}

/** What a cash icon pays at the chosen bet, in coins. */
export class Slot349IconPriceCalculator {
  private readonly startGameResponseProvider = inject(IStartGameResponseProvider);
  private readonly betManager = inject(GameFeatureManager);
  private paytable: readonly PaytableEntry[] | undefined;

  getIconPrice(iconId: number) {
    this.paytable ??= this.startGameResponseProvider.response.paytable ?? [];
    return ((this.paytable.find(({ id }) => id === iconId)?.prizes[0] ?? 0) * this.betManager.featureValue) / 100;
  }
}

/** Adds the cash icons to the win box, one after another. */
export class Slot349CashCollector {
  private readonly responses = inject(IResponseProvider);
  private readonly engines = inject(ReelEngineHelper);
  private readonly prices = inject(Slot349IconPriceCalculator);
  private readonly config = inject(IRespinsCashSlotConfig);
  private readonly winBox = inject(IFooterWinCalculatorController);

  async collectAsync(token: CancellationToken) {
    const { viewReels, stickyIndexes } = this.responses.current;
    for (const position of stickyIndexes) {
      const { reel, line, drawableIndex } = iconAtPosition(viewReels, position);
      const engine = this.engines.getEngine(reel, line);
      engine?.startAnimation(engine.getStopedEntity(reel, line), 'transition');
      await this.winBox.addAmountAsync(this.prices.getIconPrice(pricedIconOf(this.config, drawableIndex)), 350, token);
    }
  }
}

export class Slot349FakeReelsIconRandomizer extends RandomIconsComponent {
  private readonly regularIcons = inject(IRespinsCashSlotConfig).icons.regularIcons;

  override getIconsRandomFunc(_engineIndex: number) {
    return () => this.regularIcons[this.random.next(this.regularIcons.length)]!;
  }
}

export class Slot349EmptyPositionsProvider {
  private readonly responseProvider = inject(IResponseProvider);
  private readonly emptyIconId = inject(IRespinsCashSlotConfig).icons.emptyIconId;

  getEmptyPosition() {
    return this.responseProvider.current.viewReels
      .slice(0, 5)
      .flatMap((icons, reel) =>
        icons.flatMap((icon, line) => (icon === this.emptyIconId ? [new ReelCellPosition(reel, line)] : [])),
      );
  }
}

/** Refills the cells above the regular reels, which are the first to come into sight at the next start. */
export class Slot349TopTapesReplacer {
  private readonly environment = inject(MachineEnvironment);
  private readonly drawIcon = inject(Slot349FakeReelsIconRandomizer).getIconsRandomFunc(0);

  replaceTopTapes() {
    const { reelEngine } = this.environment;
    for (const reel of reelsOf(reelEngine))
      StickyWildEntityManager.forceSetIconId(reelEngine, reel, -1, this.drawIcon());
  }
}
export { Slot349TopTapesReplacer as ITopTapesReplacer };
export class Slot349TopTapesWorker extends workerOn(Slot349TopTapesReplacer, (tapes) => tapes.replaceTopTapes()) {}
