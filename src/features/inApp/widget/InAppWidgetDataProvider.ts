import { listens, on } from '#core/bus/handles';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import { RemoveInAppEvent } from '#framework/services/inapp/RemoveInAppEvent';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import { InAppWidgetUpdatedEvent } from '../../common/inApp/inAppMessages';
import { widgetFactory } from '../../common/sidebar/WidgetControllerFactory';
import { widgetEnabledChecker } from '../../common/sidebar/WidgetEnabledChecker';

/** Keeps the message for the sidebar's widget. */
export class InAppWidgetDataProvider {
  private readonly events = inject(IEventAggregator);
  private readonly listening = listens(
    this,
    on(RemoveInAppEvent, ({ inApps }) => this.keep(this.messages.filter(({ id }) => !inApps.includes(id)))),
    on(UserChangedEvent, () => this.keep([])),
  );
  private messages: readonly InAppMessage[] = [];

  get currentMessage() {
    return this.messages.find(({ isExpired }) => !isExpired);
  }

  take(messages: readonly InAppMessage[]) {
    const own = messages.filter(({ data }) => InAppUtils.isMarketingAndMonetizationInApp(data.type));
    if (own.length) this.keep([...own, ...this.messages.filter((old) => !own.some(({ id }) => id === old.id))]);
  }

  private keep(messages: readonly InAppMessage[]) {
    this.messages = messages;
    this.events.sendMessage(new InAppWidgetUpdatedEvent());
  }
}

class MarketingAndMonetizationWidgetEnabledChecker extends widgetEnabledChecker(
  SidebarWidgetType.MarketingAndMonetizationWidgetInApp,
  { all: [FeatureType.MarketingAndMonetization] },
) {}

export class MarketingAndMonetizationWidgetFactory extends widgetFactory(
  MarketingAndMonetizationWidgetEnabledChecker,
  async () => (await import('./MarketingAndMonetizationWidgetController')).MarketingAndMonetizationWidgetController,
) {}
