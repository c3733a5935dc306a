import { PalaceItemsBarUiControl } from '../items/PalaceItemsBarUiControl';
import { palacePanel } from '../items/PalacePanelControllerBase';

/** The strip of the bonus rounds. */
export class PalaceBonusRoundPanelController extends palacePanel({ view: PalaceItemsBarUiControl }) {}
