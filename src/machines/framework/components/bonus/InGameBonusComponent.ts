import { SlotComponentBase } from '../../core/components/SlotComponentBase';

/** Keeps the place in the list of a bonus that is played on the machine itself. The machine registers its own class as it. */
export class InGameBonusComponent extends SlotComponentBase {}
