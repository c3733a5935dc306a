import { EmptyPalacePart } from '../screen/PalaceScreenPart';

/** The leaves of this round, and the prizes that they lead to. */
export class PalaceLeavesProgressBarController extends EmptyPalacePart {}
