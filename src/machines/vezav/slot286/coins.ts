import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { Slot286CashIconsConfig } from './Slot286Config';
import { Slot286StickyIconFactory } from './stickyIcons';
import { Slot286IconSwitcher } from './switchers';

export class Slot286CashIconsValueComponent extends kit.ConfiguredCashIconsValueComponent {
  constructor(cashIconsConfig = inject(Slot286CashIconsConfig)) {
    super(cashIconsConfig, [...cashIconsConfig.enginesMapping.keys()]);
  }
}

/** In free spins the coins and the lines count the total up, so it has no turn of its own. */
export class Slot286FooterDigitComponent extends kit.TotalWinComponent implements kit.ITotalWinAnimator {
  private readonly isFreeSpinsMode = inject(kit.IConditionProvider).getCondition(kit.ConditionConstants.IS_FREE_SPINS);

  override run(token: CancellationToken) {
    if (!this.isFreeSpinsMode.isSatisfied()) return super.run(token);
  }

  override updateTotalWin(amount: number) {
    this.startDigitAnimation(amount);
  }
}

/** Adds up what one free spin pays piece by piece. */
export class TotalWinUpdater {
  private readonly totalWinAnimator = inject(kit.ITotalWinAnimator);
  private readonly responses = inject(kit.IResponseProvider);
  private currentWin = 0;

  updateTotalWin(amount: number) {
    this.currentWin += amount;
    this.totalWinAnimator.updateTotalWin((this.responses.previous?.freeSpinsAmount ?? 0) + this.currentWin);
  }

  resetCurrentWin() {
    this.currentWin = 0;
  }
}

/** Pays the coins of a free spin one after another. */
export class Slot286CoinsCollector {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly prices = inject(Slot286CashIconsValueComponent);
  private readonly bets = inject(kit.GameFeatureManager);
  private readonly totalWin = inject(TotalWinUpdater);
  private readonly stickyIcons = inject(Slot286StickyIconFactory);

  async collectAsync(token: CancellationToken) {
    const { viewReels } = this.responses.current;
    for (const { reel, line } of kit.SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responses.current)) {
      const price = this.prices.getIconPrice(viewReels[reel]![line]!);
      if (!price) continue;
      using coin = await this.stickyIcons.createCoinAsync({ x: reel, y: line }, token);
      this.totalWin.updateTotalWin(Math.round(price * this.bets.totalFeatureValue));
      await coin.animAsync('collect', token);
    }
  }
}
export class Slot286CollectCoinsWorker extends kit.workerOn(Slot286CoinsCollector, (coins, token) =>
  coins.collectAsync(token),
) {}

/** The coins of the former visit have turned wild, on the reels of the free spins as on the others. */
export class Slot286SettledCoinsComponent extends kit.SlotComponentBase {
  override initialize() {
    for (const engine of this.machineEnvironment.reelEngines) kit.settleDynamicIcons(engine, this.currentResponse);
  }
}

export interface ISubstituteIconsCombineProvider {
  /** Resolves when all cells show the icons that count. */
  setSubstituteIconsAsync(token: CancellationToken): Promise<void>;
}
export const ISubstituteIconsCombineProvider = service<ISubstituteIconsCombineProvider>(
  'ISubstituteIconsCombineProvider',
);

export class Slot286SubstituteIconsCombineProvider implements ISubstituteIconsCombineProvider {
  private readonly responses = inject(kit.IResponseProvider);
  private readonly createSwitcher = inject.factory(Slot286IconSwitcher);

  async setSubstituteIconsAsync(token: CancellationToken) {
    const icons = kit.SpinResponseFeatureExtensions.getDynamicIconIndexes(this.responses.current);
    await Promise.all(icons.map((icon) => this.createSwitcher().switchAsync(icon, token)));
  }
}

export class Slot286SubstituteIconsWorker implements kit.IWorker {
  private readonly combineProvider = inject(ISubstituteIconsCombineProvider);
  private readonly footerTotalWinCalculator = inject(TotalWinUpdater);
  private readonly footer = inject(kit.ISpinStopFooter);

  async doWorkAsync(token: CancellationToken) {
    this.footer.toBusySpin();
    await this.combineProvider.setSubstituteIconsAsync(token);
    this.footerTotalWinCalculator.resetCurrentWin();
  }
}
