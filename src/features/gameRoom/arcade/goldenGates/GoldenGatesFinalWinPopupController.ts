import { ui } from '#app/ui/controls/ui';
import {
  ArcadeFinalWinPopupControllerBase,
  type ArcadeRoomFinalWinParams,
  ArcadeRoomFinalWinPopup,
} from '../arcadePopups';
import { goldenGatesFinalWin } from './GoldenGates.scene';
import { GoldenGatesExceptionHandler } from './GoldenGatesArcadeGame';

export class GoldenGatesFinalWinPopup extends ui(ArcadeRoomFinalWinPopup, goldenGatesFinalWin) {}

export class GoldenGatesFinalWinPopupController extends ArcadeFinalWinPopupControllerBase {
  constructor(prize: ArcadeRoomFinalWinParams) {
    super({ view: GoldenGatesFinalWinPopup, errors: GoldenGatesExceptionHandler }, prize);
  }
}
