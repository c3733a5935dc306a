import { UiController } from '#app/ui/controllers/UiController';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { OperationResult } from '#core/tasks/OperationResult';
import { CurrencyInfo } from '#framework/api/payments/CurrencyInfo';
import type { GamePassActivationSkuData } from '#framework/api/rewards/skuData';
import { GamePassGameType, GamePassGameTypeTools } from '#framework/enums/GamePassGameType';
import { GamePassSource, GamePassSourceTools } from '#framework/enums/GamePassSource';
import { IPostPaymentFlow } from '../payments/IPostPaymentFlow';
import { IExternalFlowAwaiter } from './questServices';

export enum PassPaymentChoice {
  Regular,
  Subscription,
}
export enum PrimePassButtonState {
  None,
  Regular,
  RegularAndSubscribe,
  Timer,
  SubscriptionActivated,
  SubscriptionCanceled,
}

export class GamePassCurrencyInfo extends CurrencyInfo {
  gamePassSkuData: GamePassActivationSkuData | undefined = undefined;
}
export const isPrimePassOffer = ({ gamePassSkuData: data }: GamePassCurrencyInfo) =>
  GamePassGameTypeTools.fromText(data?.gameId ?? '', GamePassGameType.Pet) === GamePassGameType.Quest &&
  GamePassSourceTools.fromText(data?.source ?? '', GamePassSource.Unknown) !== GamePassSource.Milestone;

type Dialog = (parent: UiController<any>, context: IViewContext) => Promise<OperationResult<PassPaymentChoice>>;
export interface IPaymentDialogFactory {
  readonly getRegularPaymentDialog: Dialog;
  readonly getSubscribePaymentDialog: Dialog;
  readonly getBuyAndSubscribePaymentDialog: Dialog;
}

/** Reads what the Prime Pass costs, and sells it. */
export interface IPrimePassShop {
  /** Without an offer there is no price. */
  getPriceAsync(token: CancellationToken): Promise<string | undefined>;
  /**
   * Asks the player, shows the payment page, and resolves to whether the pass was bought. The dialogs are those of the
   * quests' own page unless others are given, such as the `QuestCenterPaymentDialogFactory`.
   */
  upgradeInternalAsync(
    context: IViewContext,
    token: CancellationToken,
    dialog?: keyof IPaymentDialogFactory,
    dialogs?: IPaymentDialogFactory,
  ): Promise<boolean>;
}
export const IPrimePassShop = service<IPrimePassShop>('IPrimePassShop');

/** Runs one purchase of a pass, from its dialog to what follows the payment. Its result tells whether it was bought. */
export abstract class PassPaymentControllerBase extends UiController<boolean> {
  protected abstract readonly dialogs: IPaymentDialogFactory;
  private readonly awaiter = inject(IExternalFlowAwaiter);
  private readonly postPaymentFlow = inject(IPostPaymentFlow);

  constructor(private readonly dialog: keyof IPaymentDialogFactory = 'getRegularPaymentDialog') {
    super();
  }

  protected abstract tryProcessPaymentFlow(choice: PassPaymentChoice): Promise<boolean>;

  protected override async onStartAsync() {
    using _ = this.awaiter.beginPaymentFlow();
    const choice = await this.dialogs[this.dialog](this, this.screen);
    if (choice.isCancelled || !(await this.tryProcessPaymentFlow(choice.result))) return false;
    await this.postPaymentFlow.runFlowAfterRegularPaymentAsync(this.screen, this.disposeToken);
    return true;
  }
}
