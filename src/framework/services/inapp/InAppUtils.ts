import { InAppEvents } from '../../api/core/InAppEvents';
import { MessageAction } from '../../api/core/MessageAction';
import { MessageType } from '../../api/core/MessageType';
import type { InAppMessage } from '../../api/inapp/InAppMessage';

export class InAppUtils {
  static isMarketingAreaInApp(type: MessageType): boolean {
    return type === MessageType.LobbyBanner || type === MessageType.InboxBanner;
  }

  static isMarketingAndMonetizationInApp(type: MessageType): boolean {
    return type === MessageType.Widget;
  }

  static isStoreBannerInApp(type: MessageType): boolean {
    return type === MessageType.StoreBanner;
  }

  static isPaymentPageTriggersInApp(action: MessageAction): boolean {
    return (
      action === MessageAction.TriggerGenericPaymentPage || action === MessageAction.TriggerGenericPaymentPageUpsell
    );
  }

  static isJourneyInAppMessage(message: InAppMessage): boolean {
    return message.eventType === InAppEvents.Journey && message.data.type === MessageType.NewsFeed;
  }
}
