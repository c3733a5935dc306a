import { LobbyStageEarlyRunEvent } from '#app/lobby/lobbyEvents';
import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { messageOf } from '#core/errors';
import { Logger } from '#core/logging/Logger';
import { type CancellationToken, isCanceled } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import { MachineFreeSpinsAssets } from '#framework/api/payments/machineBenefits';
import { BaseGameSkuBenefitInfo } from '#framework/api/rewards/describedRewards';
import { BaseGameSkuData } from '#framework/api/rewards/skuData';
import { featureArt, items, optional } from '#framework/assets/FeatureArt';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { SaleEvent } from '../common/bottomPanel/lobbyBonus';
import { PurchaseSuccesfulEvent } from '../common/payments/pages/PurchaseGoods';
import { PlayerState } from '../common/PlayerState';
import { BaseGameSkuApi } from './BaseGameSkuApi';

export class BaseGameSkuFeatureErrorLogger extends errorsEventStream(GameErrorsEventType.BaseGameSku) {
  logFeatureError(error: unknown) {
    this.logToEventStream(error);
  }
}

export class MachineOfferArt extends featureArt(
  { key: DynamicAssetKey.RewardsCommon },
  { getAssetsAsync: optional(items((id: number) => `Art_MachineOffer_${id}`, MachineFreeSpinsAssets)) },
) {}

/** Describes packages of spins, and knows those that the player has left. */
export class BaseGameSkuProvider {
  private readonly log = new Logger('BaseGameSkuProvider');
  private readonly api = inject(BaseGameSkuApi);
  private readonly art = new MachineOfferArt();
  private readonly errors = new BaseGameSkuFeatureErrorLogger();
  private readonly userState = new PlayerState({ read: (token) => this.api.getUserStateAsync(token) });
  readonly userStateUpdate = this.userState.changed;

  constructor() {
    const outdate = () => this.userState.outdate();
    listens(
      this,
      on(LobbyStageEarlyRunEvent, outdate),
      on(SaleEvent, outdate),
      on(PurchaseSuccesfulEvent, ({ paymentInfo }) => {
        if (paymentInfo.baseGameSkuData || paymentInfo.machineFreeSpinsSkuData) {
          runAndForget(this.clearAndReloadCachedUserState(), this, 'Could not read the bought spins');
        }
      }),
    );
  }

  /** A setting whose asset is not published is not available. */
  async getBenefitAsync({ settingId, baseBet, spinAmount }: BaseGameSkuData, token?: CancellationToken) {
    const asset = await this.art.getAssetsAsync(settingId, token);
    if (!asset) return undefined;
    const { machineLabel, benefitIconUrl, benefitWidgetUrl } = asset;
    const betValue = (await this.api.getBetInfoAsync(settingId, baseBet, token))?.betValue ?? 0;
    return Object.assign(new BaseGameSkuBenefitInfo(), {
      machineLabel,
      benefitIconUrl,
      benefitWidgetUrl,
      betValue,
      spinAmount,
    });
  }

  getUserStateAsync(token?: CancellationToken) {
    return this.userState.getAsync(token);
  }

  async clearAndReloadCachedUserState() {
    this.userState.outdate();
    try {
      await this.getUserStateAsync();
    } catch (error) {
      if (isCanceled(error)) return;
      this.errors.logFeatureError(error);
      this.log.warn(`Error while retrieving user state for base game sku ${messageOf(error)}`);
    }
  }
}

export class BaseGameSkuBenefitFactory {
  private readonly provider = inject(BaseGameSkuProvider);

  async getBenefitAsync(skuData: unknown, token?: CancellationToken) {
    return skuData instanceof BaseGameSkuData ? this.provider.getBenefitAsync(skuData, token) : undefined;
  }
}
