import { ui } from '#app/ui/controls/ui';
import { MessagePopup, messagePopup } from '../../common/popups/MessagePopup';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { petPrizeNookOpening } from './PetPrizeNookGame.scene';

class PetPrizeNookOpeningUiControl extends ui(MessagePopup, petPrizeNookOpening) {}

/** Tells that the cave has opened. */
export class PetPrizeNookOpeningPopupController extends messagePopup({
  view: PetPrizeNookOpeningUiControl,
  errors: PetExceptionHandler,
}) {
  constructor() {
    super({ lines: ['Your pet has found a cave full of boxes!', 'Some milestones bring balls that open them.'] });
  }
}
