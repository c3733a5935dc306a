import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, whenAll } from '#core/tasks/tasks';
import type { SkuReward } from '#framework/api/rewards/SkuReward';
import { MessageListenerBase, pushes } from '#framework/services/messaging/MessageListenerBase';
import { PlayerState } from '../../common/PlayerState';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';
import { type ShowTurn, UnseenTurn } from '../../common/turns/UnseenTurn';
import { IZirirUvireApi, ZirirUvireStateDto } from './ZirirUvireApi';
import {
  ZirirUvireBag,
  ZirirUvireBoosterInfo,
  ZirirUvireCodeProgress,
  ZirirUvireGameActivatedEvent,
  ZirirUvirePickInfo,
  ZirirUvireProgressedEvent,
  ZirirUvireProgressInfo,
  ZirirUvireSafeInfo,
} from './zirirUvireModels';

/** Talks to the server of the heist, and holds what is known of the map and of the code. */
export class ZirirUvireService extends MessageListenerBase {
  private readonly api = inject(IZirirUvireApi);
  private readonly events = inject(IEventAggregator);
  private readonly rewardsReader = inject(IRewardsReader);
  readonly picks = new UnseenTurn('ZirirUvire', {
    send: async (id: string, _safeId: number) => {
      const { bagId, rewards, grandRewards } = await this.api.pickAsync(id).finally(() => this.progress.outdate());
      const [won, grand] = await whenAll([
        this.rewardsReader.getSkuRewardsFromBenefitsAsync(rewards),
        this.rewardsReader.getSkuRewardsFromBenefitsAsync(grandRewards),
      ]);
      return new ZirirUvirePickInfo(bagId, won, grand);
    },
    rewardsOf: ({ rewards, grandRewards }) => [{ rewards }, { title: 'The whole town!', rewards: grandRewards }],
    title: 'From your last bag',
    belongsTo: (safeId) => safeId,
  });
  private readonly progress = new PlayerState({
    read: (token) => this.api.getProgressAsync(token),
    build: (state: ZirirUvireStateDto) => this.describeAsync(state),
  });
  protected readonly onSubscribe = pushes({ 'ZirirUvire.Progressed': [ZirirUvireStateDto, this.takeProgressAsync] });

  /** The same object as long as nothing has changed. */
  async getProgressInfoAsync(token?: CancellationToken): Promise<ZirirUvireProgressInfo | undefined> {
    this.subscribe();
    const { endDate } = this.progress.current ?? {};
    // Whoever has stayed until the next map sees that one.
    if (endDate && endDate.getTime() <= Date.now()) this.progress.outdate();
    return await this.progress.getAsync(token);
  }

  async refreshAsync(token?: CancellationToken): Promise<ZirirUvireProgressInfo | undefined> {
    this.progress.outdate();
    return await this.getProgressInfoAsync(token);
  }

  /** Returns nothing when the safe cannot be robbed now. */
  async getSafeInfoAsync(safeId: number, token?: CancellationToken): Promise<ZirirUvireSafeInfo | undefined> {
    return await guardAsync(this, 'Could not read the bags of the safe', async () => {
      const { safeId: id, bags, rewards } = await this.api.getBoardAsync(safeId, token);
      const described = await whenAll(
        [...rewards].map(
          async ([key, benefits]) => [key, await this.rewardsReader.getSkuRewardsFromBenefitsAsync(benefits)] as const,
        ),
      );
      const lookup = new Map(described);
      return new ZirirUvireSafeInfo(
        id,
        bags.map((bag) => new ZirirUvireBag(bag, lookup)),
      );
    });
  }

  /** Gives nothing when it has failed, or when the player has left. */
  async pickBagAsync(
    safeId: number,
    show: ShowTurn<ZirirUvirePickInfo>,
    token: CancellationToken,
  ): Promise<ZirirUvirePickInfo | undefined> {
    return await guardAsync(this, 'Could not pick a bag', () => this.picks.runAsync([safeId], show, token));
  }

  private async takeProgressAsync(state: ZirirUvireStateDto) {
    const before = this.progress.current;
    const info = await this.progress.receiveAsync(state);
    this.events.sendMessage(new ZirirUvireProgressedEvent(info));
    if (before?.isRegularSafesRobbed && !info.isRegularSafesRobbed) {
      this.events.sendMessage(new ZirirUvireGameActivatedEvent());
    }
  }

  private async describeAsync(state: ZirirUvireStateDto) {
    const { timer, safes, grandPrizes, codeInfo, boosterInfo, currentSafeId } = state;
    const describe = (benefits: readonly SkuReward[] | undefined) =>
      this.rewardsReader.getSkuRewardsFromBenefitsAsync(benefits);
    const [grandMapRewards, ...safeRewards] = await whenAll([
      describe(grandPrizes?.[0]?.prizes),
      ...safes.map(({ prizes }) => describe(prizes)),
    ]);
    return Object.assign(new ZirirUvireProgressInfo(), {
      safeInfos: safes.map(({ id, type, state: safeState }, index) => ({
        id,
        type,
        state: safeState,
        skuRewards: safeRewards[index]!,
      })),
      grandMapRewards,
      currentSafeId,
      codeProgress: new ZirirUvireCodeProgress(
        codeInfo.codeLength,
        Array.from(codeInfo.code ?? '', Number),
        codeInfo.digitsTarget,
        codeInfo.digitProgress,
      ),
      boosterInfo: boosterInfo && new ZirirUvireBoosterInfo(boosterInfo.multiplier, boosterInfo.duration),
      endDate: new Date(Date.now() + timer.timeLeft),
      timeToAlert: new Date(Date.now() + timer.timeToAlert),
    });
  }
}
export { ZirirUvireService as IZirirUvireService };
