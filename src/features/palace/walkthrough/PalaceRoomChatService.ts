import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { PalaceRoomChatTriggerType } from '#framework/api/palace/palaceRecords';

/** Knows what the character of a room has to say, and when. */
export class PalaceRoomChatService {
  /** The next chat that waits; none when all was said. */
  async getNextTriggerAsync(_token: CancellationToken): Promise<PalaceRoomChatTrigger | undefined> {
    return undefined;
  }
}
export { PalaceRoomChatService as IPalaceRoomChatService };

export interface PalaceRoomChatTrigger {
  readonly type: PalaceRoomChatTriggerType;
  readonly roomId: number;
}
