import { ui } from '#app/ui/controls/ui';
import { toTimeWithTotalDaysAndHoursString } from '#app/ui/countdown/timeTexts';
import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { InAppWidgetUpdatedEvent, InAppsShowedEvent } from '../../common/inApp/inAppMessages';
import { IInAppMessageActionHandler } from '../../common/inApp/inAppServices';
import { widgetController } from '../../common/sidebar/WidgetControllerBase';
import { widgetSize } from '../../common/sidebar/widgetScene';
import { WidgetUiControlBase } from '../../common/sidebar/WidgetUiControlBase';
import { marketingWidget } from '../InApp.scene';
import { InAppWidgetDataProvider } from './InAppWidgetDataProvider';

export class MarketingAndMonetizationWidgetUiControl extends ui(WidgetUiControlBase, marketingWidget) {
  private readonly defaultButtonText = this.nodes.buttonText.text;

  setButtonText(text: string | undefined) {
    this.nodes.buttonText.text = text ?? this.defaultButtonText;
  }

  updateRemainingTime(millisecondsLeft: number, isTimerEnabled: boolean) {
    if (isTimerEnabled) this.nodes.timerText.text = toTimeWithTotalDaysAndHoursString(millisecondsLeft);
  }
}

/** Shows one in-app message beside the reels, until it expires or is withdrawn. */
export class MarketingAndMonetizationWidgetController extends widgetController({
  view: MarketingAndMonetizationWidgetUiControl,
}) {
  override readonly handle = handles(
    this,
    on(InAppWidgetUpdatedEvent, this.onInitializeInternalAsync, 'Could not update the widget'),
  );

  private readonly messageHandler = inject(IInAppMessageActionHandler);
  private readonly dataProvider = inject(InAppWidgetDataProvider);
  private readonly itemClickedLock = this.owns(new LockWithCancellation());
  private readonly updateLock = this.owns(new LockWithCancellation());
  private readonly countdown = this.owns(new CountdownWrapper());
  private readonly inAppEventStream = this.widgetEventStreamFactory.createInAppEventStream(
    SidebarWidgetType.MarketingAndMonetizationWidgetInApp,
  );
  private message: InAppMessage | undefined;

  protected override async onInitializeInternalAsync() {
    if (!this.isEnabled) return;
    using _ = await this.updateLock.lockAsync(this.disposeToken);
    const message = this.dataProvider.currentMessage;
    if (message === this.message) return;
    this.message = message;
    this.countdown.dispose();
    if (!message) return await this.hideWidgetAsync();
    try {
      await this.waitForRemoteAssetsDownloadAsync();
      await this.initializeUiAsync();
      this.inAppEventStream.impressionSuccess(this.index, message.id);
      this.events.sendMessage(new InAppsShowedEvent(message.id));
    } catch (error) {
      if (!isCanceled(error)) this.inAppEventStream.impressionFail(this.index, message.id);
      throw error;
    }
  }

  protected override async initializeUiAsync() {
    const { url = '', data, expiration } = this.message!;
    const view = await this.initializeWidgetUiControlAsync();
    await this.loadImageHelper.loadImageAsync(view.nodes.logo, url, this.disposeToken);
    view.setButtonText(data.ctaText);
    view.logoStates_Intro();
    view.progressBarStates_Intro();
    view.mmPbStates_GoPlayButton();
    if (expiration) this.addExpirationTimer(expiration, data.isTimerEnabled);
    if (!this.isSubscribed) {
      this.subscribe();
      await this.addToCanvasAsync();
    }
    await this.showWidgetAsync();
  }

  protected override async onWidgetClicked() {
    using _ = this.itemClickedLock.firstOnly();
    if (!this.message) return;
    this.inAppEventStream.widgetAction('Click', this.index, this.message.id);
    await this.messageHandler.handleAsync(this.message, undefined, this.disposeToken);
  }

  private get index() {
    return Math.floor((this.widgetUiControl?.rootNode.transformModel.y ?? 0) / widgetSize.height);
  }

  private addExpirationTimer(expiration: Date, isTimerEnabled: boolean) {
    if (isTimerEnabled) this.view.mmPbStates_TimerAnim();
    this.countdown.initialize(
      (left) => this.view.updateRemainingTime(left, isTimerEnabled),
      expiration,
      () => this.onTimerEnd(),
    );
  }

  private onTimerEnd() {
    this.runAndForget(this.onInitializeInternalAsync(), 'Could not update the widget');
  }
}
