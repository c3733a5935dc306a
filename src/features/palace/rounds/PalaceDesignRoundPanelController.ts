import type { PalacePanelControllerParams } from '../items/PalacePanelControllerBase';
import { PalacePagedPanelController } from './PalacePagedPanelController';
import { itemsInDesignScroll } from './PalaceRounds.scene';
import { PalaceDesignRoundBarUiControl } from './roundBars';

/** The strip of the design chapter. */
export class PalaceDesignRoundPanelController extends PalacePagedPanelController<PalaceDesignRoundBarUiControl> {
  constructor(parameters: PalacePanelControllerParams) {
    super({ view: PalaceDesignRoundBarUiControl }, parameters, itemsInDesignScroll);
  }
}
