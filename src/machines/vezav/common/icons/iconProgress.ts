import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { CashIconItem } from '../../../framework/components/cash/CashIconsController';
import { CashIconsValueComponent } from '../../../framework/components/cash/CashIconsValueComponent';
import { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { SpinResponseTools } from '../../../framework/net/features/SpinResponseTools';

// Cash icons on which a pot of the machine is seen, so that they show more when it grows.

export interface ICashIconsProgressConfig {
  /** By icon, the id of the progressive state. */
  readonly cashIconsProgressIds: ReadonlyMap<number, number>;
}
export const ICashIconsProgressConfig = service<ICashIconsProgressConfig>('ICashIconsProgressConfig');

export class IconProgress {
  constructor(
    readonly progressId: number,
    private readonly responseProvider: IResponseProvider,
  ) {}

  /** The coins in the pot. An icon without a progress has none. */
  get prizePool() {
    return (
      SpinResponseTools.tryGetProgressiveState(this.responseProvider.current, this.progressId)?.coinsPrizePool ?? 0
    );
  }
}

export class IconProgressFactory {
  private readonly responseProvider = inject(IResponseProvider);

  create(progressId: number) {
    return new IconProgress(progressId, this.responseProvider);
  }
}

/** Shows its price and what the pot holds. */
export class ProgressCashIconItem extends CashIconItem {
  constructor(
    iconId: number,
    price: number,
    priceTexts: readonly TextRendererNode[],
    pricePrefix: string,
    private readonly progress: IconProgress,
  ) {
    super(iconId, price, priceTexts, pricePrefix);
  }

  override getTotalPrice(value: number) {
    return super.getTotalPrice(value) + this.progress.prizePool;
  }
}

/** Also keeps the amounts in step with the pots, which each answer may change. */
export class ProgressCashIconsValueComponent extends CashIconsValueComponent {
  override subscribe() {
    super.subscribe();
    this.gameStateMachine.makeRequest.exited.add(this.updateIcons, this);
  }
}
