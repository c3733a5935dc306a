import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { CashbackType } from '#framework/enums/CashbackType';
import { PurchasePopupResult } from '#framework/enums/PurchasePopupResult';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { CashbackStatusChangedEvent } from '../../common/cashback/CashbackApi';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { PetWashMeActivatedEvent } from '../petMessages';
import { PetWashMePurchasePopupController } from '../store/petPurchasePopups';
import { IPetWashMeFeatureChecker } from '../walkthrough/petSubFeatureCheckers';
import { IPetWashMeDataProvider } from './PetWashMeDataProvider';
import { petWashMeIndicator } from './PetWashMeIndicator.scene';

export enum PetWashMeIndicatorState {
  Hidden,
  ForSale,
  Active,
}

class PetWashMeIndicatorUiControl extends ui(SceneUiControlBase, petWashMeIndicator, { clicked: 'washMeBtn' }) {}

/** Sells wash-me, and shows its vault while it is active. */
export class PetWashMeIndicatorController extends ViewController<PetWashMeIndicatorUiControl> {
  override readonly handle = handles(
    this,
    on(CashbackStatusChangedEvent, this.onStatusChanged, 'Could not ask for the bath'),
  );
  readonly indicatorStateChanged = new Signal<[state: PetWashMeIndicatorState]>();
  indicatorState = PetWashMeIndicatorState.Hidden;
  private readonly controllerFactory = inject(IControllerFactory);
  private readonly petWashMeDataProvider = inject(IPetWashMeDataProvider);
  private readonly checker = inject(IPetWashMeFeatureChecker);
  private readonly countdown = this.owns(new CountdownWrapper());
  private balance = 0;

  constructor() {
    super({ view: PetWashMeIndicatorUiControl, errors: PetExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.servePresses(this.view.clicked, this.onClickedAsync, 'Could not open the page of the bath');
    await this.refreshAsync();
  }

  async refreshAsync(): Promise<void> {
    const status = await this.petWashMeDataProvider.getWashMeStatusAsync(this.disposeToken);
    this.disposeToken.throwIfCancellationRequested();
    this.balance = status?.balance ?? 0;
    this.countdown.dispose();
    if (status?.isActive) {
      this.enter(PetWashMeIndicatorState.Active);
      this.countdown.initialize(
        (left) => this.write(this.balance > 0 && left % 6000 < 3000 ? this.vault : shortTime(left)),
        status.expirationDate,
        () => this.runAndForget(this.refreshAsync(), 'Could not end the bath'),
      );
    } else if (this.checker.isFeatureEnabled()) {
      this.enter(PetWashMeIndicatorState.ForSale);
      this.write('Wash me!');
    } else {
      this.enter(PetWashMeIndicatorState.Hidden);
    }
  }

  private get vault() {
    return `+${TypeExtensions.toShortenedStringFloat(this.balance)}`;
  }

  private write(text: string) {
    const { stateText } = this.view.nodes;
    if (stateText.text !== text) stateText.text = text;
  }

  private enter(state: PetWashMeIndicatorState) {
    const { view } = this;
    if (state === PetWashMeIndicatorState.Hidden) view.indicatorStates_Hide();
    else if (state === PetWashMeIndicatorState.ForSale) view.indicatorStates_ForSale();
    else view.indicatorStates_Active();
    if (state === this.indicatorState) return;
    this.indicatorState = state;
    this.indicatorStateChanged.emit(state);
  }

  private async onStatusChanged({ type }: CashbackStatusChangedEvent) {
    if (type === CashbackType.PetWashMe) await this.refreshAsync();
  }

  /** Another bath makes the one that runs longer. */
  private async onClickedAsync() {
    if (!this.checker.isFeatureEnabled()) return;
    const page = this.controllerFactory.createEx(PetWashMePurchasePopupController).withContext(this.screen);
    const result = await page.runAsync(this.disposeToken);
    if (result !== PurchasePopupResult.Purchased) return;
    await this.refreshAsync();
    this.events.sendMessage(new PetWashMeActivatedEvent());
  }
}
