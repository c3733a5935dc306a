import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IVault2Api, type Vault2InfoResponse } from '#framework/api/vault/Vault2Api';
import { featureArt, whole } from '#framework/assets/FeatureArt';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { PaymentPageType } from '#framework/enums/PaymentPageType';
import { SpinResponseEvent } from '#machines/framework/core/messages/slotMessages';
import { PaymentFlow } from '../common/payments/pages/PaymentFlow';
import { PlayerState } from '../common/PlayerState';
import { IRewardsReader } from '../common/rewards/IRewardsReader';
import { UnseenTurn } from '../common/UnseenTurn';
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
  readonly lastOpening = new UnseenTurn('Vault2', async (id) => {
    const { rewards, info } = await this.api.openAsync(id);
    if (info) await this.vault.receiveAsync(info);
    return this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards);
  });
  private isOpening = false;

  constructor() {
    listens(this, on(SpinResponseEvent, this.onSpin));
  }

  get state() {
    return this.vault.current;
  }
  refreshAsync(token?: CancellationToken) {
    this.vault.outdate();
    return this.vault.refreshAsync(token);
  }
  getPaymentPageAsync(token?: CancellationToken) {
    return this.pages.getPaymentPageAsync({ page: PaymentPageType.Vault2 }, token);
  }
  /** Breaks a vault that is paid for, and resolves with its coins. A second call meanwhile gets none. */
  async openAsync(): Promise<number | undefined> {
    if (this.isOpening) return undefined;
    this.isOpening = true;
    try {
      return (await this.lastOpening.playAsync()).getCoinsAmountExt();
    } finally {
      this.isOpening = false;
    }
  }
  /** Tells of a vault that was broken without the player seeing its coins. Read the vault afterwards. */
  async tellOfLastOpeningAsync() {
    const order = { type: BlockingActionCommandType.Vault2_FinishCollectSubStage };
    if (!this.isOpening) await this.lastOpening.tellAsync('From your vault', (rewards) => rewards, order);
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
