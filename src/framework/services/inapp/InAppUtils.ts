import type { InAppMessage } from '../../api/inapp/InAppMessage';
import { InAppEvents } from '../../enums/InAppEvents';
import { MessageAction } from '../../enums/MessageAction';
import { MessageType } from '../../enums/MessageType';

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
