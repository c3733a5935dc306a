import { string } from '#core/records/fields';

/** A friend to whom the player can send coins. */
export class GiftFriend {
  id = '';
  /** The id in the social network. */
  snId = string();
  fullName = string();
  /** The player has sent it in the current period. */
  hasReceivedGift = false;
}
