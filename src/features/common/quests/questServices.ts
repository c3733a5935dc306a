import type { GamePassUserStateModel } from '#app/services/gamePass/GamePassUserStateModel';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { Signal } from '#core/signals/Signal';
import { Handle } from '#core/tasks/Handle';
import type { SkuRewards } from '#framework/api/rewards/SkuRewards';
import type {
  Challenges2BarModel,
  Challenges2QuestsModel,
  Challenges2QuestType,
  QuestModel,
  SpecialQuestsModel,
} from './questModels';

export interface IChallenges2DataProviderReader {
  readonly quests: Challenges2QuestsModel | undefined;
  readonly specialQuests: SpecialQuestsModel | undefined;
  readonly probabilityQuest: QuestModel | undefined;
  readonly milestonesBarModel: Challenges2BarModel | undefined;
  /** The bar before its last change. */
  readonly previousMilestonesBarModel: Challenges2BarModel | undefined;
  readonly previousActiveQuest: QuestModel | undefined;
  readonly isQuestsLoaded: boolean;
  readonly isProbabilityEnabled: boolean;
  readonly isSpecialEnabled: boolean;
  readonly needReloadBundles: boolean;
  readonly notHandledAutoClaimFeatureTypes: Set<string>;
  getQuestByType(type: Challenges2QuestType): QuestModel | undefined;
  /** Claims the quest and returns its prize. Asking again after a lost answer pays nothing twice. */
  getChallenges2RewardInfo(instanceId: string): Promise<SkuRewards>;
  getPrimePassUserStateAsync(): Promise<GamePassUserStateModel | undefined>;
  isPrimePassActiveAsync(): Promise<boolean>;
  reloadBundlesAsync(): Promise<boolean>;
  updateChallenges2StatesAsync(): Promise<void>;
}
export const IChallenges2DataProviderReader = service<IChallenges2DataProviderReader>('IChallenges2DataProviderReader');

/** Lets what a purchase brings wait until its screens have closed. */
export class ExternalFlowAwaiter {
  finishPaymentFlowTask: Promise<void> | undefined;

  beginPaymentFlow() {
    let finish = () => {};
    this.finishPaymentFlowTask = new Promise((resolve) => (finish = resolve));
    return new Handle(() => {
      this.finishPaymentFlowTask = undefined;
      finish();
    });
  }
}
export { ExternalFlowAwaiter as IExternalFlowAwaiter };

/** The passes with which a player exchanges the active daily quest. */
export interface ISwapPassService {
  readonly isAvailable: boolean;
  readonly onSale: boolean;
  readonly count: number;
  readonly updated: Signal;
  tryPurchaseAsync(context: IViewContext): Promise<void>;
  swapAsync(quest: QuestModel): Promise<void>;
}
// Unprovided: no server sells or keeps swap passes, so the page hides their buttons.
export const ISwapPassService = service<ISwapPassService>('ISwapPassService');
