import type { PalaceSectionConfiguration } from '../data/palaceModels';
import { EmptyPalacePart } from '../screen/PalaceScreenPart';

/** The button that leads to the goldies page. */
export class PalaceGetGoldiesController extends EmptyPalacePart {
  /** Another room has come into focus. */
  updateIndication(_section: PalaceSectionConfiguration) {}
  refreshDisableState() {}
  tryUnBlockUi(_section: PalaceSectionConfiguration | undefined) {}
}
