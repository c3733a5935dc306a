import { GamePassUserStateExpiredEvent, GamePassUserStateUpdatedEvent } from '#app/services/gamePass/gamePassEvents';
import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { handles, on } from '#core/bus/handles';
import { DAY } from '#core/dates';
import { inject } from '#core/di/inject';
import { GamePassGameType } from '#framework/enums/GamePassGameType';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { QuestCenterPaymentDialogFactory } from '../common/quests/passDialogs';
import { IPrimePassShop } from '../common/quests/passPayment';
import { QuestCenterTab } from '../common/quests/questCenterRecords';
import { QuestCenterEventStream, QuestCenterEventStreamActions } from '../common/quests/questCenterServices';
import { IChallenges2DataProviderReader } from '../common/quests/questServices';
import { questCenterPrimeButton } from './QuestCenter.scene';
import { QuestCenterExceptionHandler } from './QuestCenterExceptionHandler';

export class QuestCenterPaymentButtonUiControl extends ui(SceneUiControlBase, questCenterPrimeButton, {
  activateButtonClicked: 'buyBtn',
}) {}

/** Sells the Prime Pass, or counts down the one that the player has. Without an offer it shows nothing. */
export class QuestCenterPaymentButtonController extends ViewController<QuestCenterPaymentButtonUiControl> {
  override readonly handle = handles(
    this,
    on(GamePassUserStateUpdatedEvent, this.onPassChangedAsync),
    on(GamePassUserStateExpiredEvent, this.onPassChangedAsync),
  );
  private readonly shop = inject(IPrimePassShop);
  private readonly provider = inject(IChallenges2DataProviderReader);
  private readonly dialogs = new QuestCenterPaymentDialogFactory();
  private readonly eventStream = new QuestCenterEventStream();
  private readonly countdown = this.owns(new CountdownWrapper());

  constructor() {
    super({ view: QuestCenterPaymentButtonUiControl, errors: QuestCenterExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.servePresses(this.view.activateButtonClicked, this.onBuyButtonClicked, 'Could not offer the Prime Pass');
  }
  protected override onRun() {
    this.runAndForget(this.showStateAsync(), 'Could not show the Prime Pass');
  }
  private async onBuyButtonClicked() {
    this.eventStream.action(QuestCenterEventStreamActions.PrimePass, undefined, QuestCenterTab[QuestCenterTab.Binge]);
    await this.shop.upgradeInternalAsync(this.screen, this.disposeToken, 'getRegularPaymentDialog', this.dialogs);
  }
  private async showStateAsync() {
    const { view, provider, disposeToken } = this;
    const pass = await provider.getPrimePassUserStateAsync();
    const hasOffer = pass?.isActive || (await this.shop.getPriceAsync(disposeToken)) !== undefined;
    disposeToken.throwIfCancellationRequested();
    this.countdown.dispose();
    if (!pass || !hasOffer) return view.buttonStates_None();
    if (!pass.isActive) return view.buttonStates_Regular();
    view.buttonStates_TimerWeekly();
    const write = (left: number) => {
      view.nodes.timeTxt.text = left >= 2 * DAY ? `${Math.floor(left / DAY)} days` : shortTime(left);
    };
    this.countdown.initialize(write, pass.endDateTime, () => this.showStateAsync());
  }
  private async onPassChangedAsync({ gameType }: GamePassUserStateUpdatedEvent) {
    if (gameType === GamePassGameType.Quest) await this.showStateAsync();
  }
}
