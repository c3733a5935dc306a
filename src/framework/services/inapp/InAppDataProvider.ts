import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { InAppMessage } from '../../api/inapp/InAppMessage';
import { InAppsApi } from '../../api/inapp/InAppsApi';
import { type InAppEvents, InAppEventsTools } from '../../enums/InAppEvents';

export class InAppDataProvider {
  private readonly api = inject(InAppsApi);

  /** The player's current messages for an event. `value` narrows it: the level of `PetLevelUp`. */
  async getInnAppsAsync(
    event: InAppEvents,
    value?: string | number,
    token?: CancellationToken,
  ): Promise<InAppMessage[]> {
    const messages = (await this.api.getMessagesAsync(InAppEventsTools.toText(event), value, token)) ?? [];
    for (const message of messages) message.eventType ??= event;
    return messages.filter((message) => !message.isExpired);
  }
}
export { InAppDataProvider as IInAppDataProvider };
