import { service } from '#core/di/service';
import type { TouchPanel } from '#engine/input/TouchPanel';

/** Reports every touch, wherever it lands and whichever node takes it. */
export interface ITouchTranslator {
  readonly touchPanel: TouchPanel;
}
export const ITouchTranslator = service<ITouchTranslator>('ITouchTranslator');
