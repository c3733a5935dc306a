import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { AssetsCheckerBase } from '#framework/assets/AssetsCheckerBase';
import { FeatureAssetsReadyControllerBase } from '#framework/assets/FeatureAssetsReadyControllerBase';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { IUserSettingProvider } from '#framework/services/settings/IUserSettingProvider';
import { IRewardsReader } from '../../common/rewards/IRewardsReader';
import { type ShowTurn, UnseenTurn } from '../../common/turns/UnseenTurn';
import { IPetFeaturesChecker } from '../data/petFeatureCheckers';
import { IPrizeGameApi } from './PrizeGameApi';
import {
  type IPrizeGameStateManager,
  type PrizeGamePick,
  PrizeGameState,
  type PrizePickerGetSource,
} from './prizeGames';

const announcedKey = 'PetPrizeNookAnnounced';

export class PetPrizeNookAssetsChecker extends AssetsCheckerBase {
  readonly neededRemoteAssets = [RemoteAssetsType.BorinPet];
}
export class PetPrizeNookAssetsReadyController extends FeatureAssetsReadyControllerBase {}

/** Knows whether the cave is open, and what the player has there. */
export class PrizeGameStateManager implements IPrizeGameStateManager {
  private readonly api = inject(IPrizeGameApi);
  private readonly checker = inject(IPetFeaturesChecker);
  private readonly assets = inject(PetPrizeNookAssetsReadyController);
  private readonly rewardsReader = inject(IRewardsReader);
  private readonly settings = inject(IUserSettingProvider);
  private readonly picks = new UnseenTurn('PetCave', {
    send: async (id: string, promotion: string, box: number): Promise<PrizeGamePick> => {
      const { balance, isRoundOver, prizePoolSkuRewards } = await this.api.pickAsync(promotion, box, id);
      const rewards = await this.rewardsReader.getSkuRewardsFromBenefitsAsync(prizePoolSkuRewards);
      return { balance, isRoundOver, rewards };
    },
    rewardsOf: ({ rewards }) => rewards,
    title: 'From your last box',
    belongsTo: (promotion, box) => `${promotion} ${box}`,
  });
  /** The end of the promotion that runs. */
  private endsAt = 0;

  get isPetAndPrizeFeatureReady() {
    return this.checker.isFeatureEnabled() && this.assets.isAssetsReady && this.endsAt > Date.now();
  }

  get openPetPopupInMainPage() {
    return this.isPetAndPrizeFeatureReady && this.settings.get(Number, announcedKey, 0) !== this.endsAt;
  }

  get openPetPopupFromClickOnPetToaster() {
    return this.openPetPopupInMainPage;
  }

  rememberOpening() {
    this.settings.put(announcedKey, this.endsAt);
  }

  async getStateAsync(
    promotion: string,
    _source: PrizePickerGetSource,
    token?: CancellationToken,
  ): Promise<PrizeGameState> {
    const answer = await this.readAsync(promotion, token);
    const read = (units: (typeof answer)['prizePool']) => this.rewardsReader.getSkuRewardsFromBenefitsAsync(units);
    const { isPrizeNookActive, balance, endDate } = answer;
    const opened = await whenAll(
      answer.openedBoxes.map(async ({ position, rewards }) => [position, await read(rewards)] as const),
    );
    return Object.assign(new PrizeGameState(), {
      isPrizeNookActive,
      balance,
      endDate,
      lastReward: await read(answer.lastReward),
      prizePool: await whenAll(answer.prizePool.map((unit) => read([unit]))),
      opened: new Map(opened),
    });
  }

  pickAsync(promotion: string, box: number, show: ShowTurn<PrizeGamePick>, token: CancellationToken) {
    return this.picks.runAsync([promotion, box], show, token);
  }

  /** Only the cave has a schedule; the other promotions come with the milestones and their wheels. */
  async updatePromotionsScheduleStatus([cave = '']: readonly string[]): Promise<void> {
    await this.readAsync(cave);
  }

  private async readAsync(promotion: string, token?: CancellationToken) {
    const answer = await this.picks.readAsync(() => this.api.getStateAsync(promotion, token));
    this.endsAt = answer.isPrizeNookActive ? (answer.endDate?.getTime() ?? Infinity) : 0;
    return answer;
  }
}
