import { AwaitedMessage } from '../../framework/components/popups/popupMessages';

/** Asks for the popup of a jackpot that so many rapid-fire icons have won. */
export class Slot240EventsRapidFireWin extends AwaitedMessage {
  constructor(
    public totalWin = 0,
    public rapidCount = 0,
  ) {
    super();
  }
}
