import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget, withCancellation } from '#core/tasks/tasks';
import { ApplicationEventType } from '#framework/enums/ApplicationEventType';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { IApplicationEventsAggregator } from '#framework/services/ApplicationEventsAggregator';
import { IBonusService } from '#framework/services/bonus/BonusService';
import { IBalanceController } from '#framework/services/session/IBalanceController';
import { IGameLoadingEventStream, StartSource } from '../../analytics/IGameLoadingEventStream';
import {
  INewBonusServiceController,
  IPaymentRecoveryRunner,
  ISocialNetworkRewardController,
} from '../../lobby/hosted/lobbyFlows';
import { FirstLobbyRunPerSessionEvent } from '../../lobby/lobbyEvents';
import { IPopupQueue } from '../../ui/popups/IPopupQueue';
import type { IViewContext } from '../../ui/showing/IViewContext';
import type { FeatureStageParams } from '../params/FeatureStageParams';
import type { StageParams } from '../params/StageParams';

/** Knows whether the welcome flow has collected the welcome bonus. */
export interface IWelcomeBonusCollector {
  readonly isCollected: boolean;
  collectAsync(showsPopup: boolean, viewContext: IViewContext | undefined, token: CancellationToken): Promise<void>;
}
// Unprovided: no feature of this client is played without the lobby, which collects the welcome bonus with the others.
export const IWelcomeBonusCollector = service<IWelcomeBonusCollector>('IWelcomeBonusCollector');

/** What the stage of a stand-alone feature does after the sign-in in the lobby's place. */
export class FeatureStartupFlow {
  /** Its stage sets this when it ends; the popups that still wait are then dropped. */
  isCompleted = false;

  private readonly eventAggregator = inject(IEventAggregator);
  private readonly balanceController = inject(IBalanceController);
  private readonly bonusService = inject(IBonusService);
  private readonly popupQueue = inject(IPopupQueue);
  private readonly applicationEvents = inject(IApplicationEventsAggregator);
  private readonly loadingEventStream = inject(IGameLoadingEventStream);
  private readonly paymentRecovery = inject.optional(IPaymentRecoveryRunner);
  private readonly socialRewards = inject.optional(ISocialNetworkRewardController);
  private readonly newBonuses = inject.optional(INewBonusServiceController);
  private readonly welcomeBonusCollector = inject.optional(IWelcomeBonusCollector);

  async initializeStandaloneFeature(
    parameters: FeatureStageParams,
    viewContext: IViewContext | undefined,
    token: CancellationToken,
  ) {
    // Notifications, and whatever else waits for the first lobby of a session, begin with this.
    this.eventAggregator.sendMessage(new FirstLobbyRunPerSessionEvent());
    this.paymentRecovery?.run();
    await this.balanceController.synchronizeUserBalanceAsync();
    this.processSocialReward(parameters);
    this.processUserBonuses(token);
    await withCancellation(this.applicationEvents.raiseEvent(ApplicationEventType.Login), token);
    token.throwIfCancellationRequested();
    if (parameters.isNewUser) await this.welcomeBonusCollector?.collectAsync(false, viewContext, token);
    this.loadingEventStream.clientReady(StartSource.Feature);
  }

  processSocialReward(parameters: StageParams) {
    const order = {
      type: BlockingActionCommandType.LobbyStage_OnRun_SocialNetworkReward,
      isCompleted: () => this.isCompleted,
    };
    const collectAsync = async () => this.socialRewards?.collectRewardsWithPopup(parameters);
    runAndForget(
      this.popupQueue.runAsync(order, collectAsync),
      this,
      'Could not collect the reward of the social network',
    );
  }

  processUserBonuses(token: CancellationToken) {
    const order = {
      type: BlockingActionCommandType.LobbyStage_OnRun_ShowBonusInApp,
      source: BlockingActionSource.AsyncToaster,
      isCompleted: () => this.isCompleted,
    };
    runAndForget(
      this.popupQueue.runAsync(order, () => this.showUserBonusesAsync(token)),
      this,
      'Could not process the bonuses',
    );
  }

  private async showUserBonusesAsync(token: CancellationToken) {
    const bonuses = await this.bonusService.getNewUserBonusesAsync();
    await this.newBonuses?.processUserBonuses(bonuses, token);
    const hasWelcomeBonus = [...(bonuses?.values() ?? [])].some(
      ({ bonusTypeId }) => bonusTypeId === NewUserBonusType.WelcomeBonus,
    );
    if (hasWelcomeBonus && !this.welcomeBonusCollector?.isCollected) {
      this.loadingEventStream.loadingError('Welcome bonus available after lobby load');
    }
  }
}
