import { PalaceItemsBarUiControl } from '../items/PalaceItemsBarUiControl';
import { palacePanel } from '../items/PalacePanelControllerBase';

/** The strip of the design chapter. */
export class PalaceDesignRoundPanelController extends palacePanel({ view: PalaceItemsBarUiControl }) {}
