import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import { ApplicationEventType } from '#framework/enums/ApplicationEventType';
import { InAppEvents } from '#framework/enums/InAppEvents';
import { ApplicationEvent } from '#framework/services/ApplicationEventsAggregator';
import { IInAppDataProvider } from '#framework/services/inapp/InAppDataProvider';
import { IInAppStoreBannerDataProvider } from '#framework/services/inapp/InAppStoreBannerDataProvider';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import type { IInAppTriggerAction } from '../common/inApp/inAppServices';
import { InAppPopupControllerFacade } from './InAppPopupControllerFacade';

const eventsOfMoments: Partial<Record<ApplicationEventType, InAppEvents>> = {
  [ApplicationEventType.CloseAnyPaymentPage]: InAppEvents.CloseAnyPaymentPage,
  [ApplicationEventType.AfterHourlyBonusCollected]: InAppEvents.AfterHourlyBonusCollected,
  [ApplicationEventType.OpenGameRoom]: InAppEvents.OpenGameRoom,
};
const featuredEvents = [InAppEvents.CloseAnyPaymentPage, InAppEvents.CashbackTeaser];

/** Turns an event into a batch of in-app messages. */
export class InAppTriggerAction implements IInAppTriggerAction {
  private readonly dataProvider = inject(IInAppDataProvider);
  private readonly inAppPopupController = inject(InAppPopupControllerFacade);
  private readonly storeBanners = inject(IInAppStoreBannerDataProvider);
  private readonly listening = listens(this, on(ApplicationEvent, this.takeMoment));

  async triggerActionAsync(event: InAppEvents) {
    await guardAsync(this, 'Could not read the in-app messages', async () => {
      const all = await this.dataProvider.getInnAppsAsync(event);
      const messages = all.filter(({ data }) => !InAppUtils.isMarketingAreaInApp(data.type));
      if (!messages.length) return;
      const banners = messages.filter(({ data }) => InAppUtils.isStoreBannerInApp(data.type));
      if (banners.length) this.storeBanners.addMessage(banners);
      runAndForget(
        this.inAppPopupController.showInAppPopups(messages, {
          isFeatured: featuredEvents.includes(event),
          isPrompted: true,
        }),
        this,
        'Could not show the in-app messages',
      );
    });
  }

  private takeMoment({ type }: ApplicationEvent) {
    const event = eventsOfMoments[type];
    if (event !== undefined) runAndForget(this.triggerActionAsync(event), this, 'Could not show the in-app messages');
  }
}
