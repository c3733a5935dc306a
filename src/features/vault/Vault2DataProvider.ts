import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { IVault2Api, type Vault2InfoResponse } from '#framework/api/vault/Vault2Api';
import { featureArt, whole } from '#framework/assets/FeatureArt';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { SpinResponseEvent } from '#machines/framework/core/messages/slotMessages';
import { PaymentFlow } from '../common/payments/pages/PaymentFlow';
import { PlayerState } from '../common/PlayerState';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { type ShowTurn, UnseenTurn } from '../common/turns/UnseenTurn';
import { Vault2Config, Vault2CurrencyInfo, Vault2State } from './vaultRecords';

class Vault2Settings extends featureArt(
  { key: DynamicAssetKey.Vault2Settings },
  { getConfigAsync: whole('Config_Vault2', Vault2Config) },
) {}

/** Holds the player's vault, and follows its balance through the answers to spins. */
export class Vault2DataProvider {
  readonly balanceUpdated = new Signal<[balance: number, delta: number]>();
  private readonly api = inject(IVault2Api);
  private readonly rewardsReader = inject(IRewardsReader);
  private readonly settings = new Vault2Settings();
  private readonly pages = new PaymentFlow(Vault2CurrencyInfo);
  private readonly vault = new PlayerState<Vault2InfoResponse, Vault2State>({
    read: (token) => this.api.getInfoAsync(token),
    build: async (info, token) => new Vault2State(info, await this.settings.getConfigAsync(token)),
  });
  readonly stateChanged = this.vault.changed;
  private readonly openings = new UnseenTurn('Vault2', {
    send: async (id: string) => {
      const { rewards, info } = await this.api.openAsync(id);
      if (info) await this.vault.receiveAsync(info);
      return this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards);
    },
    rewardsOf: (rewards) => rewards,
    title: 'From your vault',
    order: { type: BlockingActionCommandType.Vault2_FinishCollectSubStage },
  });
  private isOpening = false;

  constructor() {
    listens(this, on(SpinResponseEvent, this.onSpin));
  }

  get state() {
    return this.vault.current;
  }

  refreshAsync(token?: CancellationToken) {
    return this.openings.readAsync(() => {
      this.vault.outdate();
      return this.vault.refreshAsync(token);
    });
  }

  getPaymentPageAsync(token?: CancellationToken) {
    return this.pages.getPaymentPageAsync({ page: PaymentPageType.Vault2 }, token);
  }

  /** Breaks a vault that is paid for, and shows its coins. A second call meanwhile does nothing. */
  async openAsync(show: ShowTurn<number>, token: CancellationToken) {
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      const showAsync: ShowTurn<SkuRewards> = (rewards, ...others) => show(rewards.getCoinsAmountExt(), ...others);
      await this.openings.runAsync([], showAsync, token);
    } finally {
      this.isOpening = false;
    }
  }

  private onSpin({ response }: SpinResponseEvent<{ raw?: { vault2Balance?: unknown } }>) {
    const balance = response.raw?.vault2Balance;
    const info = this.state?.info;
    if (!info || typeof balance !== 'number') return;
    const delta = balance - info.balance;
    info.balance = balance;
    info.capReached = balance >= info.cap;
    this.balanceUpdated.emit(balance, delta);
  }
}
