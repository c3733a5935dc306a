import { service } from '#core/di/service';

/** Offers the player the game's chat in the social network's messenger. */
export interface IFacebookMessengerController {
  readonly isAvailable: boolean;
}
export const IFacebookMessengerController = service<IFacebookMessengerController>('IFacebookMessengerController');

/** No platform has the chat at present. */
export class EmptyFacebookMessengerController implements IFacebookMessengerController {
  readonly isAvailable = false;
}
