import { service } from '#core/di/service';
import type { TouchPanel } from '#engine/input/TouchPanel';

/** For those who hear of every touch, wherever it lands and whoever takes it. */
export interface ITouchTranslator {
  readonly touchPanel: TouchPanel;
}
export const ITouchTranslator = service<ITouchTranslator>('ITouchTranslator');
