import { PalaceItemsBarUiControl } from './PalaceItemsBarUiControl';
import { palacePanel } from './PalacePanelControllerBase';

/** The strip of the regular chapters. */
export class PalaceItemsPanelController extends palacePanel({ view: PalaceItemsBarUiControl }) {}
